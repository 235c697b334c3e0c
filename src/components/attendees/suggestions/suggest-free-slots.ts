/*
 * Adapts the user's schedule, the holidays and the attendees' busy entries to what buildFreeSlots
 * takes, and passes the rest of the request on as it is.
 */
import { getWeekdayOfDate } from '@/components/recurrence';
import { type Interval, toIsoDate } from '@/foundation/dates';
import { type FreeBusyEntry, toBusyIntervals } from '../free-busy/free-busy-entry';
import { buildFreeSlots, type SlotSearch } from './build-free-slots';

const DEFAULT_LIMIT = 4;

export interface SlotRequest extends Pick<SlotSearch, 'eventInterval' | 'duration' | 'now'> {
  holidays: readonly { date: string }[];
  limit?: number;
  userWorkingDays: readonly string[];
  userWorkingTime: SlotSearch['workingTime'];
  freeBusy: readonly FreeBusyEntry[];
}

export function suggestFreeSlots({
  holidays,
  userWorkingDays,
  userWorkingTime,
  freeBusy,
  ...search
}: SlotRequest): Interval[] {
  // A holiday is a day of the calendar: read as a moment, it would fall on the day before west of Greenwich.
  const daysOff = new Set(holidays.map(({ date }) => date.slice(0, 'yyyy-mm-dd'.length)));
  // The weekday codes must be spelled as in userWorkingDays, such as 'MO'. With an empty list
  // every day counts as non-working.
  const isNonWorkingDay = (date: Date) =>
    !userWorkingDays.includes(getWeekdayOfDate(date)) || daysOff.has(toIsoDate(date));

  // The limit comes after the spread, so the default also replaces an explicit undefined, while a
  // limit of 0 stays 0.
  return buildFreeSlots({
    ...search,
    limit: search.limit ?? DEFAULT_LIMIT,
    busy: toBusyIntervals(freeBusy),
    workingTime: userWorkingTime,
    isNonWorkingDay,
  });
}
