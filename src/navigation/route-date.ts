import { isValid, startOfDay } from 'date-fns';
import { TouchViewMode } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import { locationService } from './location-service';
import type { RouteMatch } from './route-match';

type Text = string | undefined;

/** A day beyond its month rolls over into the next one. */
export function dateFromYmd(year: Text, month: Text, day: Text): Date | null {
  const [y, m, d] = [year, month, day].map((part = '') => Number.parseInt(part, 10));
  if (!y || !m || !d) return null;
  const date = new Date(y, m - 1, d);
  return isValid(date) ? date : null;
}

/** The date of a route that has a day in its path, or that says "today". */
export function resolveRouteDate(isToday: boolean, year?: Text, month?: Text, day?: Text): Date | null {
  return isToday ? startOfDay(toUserTimezone()) : dateFromYmd(year, month, day);
}

/** The parameters of the current location; the given path only tells which templates fit. */
export function getWebRouteDateParams(path: string): RouteMatch['params'] | null {
  const match = path.includes('today')
    ? locationService.isViewTodayInWeb()
    : locationService.isViewWithDateInWeb();
  return match?.params ?? null;
}

export interface DateAndView {
  date?: Date | null;
  view?: TouchViewMode;
}

let lastRouteDate: Date | undefined;

/** The date of the last dated view, for as long as the page lives. */
export function getLastRouteDate(): Date | undefined {
  return lastRouteDate;
}

function getDayOfTimestamp(timestamp: Text): Date | null {
  const date = new Date(Number(timestamp));
  return isValid(date) ? startOfDay(date) : null;
}

function readDateAndView(path: string): DateAndView {
  const getYmd = ({ params }: RouteMatch) => dateFromYmd(params.year, params.month, params.day);

  const year = locationService.isTouchYearView(path);
  if (year) return { date: getYmd(year), view: TouchViewMode.YEAR };
  const mailEvents = path && locationService.isTouchMlEventsPage(path);
  if (mailEvents) {
    const date = getDayOfTimestamp(mailEvents.params.timespent) ?? startOfDay(toUserTimezone());
    return { date, view: TouchViewMode.ML_EVENTS };
  }
  const week = locationService.isTouchWeekView(path);
  if (week) return { date: getYmd(week), view: TouchViewMode.WEEK };
  const day = locationService.isTouchDayView(path);
  if (day) return { date: getYmd(day), view: TouchViewMode.DAY };
  const agenda = locationService.isTouchAgendaView(path);
  if (agenda) return { date: getDayOfTimestamp(agenda.params.timespent), view: TouchViewMode.AGENDA };
  return {};
}

/** What a view's path shows. Its date is remembered: a new event is then proposed for that day. */
export function getDateAndViewFromPath(path: string): DateAndView {
  const dateAndView = readDateAndView(path);
  lastRouteDate = dateAndView.date ?? lastRouteDate;
  return dateAndView;
}
