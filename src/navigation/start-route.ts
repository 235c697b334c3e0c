import { addHours, isValid } from 'date-fns';
import {
  getPlatformName,
  IS_BUNDLE,
  LinkOpenMode,
  MobilePlatform,
  SuperappOpenMode,
  setTrailingSlash,
  superappConfig,
  TouchViewMode,
  ViewName,
} from '@/config';
import { CALCULATE_VACATION_PAGE_ENABLED, ROOT_URL, VACATION_CALC } from '@/config/constants';
import { getThisHourOn, getToday, isUserTimeKnown } from '@/config/user-time';
import { type CalendarDate, parseDay } from '@/foundation/dates';
import { tryOr } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { locationService } from './location-service';
import { pickEnumValue } from './pick-enum-value';
import { getDateAndViewFromPath, getLastRouteDate, readRouteDay } from './route-date';
import { routes } from './routes';
import { OpenActionName, parseCreateEventActionParams } from './start-actions';
import { templates } from './templates';
import { normalizeUrlParams, type RawUrlParams } from './url-params';

/** Where a start address leads: a path of the router, or an address outside the calendar. */
export type StartResult = { path: string; url?: undefined } | { url: string; path?: undefined };

const getText = (value: unknown) => (isString(value) ? value : undefined);

/** Today for a timestamp that is missing or no number. */
function parseTimestamp(value: unknown): CalendarDate {
  return (Number(value) && readRouteDay(String(value))) || getToday();
}

function parseTime(value: unknown): Date | undefined {
  const date = new Date(parseDay(value) ? Number.NaN : (getText(value) ?? Number.NaN));
  return isValid(date) ? date : undefined;
}

export function buildStartCreateLocation(params: RawUrlParams, from: unknown, to: unknown): string {
  const day = parseDay(from) ?? getLastRouteDate();
  const now = day && getThisHourOn(day);
  const { action, ...prefill } = parseCreateEventActionParams({ ...params, from, to }, now);
  // A fresh page has not heard of the user yet: the hour is left to its form, which proposes one by the right clock.
  const isKnown = isUserTimeKnown() || (prefill.fullDay && day);
  const start = parseTime(from) ?? (isKnown ? prefill.from : undefined);
  const end = parseTime(to) ?? (start && addHours(start, 1));
  return routes.create.getLocation({
    ...prefill,
    from: start && prefill.fullDay ? prefill.from : (start ?? day),
    to: start && prefill.fullDay ? prefill.to : end,
    // An address that was converted before has the mark in place of the action.
    forDraft: action === OpenActionName.createEvent ? 'forDraft' : getText(prefill.forDraft),
  });
}

/** Two slashes at its start would name another host, which the router refuses. */
export function toOwnPath(path: string): string {
  return path.replace(/^[/\\]*/, '/');
}

/** False for a path that would name another host. */
export function isOwnPath(path: string): boolean {
  return /^\/(?![/\\])/.test(path);
}

/** A page that only the web calendar has. The path comes from outside, and must not make another host of ours. */
function buildWebCalendarUrl(path: string, query: string): string | null {
  const root = setTrailingSlash(ROOT_URL, false);
  if (!isOwnPath(path)) return null;
  return tryOr(() => {
    const url = new URL(`${root}${path}${query}`);
    return url.origin === new URL(root).origin ? url.href : null;
  }, null);
}

function isWebCalendarView(path: string): boolean {
  const { date, view } = getDateAndViewFromPath(path);
  if (date && view) return false;
  return [locationService.isViewTodayInWeb(path), locationService.isViewWithDateInWeb(path)].some((match) =>
    pickEnumValue(ViewName, match?.params.view),
  );
}

/** The packaged calendar opens the form in a popup of the host, where the host has popups. */
function isCreatePageOpenedHere({ action, mp }: RawUrlParams): boolean {
  if (!IS_BUNDLE || superappConfig.SUPERAPP_OPEN_MODE === SuperappOpenMode.STAND_ALONE) return true;
  const platform = getText(mp) ?? getPlatformName();
  return platform === MobilePlatform.ANDROID && action !== LinkOpenMode.OpenInPopup;
}

/** Finds the page that a start address means; nothing when its path is that page already. */
export function resolveStartRoute(rawParams: RawUrlParams, path: string, query: string): StartResult | null {
  const params = normalizeUrlParams(rawParams);
  const { action, uid, calendar, timestamp, source, view } = params;
  const theme = superappConfig.SUPERAPP_THEME ?? params.theme;
  // Asked first, because it remembers the route's date for a new event.
  const isWebView = isWebCalendarView(path);

  if (path === templates.notFound || path === templates.editEventOrganizer) return null;

  if (action === 'calendar-edit' || path.includes('/access/event')) {
    const url = buildWebCalendarUrl(path || '/', query);
    return url ? { url } : null;
  }
  if (action === OpenActionName.openCalendar && getText(calendar)) {
    return { path: routes.editCalendar.getLocation(String(calendar), source) };
  }
  if (action === OpenActionName.openImportCalendarLinkForm) {
    return { path: routes.importCalendarLink.getLocation(theme, source) };
  }
  // The root leads on to a view, where the dates and the salary of the link would be lost.
  const hasCalculator = VACATION_CALC && CALCULATE_VACATION_PAGE_ENABLED;
  if (action === OpenActionName.openVacationCalculation && path === templates.root && hasCalculator) {
    return { path: templates.calcVacation + query };
  }
  if (action === OpenActionName.createEvent) {
    return { path: buildStartCreateLocation(params, params.from, params.to) };
  }
  if (locationService.isCreateRoute(path)) {
    const location = buildStartCreateLocation(params, params.from, params.to);
    return isCreatePageOpenedHere(params) ? { path: location } : { url: locationService.origin + location };
  }
  if (uid && calendar && path !== templates.edit) return { path: routes.edit.getLocation(params) };
  if (timestamp && view === TouchViewMode.DAY) {
    return { path: routes.dayEvents.getLocation(parseTimestamp(timestamp), theme, source) };
  }
  if (isWebView || (timestamp && view === TouchViewMode.AGENDA)) {
    return { path: routes.agenda.getLocation(parseTimestamp(timestamp), theme, source) };
  }
  return null;
}
