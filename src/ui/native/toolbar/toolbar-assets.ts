/*
 * Holds the texts, icon paths and handler names from which the native title bar and menu are
 * built. All of it is worked out once, when the module loads, so the messages must be ready by
 * then and a later change of language does not reach these values. The handler names tie a
 * screen's functions to the items that call them.
 */
import { MlEventCategory, TouchViewMode } from '@/config';
import { ML_EVENTS_PAGE_CATEGORY, ML_EVENTS_PAGE_NAME } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';
import { getIconPath } from './toolbar-icons';

/**
 * Titles for the title bar's drop-down, kept apart from the shorter-keyed menu texts below. For ML
 * events, VIEW_MODE_TOOLBAR_TITLES takes the configured page name and not the title given here, so
 * that it equals the text of the menu item.
 */
export const VIEW_TITLES = {
  DAY: formatMessage(messages.dayView),
  AGENDA: formatMessage(messages.agendaView),
  WEEK: formatMessage(messages.weekView),
  ML_EVENTS: formatMessage(messages.mlEventsView),
  YEAR: formatMessage(messages.yearView),
} as const;

/**
 * The keys of `handlers` are also used to look up titles, so a new handler needs a text under the
 * same key in one of the two sections. Icon keys need not match: `calendars` uses the `calendar`
 * icon, and new year and congratulations share `stars`. The handler values are keys into a
 * screen's own handlers; the native side is given a numbered name in their place.
 */
export const NATIVE_TOOLBAR_ASSETS = {
  icons: {
    calendar: getIconPath('calendar'),
    navMenu: getIconPath('nav_menu'),
    settings: getIconPath('settings'),
    day: getIconPath('day'),
    agenda: getIconPath('agenda'),
    inbox: getIconPath('inbox'),
    updates: getIconPath('updates'),
    draft: getIconPath('draft'),
    stars: getIconPath('stars'),
    year: getIconPath('year'),
    cake: getIconPath('cake'),
    mlEvents: getIconPath(ML_EVENTS_PAGE_CATEGORY === MlEventCategory.FROM_LETTER ? 'letter' : 'delivery'),
  },
  viewSection: {
    title: formatMessage(messages.viewSection),
    day: formatMessage(messages.day),
    agenda: formatMessage(messages.agenda),
    year: formatMessage(messages.year),
    mlEvents: ML_EVENTS_PAGE_NAME,
  },
  otherSection: {
    title: formatMessage(messages.otherSection),
    inbox: formatMessage(messages.inbox),
    draft: formatMessage(messages.draft),
    calendars: formatMessage(messages.calendars),
    updates: formatMessage(messages.updates),
    settings: formatMessage(messages.settings),
    birthday: formatMessage(messages.birthday),
    newYear: formatMessage(messages.newYear),
    congratulationAi: formatMessage(messages.congratulationAi),
  },
  handlers: {
    day: 'GO_TO_DAY_VIEW_HANDLER',
    agenda: 'GO_TO_AGENDA_VIEW_HANDLER',
    inbox: 'GO_TO_INBOX_HANDLER',
    updates: 'GO_TO_UPDATES_HANDLER',
    calendars: 'GO_TO_CALENDARS_HANDLER',
    mlEvents: 'GO_TO_ML_EVENTS_HANDLER',
    settings: 'GO_TO_SETTINGS_HANDLER',
    birthday: 'GO_TO_BIRTHDAY_HANDLER',
    newYear: 'GO_TO_NEW_YEAR_HANDLER',
    draft: 'GO_TO_DRAFT_HANDLER',
    year: 'GO_TO_YEAR_VIEW_HANDLER',
    congratulationAi: 'GO_TO_CONGRATULATION_AI_HANDLER',
  },
} as const;

/**
 * A tap on a custom label calls the function that the screen registered under `click`; if there is
 * none, the layout passes an empty action.
 */
export const MINI_CALENDAR_TOOLBAR_ASSETS = {
  handlers: { click: 'TOGGLE_MINI_CALENDAR' },
  icons: { arrowUp: getIconPath('arrowUp'), arrowDown: getIconPath('arrowDown') },
} as const;

/**
 * The handler name and the icon belong together: a screen that shows the info button has to
 * register a function under this name.
 */
export const CONGRATULATIONS_TOOLBAR_ASSETS = {
  handlers: { getCongratulationsInfo: 'GET_CONGRATULATIONS_INFO' },
  icons: { info: getIconPath('info') },
} as const;

/** The native menu marks the item of the current view by its title. */
export const VIEW_MODE_TOOLBAR_TITLES: Readonly<Record<TouchViewMode, string>> = {
  [TouchViewMode.AGENDA]: VIEW_TITLES.AGENDA,
  [TouchViewMode.DAY]: VIEW_TITLES.DAY,
  [TouchViewMode.WEEK]: VIEW_TITLES.WEEK,
  [TouchViewMode.ML_EVENTS]: NATIVE_TOOLBAR_ASSETS.viewSection.mlEvents,
  [TouchViewMode.YEAR]: VIEW_TITLES.YEAR,
};
