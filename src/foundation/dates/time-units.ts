/**
 * Plain factors for converting between units of time, the codes of the units a user can pick, and
 * a helper that turns hours into minutes. A day is a fixed 24 hours here, so clock changes are not
 * reflected.
 */
export const MONTHS_IN_YEAR = 12;
export const DAYS_IN_WEEK = 7;
export const HOURS_IN_DAY = 24;
export const MINUTES_IN_HOUR = 60;
export const MINUTES_IN_DAY = 1440;
export const SECONDS_IN_MINUTE = 60;
export const SECONDS_IN_HOUR = 3600;
export const SECONDS_IN_DAY = 86_400;
export const SECONDS_IN_WEEK = 604_800;
export const MS_IN_SECOND = 1000;
export const MS_IN_MINUTE = 60_000;
export const MS_IN_HOUR = 3_600_000;
export const MS_IN_DAY = 86_400_000;

/** Units in which reminders and recurrence are edited. */
export const TimeUnit = {
  MINUTES: 'MINS',
  HOURS: 'HOURS',
  DAYS: 'DAYS',
  WEEKS: 'WEEKS',
} as const;
export type TimeUnit = (typeof TimeUnit)[keyof typeof TimeUnit];

/**
 * Nothing is rounded or limited: 1 hour and 30 minutes give 90.
 */
export function hoursToMinutes(hours: number, minutes = 0): number {
  return hours * MINUTES_IN_HOUR + minutes;
}
