export {
  type CalendarDate,
  countDays,
  type DayInterval,
  getDayReading,
  getDayStart,
  getMonthOf,
  getWeekOf,
  getWeeksAround,
  isDayInside,
  isYearWithin,
  listDays,
  makeDay,
  parseDay,
  readDay,
  stepDays,
  stepMonths,
  stepToYear,
  toCalendarDate,
  toClockDate,
} from './calendar-date';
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
  isMidnight,
  nextDateWithDayOfMonth,
  subMonthsApprox,
  timeOfDayDiffers,
  withTimeOfDay,
} from './day-time';
export {
  endOfDayLocal,
  fullDayToLocalDate,
  getLocalInterval,
  parseFullDay,
  startOfDayLocal,
  startOfUtcDay,
  toFullDay,
  toFullDayIsoDateTime,
  toLocalDate,
  toWholeDays,
} from './full-day';
export type { Interval } from './interval';
export { isIntervalInside } from './interval';
export { joinWithOthers } from './join-times';
export { countDaysAhead } from './rules/days-ahead';
export { followMove, getTurn, hasSameDays, movesAlone } from './rules/follow-move';
export { moveRule } from './rules/move-rule';
export { isSameEnd, type SeriesEnd } from './rules/series-end';
export { SAME_NIGHT_MS, turnNights } from './rules/turn-nights';
export { findChosenRule, turnRule, WEEKDAYS } from './rules/turn-rule';
export {
  DAYS_IN_WEEK,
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
  getClockReading,
  getDeviceTimezone,
  getTimezoneOffset,
  isValidTimezone,
  normalizeTimezoneName,
  shiftFromTimezone,
  shiftToTimezone,
} from './timezone';
