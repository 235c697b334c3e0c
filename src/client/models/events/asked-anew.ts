import type { ReactEventWithStatusInput } from '@/client/graphql/documents';
import { RecurrenceRange } from '@/config';
import { EVENT_NOT_FOUND } from '../errors/is-gone';
import type { CalendarEvent } from './calendar-event';
import { OutdatedChangeError, ReplannedError } from './outdated-change';

/** What an invitation was to when somebody answered it. */
export type InvitedHours = Pick<CalendarEvent, 'from' | 'to'> & Partial<Pick<CalendarEvent, 'isOrganizer'>>;

/** Others have moved the event since an invitation was answered: that was to other hours. */
export class AskedAnewError extends OutdatedChangeError {
  override readonly name = 'AskedAnewError';

  /** `holdsForSeries`: the whole series was answered, and only some of its times have been moved. */
  constructor(readonly holdsForSeries = false) {
    super('The event was moved');
  }
}

/** The variables of an answer; other changes have no `hours`. */
export interface SentAnswer {
  input?: Partial<ReactEventWithStatusInput>;
  hours?: InvitedHours | null | undefined;
}

/** Without a range an answer is for all times, too. */
export const isSeriesAnswer = ({ input }: SentAnswer): boolean =>
  Boolean(input?.status) && (input?.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;

export function refuseOutdatedAnswer(
  answer: SentAnswer,
  newest: Pick<CalendarEvent, 'from' | 'to' | 'status' | 'recurrenceID' | 'isOrganizer'> | null | undefined,
): void {
  const { input, hours } = answer;
  if (!hours || !newest) return;
  // Where a time is gone there is only its series, with days that nobody has looked at.
  if (input?.recurrenceID && !newest.recurrenceID) throw new OutdatedChangeError(EVENT_NOT_FOUND);
  // One that has arrived before stands for another day, too, and could not be given anew.
  if (newest.status === input?.status) return;
  // It was handed over to the person, who would lose sight of a meeting that nobody else holds.
  if (newest.isOrganizer && hours.isOrganizer === false) throw new ReplannedError();
  const isSame = (['from', 'to'] as const).every((end) => Date.parse(hours[end]) === Date.parse(newest[end]));
  if (isSame) return;
  const [seen, usual, now] = [hours.from, newest.recurrenceID ?? '', newest.from].map(Date.parse);
  throw new AskedAnewError(isSeriesAnswer(answer) && seen === usual && now !== usual);
}

/** What is left of an answer that holds for the series: the server goes on asking for the times that were moved. */
export const toSeriesAnswer = <Variables extends SentAnswer>(variables: Variables) => ({
  ...variables,
  input: { ...variables.input, recurrenceID: null, recurrenceRange: null },
  hours: null,
});
