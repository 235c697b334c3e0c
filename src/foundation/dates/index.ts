export type { DateValue } from './date-value';
export {
  ensureDate,
  parseDate,
  toIsoDate,
  toIsoDateTime,
  toIsoString,
  toIsoUtcSeconds,
  toTimestamp,
} from './date-value';
export {
  addMonthsApprox,
  currentMonthStartTimestamp,
  isMidnight,
  nextDateWithDayOfMonth,
  subMonthsApprox,
  timeOfDayDiffers,
  toWeekdayCode,
  withTimeOfDay,
} from './day-time';
export {
  endOfDayLocal,
  fullDayToLocalDate,
  getLocalInterval,
  startOfDayLocal,
  startOfUtcDay,
  toFullDayIsoDateTime,
  toLocalDate,
} from './full-day';
export type { Interval } from './interval';
export { isIntervalInside, toInterval } from './interval';
export { followMove, getTurn, moveRule, movesAlone } from './move-rule';
export {
  DAYS_IN_WEEK,
  FROM_MONDAY,
  HOURS_IN_DAY,
  hoursToMinutes,
  MINUTES_IN_DAY,
  MINUTES_IN_HOUR,
  MONTHS_IN_YEAR,
  MS_IN_DAY,
  MS_IN_HOUR,
  MS_IN_MINUTE,
  MS_IN_SECOND,
  SECONDS_IN_DAY,
  SECONDS_IN_HOUR,
  SECONDS_IN_MINUTE,
  SECONDS_IN_WEEK,
  TimeUnit,
} from './time-units';
export {
  ETC_GMT,
  getTimezoneOffset,
  isValidTimezone,
  normalizeTimezoneName,
  shiftFromTimezone,
  shiftToTimezone,
} from './timezone';
export { withYear } from './with-year';
