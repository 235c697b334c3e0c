import { isSameDay } from 'date-fns';
import {
  type CalendarDate,
  type DateValue,
  ensureDate,
  getDayStart,
  getDeviceTimezone,
  hoursToMinutes,
  isValidTimezone,
  shiftToTimezone,
  stepDays,
  toCalendarDate,
  toClockDate,
} from '@/foundation/dates';
import { USE_USER_TIMEZONE_FOR_CURRENT_TIME } from './constants';

let userTimezone = '';

/** The time-zone settings keep the account's zone here: this folder comes before every store. */
export function setUserTimezone(timezone: string | null | undefined): void {
  userTimezone = timezone && isValidTimezone(timezone) ? timezone : '';
}

/** Empty while no zone is known. */
export function getUserTimezone(): string {
  return userTimezone;
}

/** The account's zone, and until that is known the device's. */
export function getAccountTimezone(): string {
  return userTimezone || getDeviceTimezone();
}

/**
 * A date whose local fields show the wall clock of the user's account. It stands for the current time and day
 * throughout the views. Unchanged while the setting is off or no zone is known.
 */
export function toUserTimezone(date = new Date()): Date {
  return USE_USER_TIMEZONE_FOR_CURRENT_TIME && userTimezone ? shiftToTimezone(date, userTimezone) : date;
}

/** The day that the calendar on the user's wall shows now. */
export function getToday(): CalendarDate {
  return toCalendarDate(toUserTimezone());
}

/** After this one the next full hour is another day's. */
const LAST_HOUR = 22;

/**
 * This hour on that day, for an event that begins at the next full one. Late in the evening it is an earlier hour, so that
 * the event falls on the day all the same; only today's night goes on into tomorrow.
 */
export function getThisHourOn(day: CalendarDate): Date {
  const hour = toUserTimezone().getHours();
  return toClockDate(day, hoursToMinutes(day === getToday() ? hour : Math.min(hour, LAST_HOUR)));
}

/** The moment at which that becomes the next one. */
export function getNextMidnight(): Date {
  const timezone = USE_USER_TIMEZONE_FOR_CURRENT_TIME ? userTimezone : '';
  return getDayStart(stepDays(getToday(), 1), timezone);
}

/** False while "now" would be the device's for want of the account's zone. */
export function isUserTimeKnown(): boolean {
  return !USE_USER_TIMEZONE_FOR_CURRENT_TIME || userTimezone !== '';
}

function isDayFromNow(value: DateValue | null | undefined, days: number): boolean {
  if (!value) return false;
  return isSameDay(toUserTimezone(ensureDate(value)), toClockDate(stepDays(getToday(), days)));
}

export function isTodayInUserZone(value: DateValue | null | undefined): boolean {
  return isDayFromNow(value, 0);
}

export function isTomorrowInUserZone(value: DateValue | null | undefined): boolean {
  return isDayFromNow(value, 1);
}

/** Asks no clock on a wall: that shows an hour twice when the clocks go back. */
export function isPastDate(date: Date): boolean {
  return date.getTime() < Date.now();
}
