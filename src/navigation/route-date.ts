import { memoize } from 'es-toolkit';
import { TouchViewMode } from '@/config';
import { getToday } from '@/config/user-time';
import {
  type CalendarDate,
  isYearWithin,
  makeDay,
  parseDay,
  readDay,
  toCalendarDate,
} from '@/foundation/dates';
import { tryOr } from '@/foundation/functions';
import { locationService } from './location-service';
import type { RouteMatch } from './route-match';

type Text = string | undefined;

/** A day beyond its month rolls over into the next one. */
export function dateFromYmd(year: Text, month: Text, day: Text): CalendarDate | null {
  const [y, m, d] = [year, month, day].map((part = '') => Number.parseInt(part, 10));
  return y && m && d && isYearWithin(y) ? tryOr(() => makeDay(y, m, d), null) : null;
}

/** The date of a route that has a day in its path, or that says "today". */
export function resolveRouteDate(
  isToday: boolean,
  year?: Text,
  month?: Text,
  day?: Text,
): CalendarDate | null {
  return isToday ? getToday() : dateFromYmd(year, month, day);
}

/** The parameters of the current location; the given path only tells which templates fit. */
export function getWebRouteDateParams(path: string): RouteMatch['params'] | null {
  const match = path.includes('today')
    ? locationService.isViewTodayInWeb()
    : locationService.isViewWithDateInWeb();
  return match?.params ?? null;
}

export interface DateAndView {
  date?: CalendarDate | null;
  view?: TouchViewMode;
}

let lastRouteDate: CalendarDate | undefined;

/** The date of the last dated view, for as long as the page lives. */
export function getLastRouteDate(): CalendarDate | undefined {
  return lastRouteDate;
}

/** Once: read again after a flight, it might lie in the day before. */
const readMoment = memoize((text: string) => tryOr(() => toCalendarDate(new Date(Number(text))), undefined));

/** Addresses from outside name a moment, in epoch milliseconds: the day that the device's calendar shows then. */
export function readRouteDay(text: Text): CalendarDate | null {
  const day = text ? (parseDay(text) ?? readMoment(text)) : undefined;
  return day && isYearWithin(readDay(day).year) ? day : null;
}

function readDateAndView(path: string): DateAndView {
  const getYmd = ({ params }: RouteMatch) => dateFromYmd(params.year, params.month, params.day);

  const year = locationService.isTouchYearView(path);
  if (year) return { date: getYmd(year), view: TouchViewMode.YEAR };
  const mailEvents = path && locationService.isTouchMlEventsPage(path);
  if (mailEvents) {
    const date = readRouteDay(mailEvents.params.timespent) ?? getToday();
    return { date, view: TouchViewMode.ML_EVENTS };
  }
  const week = locationService.isTouchWeekView(path);
  if (week) return { date: getYmd(week), view: TouchViewMode.WEEK };
  const day = locationService.isTouchDayView(path);
  if (day) return { date: getYmd(day), view: TouchViewMode.DAY };
  const agenda = locationService.isTouchAgendaView(path);
  if (agenda) return { date: readRouteDay(agenda.params.timespent), view: TouchViewMode.AGENDA };
  return {};
}

/** What a view's path shows. Its date is remembered: a new event is then proposed for that day. */
export function getDateAndViewFromPath(path: string): DateAndView {
  const dateAndView = readDateAndView(path);
  lastRouteDate = dateAndView.date ?? lastRouteDate;
  return dateAndView;
}
