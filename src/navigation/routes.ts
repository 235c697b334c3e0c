/*
 * Pairs each page's router template with a function that builds a concrete address for it. The
 * small factories cover pages that share a shape, and the rest spell out their own path and query;
 * nearly all hand the result to buildUrl, while the create page has its own builder. Nothing is
 * stored here, but the agenda, mail events and settings addresses ask for today or the default tab
 * at the moment of the call.
 */
import { SETTINGS_ACTIVE_TAB_SEARCH_PARAM } from '@/config/constants';
import { getDefaultSettingsTab } from '@/config/settings-tab';
import { getToday } from '@/config/user-time';
import { type CalendarDate, readDay } from '@/foundation/dates';
import { buildUrl } from '@/foundation/links';
import { buildCreateLocation } from './create-location';
import { templates } from './templates';

/**
 * Null and undefined both mean that the parameter is left out of the address.
 */
type Text = string | null | undefined;
type Params = Readonly<Record<string, unknown>>;

/**
 * An empty activeTab counts as missing too, since the fallback to the default tab uses "||".
 */
export interface SettingsLocation {
  activeTab?: Text;
  theme?: Text;
  source?: Text;
}

/**
 * Date and view travel in the query here, not in the path as they do for the day, week and year
 * pages.
 */
export interface DraftLocation {
  theme?: Text;
  source?: Text;
  date?: CalendarDate | null;
  view?: Text;
}

/**
 * Checked by the compiler alone: the value becomes a query parameter, and an address typed by hand
 * can hold other text.
 */
export type CongratulationType = 'default' | 'birthday' | 'newYear';

/** "2024/3/5", as people write it. */
function writeDay(day: CalendarDate): string {
  // The parts come back as numbers, so 2024-03-05 loses its leading zeros and gives 2024/3/5.
  // dateFromYmd reads the three segments back with parseInt.
  const { year, month, date } = readDay(day);
  return [year, month, date].join('/');
}

/** The page's template for the router, and what builds its path and query. */
function createRoute<Build>(templatePath: string, getLocation: Build) {
  // The type parameter keeps the exact argument list of each builder. Typing getLocation as one
  // common function would stop the compiler from checking the calls, whose arguments differ from
  // page to page.
  return { templatePath, getLocation };
}

/** For pages whose address has only a theme and a source. */
function createPlainRoute(templatePath: string) {
  // The template itself serves as the address, so it must have no named segments: nothing here
  // fills them in.
  return createRoute(templatePath, (theme?: Text, source?: Text) =>
    buildUrl(templatePath, { theme, source }),
  );
}

/** For pages that take over whatever parameters they are given. */
function createOpenRoute(templatePath: string) {
  // Here too the template is the address. The parameters are passed on unchecked, so callers
  // answer for their names and values.
  return createRoute(templatePath, (params: Params) => buildUrl(templatePath, params));
}

/**
 * The view is the first segment of the written path and has to agree with the name that
 * locationService compares when it reads the path back; otherwise the page opens without its date.
 */
function createDayRoute(templatePath: string, view: string) {
  // The day is required, unlike for the agenda, which falls back to today. For 2024-03-05 and
  // "dark" the day page gets /day/2024/3/5?theme=dark.
  return createRoute(templatePath, (day: CalendarDate, theme?: Text, source?: Text) =>
    buildUrl(`/${view}/${writeDay(day)}`, { theme, source }),
  );
}

/** Every page of the app. Mind the orders of the arguments: they differ. */
export const routes = {
  templates,
  root: createRoute(templates.root, (source?: Text, theme?: Text) => buildUrl('/', { theme, source })),
  create: createRoute(templates.create, buildCreateLocation),
  inbox: createRoute(templates.inbox, (source?: Text) => buildUrl('/inbox', { source })),
  updates: createRoute(templates.updates, (source?: Text) => buildUrl('/updates', { source })),
  edit: createOpenRoute(templates.edit),
  agenda: createRoute(templates.agenda, (from: CalendarDate = getToday(), theme?: Text, source?: Text) =>
    buildUrl(`/agenda/${from}`, { theme, source }),
  ),
  dayEvents: createDayRoute(templates.dayEvents, 'day'),
  weekEvents: createDayRoute(templates.weekEvents, 'week'),
  tutorial: createRoute(templates.tutorial, (settings?: boolean, source?: Text) =>
    buildUrl('/tutorial', { settings, source }),
  ),
  publicCalendars: createRoute(
    templates.publicCalendars,
    (settings?: boolean, source?: Text, specProject?: Text) =>
      buildUrl('/publicCalendars', { settings, source, specProject }),
  ),
  notFound: createPlainRoute(templates.notFound),
  createCalendar: createPlainRoute(templates.createCalendar),
  editCalendar: createRoute(templates.editCalendar, (uid: string, source?: Text, theme?: Text) =>
    buildUrl(`/calendar/edit/${encodeURIComponent(uid)}`, { theme, source }),
  ),
  importCalendarLink: createPlainRoute(templates.importCalendarLink),
  importCalendar: createRoute(templates.importCalendar, (url: string, source?: Text, theme?: Text) =>
    buildUrl(`/calendar/import/${encodeURIComponent(url)}`, { theme, source }),
  ),
  calendars: createPlainRoute(templates.calendars),
  mlEvents: createRoute(templates.mlEvents, (from: CalendarDate = getToday(), source?: Text) =>
    buildUrl(`/mlevents/${from}`, { source }),
  ),
  createEventSuggestions: createRoute(templates.createEventSuggestions, (day: CalendarDate, source?: Text) =>
    buildUrl(`/templateEvents/${day}`, { source }),
  ),
  settings: createRoute(templates.settings, ({ activeTab, theme, source }: SettingsLocation = {}) =>
    buildUrl('/settings', {
      [SETTINGS_ACTIVE_TAB_SEARCH_PARAM]: activeTab || getDefaultSettingsTab(),
      theme,
      source,
    }),
  ),
  draft: createRoute(templates.draft, ({ theme, source, date, view }: DraftLocation = {}) =>
    buildUrl('/draft', { theme, source, date, view }),
  ),
  congratulations: createRoute(templates.congratulations, (congratulationType?: CongratulationType) =>
    buildUrl('/congratulations', { congratulationType }),
  ),
  year: createDayRoute(templates.year, 'year'),
  calcVacation: createOpenRoute(templates.calcVacation),
  selectVacationDate: createOpenRoute(templates.selectVacationDate),
  editEventOrganizer: createOpenRoute(templates.editEventOrganizer),
};
