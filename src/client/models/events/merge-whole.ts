import isEqual from 'fast-deep-equal';
import type { UpdateEventInput } from '@/client/graphql/documents';
import { getFileKey } from '@/config/vocabulary/file-key';
import { type ListName, mergeList } from '@/foundation/plain-data';
import { mergeLines } from '../description/merge-lines';
import type { CalendarEvent, EventAttach } from './calendar-event';

/** Rooms are not among them: only their own service knows those of others. */
type SentList = Exclude<ListName<UpdateEventInput>, 'confrooms'>;

/** Of these a save sends all that there is, also what it has not changed. */
export interface WholeParts extends Record<SentList, readonly unknown[]> {
  description: string;
  attaches: readonly EventAttach[];
  /** No list is not an empty list: it leaves the choice to the calendar. */
  reminders?: Readonly<NonNullable<CalendarEvent['reminders']>>;
}

/** Of what a save replaces, if only where it was changed. */
export interface SavedValues extends Pick<CalendarEvent, 'title' | 'location' | 'call'> {
  from?: string;
  to?: string;
  fullDay?: boolean;
  /** Nothing where the person has not seen them. */
  confrooms?: readonly string[];
}

export const WHOLE_LISTS = ['attaches', 'reminders'] as const satisfies readonly (keyof WholeParts)[];
export const WHOLE_PARTS = [...WHOLE_LISTS, 'description'] as const;

type Reminders = WholeParts['reminders'];

function mergeReminders(before: Reminders, mine: Reminders, theirs: Reminders): Reminders {
  if (isEqual(before, mine)) return theirs;
  const merged = mergeList(before ?? [], mine ?? [], theirs ?? [], {
    getKey: ({ type, interval }) => `${type} ${interval}`,
  });
  return mine || merged.length > 0 ? merged : undefined;
}

/** What was done to each line and item between `before` and `mine`, done to `theirs`. */
export const mergeWhole = (before: WholeParts, mine: WholeParts, theirs: WholeParts): WholeParts => ({
  description: mergeLines(before.description, mine.description, theirs.description),
  attaches: mergeList(before.attaches, mine.attaches, theirs.attaches, { getKey: getFileKey }),
  reminders: mergeReminders(before.reminders, mine.reminders, theirs.reminders),
});
