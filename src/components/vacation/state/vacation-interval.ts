/*
 * Works out the vacation range from link parameters, falling back to the route's date and then to
 * today. A range made here stays within one year.
 */
import { isValid, parseISO } from 'date-fns';
import { getToday } from '@/config/user-time';
import {
  type CalendarDate,
  type DayInterval,
  makeDay,
  parseDay,
  readDay,
  stepDays,
  toCalendarDate,
} from '@/foundation/dates';
import { getWebRouteDateParams, locationService, resolveRouteDate } from '@/navigation';
import { DEFAULT_VACATION_DAYS } from '../calculation/create-vacation-event-payload';

/**
 * `parseISO` also accepts shorter forms such as a bare year, so a moment must have a full date and
 * a time.
 */
const ISO_TIME = /^\d{4}-\d\d-\d\dT/;

const isSameYear = (a: CalendarDate, b: CalendarDate) => readDay(a).year === readDay(b).year;

/** A week, but never into the next year: pay is worked out on one year's calendar. */
export function getDefaultVacationInterval(from: CalendarDate): DayInterval {
  // The first day counts too: six steps from 6 July end on 12 July. From 28 December they would
  // reach 3 January, so the end becomes 31 December.
  const to = stepDays(from, DEFAULT_VACATION_DAYS - 1);
  return { from, to: isSameYear(from, to) ? to : makeDay(readDay(from).year, 12, 31) };
}

/** Links name a day, or a moment of it. */
function readLinkDay(text = ''): CalendarDate | undefined {
  const moment = parseISO(text);
  return parseDay(text) ?? (ISO_TIME.test(text) && isValid(moment) ? toCalendarDate(moment) : undefined);
}

/**
 * A route in another year gives its 1 January, whatever day it names.
 */
function getRouteStart(today: CalendarDate): CalendarDate | undefined {
  const { pathname } = locationService;
  const params = getWebRouteDateParams(pathname);
  const day = params && resolveRouteDate(pathname.includes('today'), params.year, params.month, params.day);
  if (!day) return undefined;
  return isSameYear(day, today) ? day : makeDay(readDay(day).year, 1, 1);
}

export function getIntervalFromParams(params: Readonly<Record<string, string | undefined>>): DayInterval {
  const today = getToday();
  const from = readLinkDay(params.from) ?? getRouteStart(today) ?? today;
  const to = readLinkDay(params.to);
  // A bad end is dropped without touching the start.
  return to && to >= from && isSameYear(to, from) ? { from, to } : getDefaultVacationInterval(from);
}
