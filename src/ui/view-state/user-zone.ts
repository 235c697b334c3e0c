import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getUserTimezone } from '@/config/user-time';
import { parseDate, shiftFromTimezone, shiftToTimezone } from '@/foundation/dates';

/** An instant of the server as the wall clock of the user's zone. */
export function toZonedDate(value: string | Date, zone = getUserTimezone()): Date {
  const date = value instanceof Date ? value : parseDate(value);
  return USE_USER_TIMEZONE_FOR_EVENT_DATES && zone ? shiftToTimezone(date, zone) : date;
}

/** The way back: a wall-clock date of the user's zone as an instant. */
export function toUserZoneIfEnabled(date: Date, zone = getUserTimezone()): Date {
  return USE_USER_TIMEZONE_FOR_EVENT_DATES && zone ? shiftFromTimezone(date, zone) : date;
}
