import { addHours, addMinutes, startOfHour } from 'date-fns';
import { toUserTimezone } from '@/config/user-time';
import {
  ETC_GMT,
  type Interval,
  normalizeTimezoneName,
  stepDays,
  toCalendarDate,
  toFullDay,
} from '@/foundation/dates';

const NEW_EVENT_MINUTES = 30;

/** Half an hour from the next full hour, or the whole day as full-day events name theirs. */
export function getDefaultEventInterval({ date = toUserTimezone(), fullDay = false } = {}): {
  startDate: Date;
  endDate: Date;
} {
  if (fullDay) {
    const day = toCalendarDate(date);
    return { startDate: toFullDay(day), endDate: toFullDay(stepDays(day, 1)) };
  }
  const startDate = addHours(startOfHour(date), 1);
  return { startDate, endDate: addMinutes(startDate, NEW_EVENT_MINUTES) };
}

interface ZoneCast extends Interval {
  /** To Greenwich, whatever `tz` says: a full day belongs to no zone. */
  shouldCast?: boolean | null;
  zoneFn: (date: Date, zone: string) => Date;
  tz?: string | null;
}

export function castIntervalToZone({ from, to, shouldCast, zoneFn, tz }: ZoneCast): Interval {
  const zone = shouldCast ? ETC_GMT : tz && normalizeTimezoneName(tz);
  return zone ? { from: zoneFn(from, zone), to: zoneFn(to, zone) } : { from, to };
}
