/*
 * Lists the route templates that belong to the view, form and tablet headers. The lists are built
 * once, when the module loads, from the route templates and the feature constants.
 */
import { TouchViewMode } from '@/config';
import { CONGRATULATIONS_PAGE_ENABLED, TOUCH_VIEW_MODES, UPDATES_PAGE_ENABLED } from '@/config/constants';
import { routes } from '@/navigation';

const paths = routes.templates;

/** The year draws a header of its own. */
const viewPaths: Readonly<Record<string, string | undefined>> = {
  [TouchViewMode.AGENDA]: paths.agenda,
  [TouchViewMode.DAY]: paths.dayEvents,
  [TouchViewMode.WEEK]: paths.weekEvents,
  [TouchViewMode.ML_EVENTS]: paths.mlEvents,
};

/**
 * A mode without an entry in viewPaths gives an empty array, which flatMap drops, so no undefined
 * path gets into the list.
 */
export const VIEW_HEADER_PATHS = [paths.root, ...TOUCH_VIEW_MODES.flatMap((mode) => viewPaths[mode] ?? [])];

export const FORM_HEADER_PATHS = [
  paths.edit,
  paths.notFound,
  paths.create,
  paths.inbox,
  paths.createCalendar,
  paths.editCalendar,
  paths.importCalendarLink,
  paths.importCalendar,
  paths.tutorial,
  paths.createEventSuggestions,
  paths.publicCalendars,
  ...(UPDATES_PAGE_ENABLED ? [paths.updates] : []),
  ...(CONGRATULATIONS_PAGE_ENABLED ? [paths.congratulations] : []),
];

/**
 * Unlike the view paths, these include the year and leave out the root and the week.
 */
export const TABLET_HEADER_PATHS = [paths.dayEvents, paths.agenda, paths.year, paths.mlEvents];
