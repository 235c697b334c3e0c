import { omit } from 'es-toolkit';
import type { UpdateEventInput } from '@/client/graphql/documents';
import { isWrittenSince } from '@/client/http';
import type { CalendarEvent, SavedValues } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getRange } from './change-subject';

interface SentValues {
  base?: SavedValues;
  event?: Partial<UpdateEventInput>;
}

const toTimes = ({ from, to }: Partial<Record<'from' | 'to', string | null>>) =>
  from && to ? `${Date.parse(from)} ${Date.parse(to)}` : undefined;

/**
 * What others have written there since the change was made is the newer word: gives the variables without what would
 * replace it. A change of a whole series is made of parts that need each other, and stays as it is.
 */
export function giveWay(
  variables: Record<string, unknown>,
  newest: CalendarEvent | null | undefined,
  madeAt: number,
): Record<string, unknown> {
  const { base, event }: SentValues = variables;
  if (!base || !event || !newest || !isWrittenSince(newest, madeAt)) return variables;
  const isOfSeries = Boolean(newest.recurrence) && !newest.recurrenceID;
  if (isOfSeries || getRange(variables) !== RecurrenceRange.ONE) return variables;

  const place = event.location && (event.location.location?.description ?? '');
  const parts = [
    { fields: ['title'], mine: event.title, before: base.title, theirs: newest.title },
    { fields: ['location'], mine: place, before: base.place, theirs: newest.location?.description ?? '' },
    {
      fields: ['from', 'to', 'fullDay'],
      mine: toTimes(event),
      before: toTimes(base),
      theirs: toTimes(newest),
    },
  ] as const;
  const older = parts.filter(
    ({ mine, before, theirs }) => typeof mine === 'string' && theirs !== before && theirs !== mine,
  );
  if (older.length === 0) return variables;
  return {
    ...variables,
    event: omit(
      event,
      older.flatMap(({ fields }) => [...fields]),
    ),
  };
}
