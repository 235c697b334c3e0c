import { addDays, differenceInCalendarDays } from 'date-fns';
import type { WeekDayName } from '@/config';
import { getUserTimezone } from '@/config/user-time';
import { DAYS_IN_WEEK, shiftToTimezone } from '@/foundation/dates';
import { toUserZoneIfEnabled } from '@/ui/view-state';
import type { FormRecurrence } from './form-recurrence';
import { getWeekdayOccurrence, WEEKDAY_ORDER } from './weekdays';

const LONGEST_MONTH = 31;

/*
 * A rule names its days by the clocks of the account, and the form shows those of the device: Tuesday, 18:00, in New York
 * is already Wednesday in Moscow.
 */

interface RepeatedStart {
  recurrence: FormRecurrence;
  /** As the form shows it. */
  start: Date;
  fullDay: boolean;
}

/** By so many days the account is ahead of what the form shows. */
export function getDaysAhead({ start, fullDay }: Omit<RepeatedStart, 'recurrence'>): number {
  const timezone = getUserTimezone();
  if (fullDay || !timezone) return 0;
  return differenceInCalendarDays(shiftToTimezone(toUserZoneIfEnabled(start), timezone), start);
}

/** The day after the 31st is the first; the one before the first is the last, whichever that is. */
function turnMonthday(monthday: number, days: number): number {
  const turned = monthday + days;
  if (turned > LONGEST_MONTH) return 1;
  return turned === 0 ? Math.sign(days) : turned;
}

/** The rule of a series that is seen from where it falls on other days. */
export function turnDays(rule: FormRecurrence, day: Date, days: number): FormRecurrence {
  if (days === 0) return rule;
  const other = addDays(day, days);
  const turnWeekday = (name: WeekDayName) =>
    WEEKDAY_ORDER[(WEEKDAY_ORDER.indexOf(name) + days + DAYS_IN_WEEK) % DAYS_IN_WEEK] ?? name;
  const week = getWeekdayOccurrence(day);
  return {
    ...rule,
    weekdays:
      rule.weekdays?.map((entry) => ({
        day: turnWeekday(entry.day),
        offset: entry.offset === week ? getWeekdayOccurrence(other) : entry.offset,
      })) ?? null,
    monthdays:
      rule.monthdays?.map((monthday) =>
        monthday === day.getDate() ? other.getDate() : turnMonthday(monthday, days),
      ) ?? null,
    months:
      rule.months?.map((month) => (month === day.getMonth() + 1 ? other.getMonth() + 1 : month)) ?? null,
  };
}

/** As the server counts it. */
export function toAccountRule({ recurrence, start, fullDay }: RepeatedStart): FormRecurrence {
  return turnDays(recurrence, start, getDaysAhead({ start, fullDay }));
}

/** As the form shows it. */
export function toShownRule({ recurrence, start, fullDay }: RepeatedStart): FormRecurrence {
  const days = getDaysAhead({ start, fullDay });
  return turnDays(recurrence, addDays(start, days), -days);
}
