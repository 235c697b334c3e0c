import {
  addMinutes,
  addSeconds,
  differenceInDays,
  differenceInMinutes,
  isSameDay,
  isValid,
  max,
  set,
} from 'date-fns';
import { range } from 'es-toolkit';
import type { Interval } from '@/foundation/dates';
import { FREEBUSY_WINDOW_DAYS } from '../free-busy/free-busy-entry';

const STEP_MINUTES = 30;
const MAX_EVENT_MINUTES = 1200;
/** When nothing is found within so many days, any hour will do. */
const WORKING_HOURS_SEARCH_DAYS = 7;
const LAST_SEARCH_DAY = FREEBUSY_WINDOW_DAYS - 2;

export interface SlotSearch {
  eventInterval: Interval;
  busy: readonly Interval[];
  /** "HH:mm" */
  workingTime: { from: string; to: string };
  isNonWorkingDay: (date: Date) => boolean;
  /** In seconds. */
  duration: number;
  limit: number;
  now: Date;
}

/** An invalid date for a text that is no time. */
function atTime(day: Date, time: string): Date {
  const [hours = Number.NaN, minutes = Number.NaN] = time.split(':').map((part) => Number.parseInt(part, 10));
  return set(day, { hours, minutes, seconds: 0, milliseconds: 0 });
}

function getFirstStart({ eventInterval, workingTime, now }: SlotSearch): Date {
  const workingStart = atTime(eventInterval.from, workingTime.from);
  if (!isSameDay(eventInterval.from, now)) return workingStart;
  const minutes = Math.round(now.getMinutes() / STEP_MINUTES) * STEP_MINUTES;
  const rounded = set(now, { minutes, seconds: 0, milliseconds: 0 });
  return max([rounded, workingStart]);
}

/** The first times, half an hour apart, at which nobody is busy: as many as asked for, or none. */
export function buildFreeSlots(search: SlotSearch): Interval[] {
  const { eventInterval, workingTime, isNonWorkingDay, duration, limit } = search;
  const first = getFirstStart(search);
  const isTooLong = differenceInMinutes(eventInterval.to, eventInterval.from) > MAX_EVENT_MINUTES;
  if (isTooLong || limit === 0 || !isValid(first)) return [];

  const taken = [eventInterval, ...search.busy].map(({ from, to }) => ({ from: +from, to: +to }));
  const isFree = (from: number, to: number) => !taken.some((busy) => busy.from < to && from < busy.to);
  const isInWorkingHours = ({ from, to }: Interval) =>
    from >= atTime(to, workingTime.from) && to <= atTime(to, workingTime.to);

  const slots: Interval[] = [];
  let dayCounter = 0;
  for (let start = first; dayCounter <= LAST_SEARCH_DAY; start = addMinutes(start, limit * STEP_MINUTES)) {
    const daysAhead = differenceInDays(start, first);
    // Beyond it nobody's busy time is known. It also ends the search of a user without working days.
    if (daysAhead >= FREEBUSY_WINDOW_DAYS) break;
    const keepsWorkingHours = dayCounter < WORKING_HOURS_SEARCH_DAYS;
    const isDayOff = isNonWorkingDay(start);
    if (isDayOff && keepsWorkingHours) continue;

    const batch = range(limit)
      .map((step) => addMinutes(start, step * STEP_MINUTES))
      .map((from) => ({ from, to: addSeconds(from, duration) }))
      .filter((slot) => !isNonWorkingDay(slot.from) && !isNonWorkingDay(slot.to))
      .filter((slot) => (!keepsWorkingHours || isInWorkingHours(slot)) && isFree(+slot.from, +slot.to));
    slots.push(...batch);
    if (slots.length >= limit) return slots.slice(0, limit);
    dayCounter = isDayOff ? dayCounter - 1 : daysAhead;
  }
  return [];
}
