/*
 * Builds the table of pages from the configuration, each entry pairing a path with the element to
 * draw and the code to fetch for it. The router draws the elements, while preloading looks an
 * entry up by path and needs just its code. The helpers differ in what makes a page start again:
 * nothing for route, another device clock for viewRoute, another visit for formRoute.
 */
import { Fragment, type ReactElement } from 'react';
import { TouchViewMode } from '@/config';
import {
  CALCULATE_VACATION_PAGE_ENABLED,
  CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED,
  CONGRATULATIONS_PAGE_ENABLED,
  DRAFT_EVENT_ENABLED,
  NATIVE_SETTINGS_ENABLED,
  NEW_PUBLIC_CALENDARS_VIEW_TOUCH,
  SELECT_VACATION_DATE_PAGE_ENABLED,
  SETTINGS_ENABLED,
  TOUCH_VIEW_MODES,
  UPDATES_PAGE_ENABLED,
} from '@/config/constants';
import { isTruthy } from '@/foundation/guards';
import { locationService, routes } from '@/navigation';
import type { LazyCode, LazyComponent } from '@/shell/lazy';
import { useDeviceClock } from '@/ui/view-state';
import { touchPageRegistry as pages } from '../page-registry';
import { PagePerVisit } from './page-per-visit';

/**
 * The element hides its lazy component inside wrappers, so code carries that component separately,
 * for a caller that wants to preload it without drawing.
 */
export interface PageRoute {
  path: string;
  element: ReactElement;
  code: LazyCode;
}

/**
 * Props is shared by the component and the object, so a page that needs a prop, such as errorType,
 * does not compile without it.
 */
function route<Props extends object>(path: string, Page: LazyComponent<Props>, props: Props): PageRoute {
  return { path, element: <Page {...props} />, code: Page };
}

/** For pages that show events and hold nothing of the user's: in another zone they begin anew. */
function viewRoute<Props extends object>(path: string, Page: LazyComponent<Props>, props: Props): PageRoute {
  // Only the element is wrapped; code stays the page itself, so preloading is the same as for a
  // plain route.
  const { element, code } = route(path, Page, props);
  return { path, element: <AnewInOtherZone>{element}</AnewInOtherZone>, code };
}

/**
 * A new key makes React unmount the page and mount another, which drops all state held inside it.
 * That is why pages with something typed in must not be wrapped in this.
 */
function AnewInOtherZone({ children }: { children: ReactElement }) {
  return <Fragment key={useDeviceClock()}>{children}</Fragment>;
}

/**
 * Going from one event to the next keeps the same route, so React would keep the page and what it
 * read from the first address. PagePerVisit raises its key, from 0 to 1 and so on, with each new
 * visit.
 */
function formRoute(path: string, Page: LazyComponent<object>): PageRoute {
  return {
    path,
    code: Page,
    element: (
      <PagePerVisit>
        <Page />
      </PagePerVisit>
    ),
  };
}

/**
 * A view missing from TOUCH_VIEW_MODES gets no route, and findPageRoute then finds none for its
 * address either.
 */
const hasView = (view: TouchViewMode) => TOUCH_VIEW_MODES.includes(view);

/** The pages that this configuration has; any other path leads to the root. */
export function getPageRoutes(): PageRoute[] {
  const paths = routes.templates;
  // A page that is switched off leaves a false value here, which the filter at the end removes.
  // The calendars path shares its page with the agenda and differs in opening the sidebar.
  return [
    formRoute(paths.create, pages.CreateEventPage),
    formRoute(paths.edit, pages.EditEventPage),
    viewRoute(paths.agenda, pages.WrapAgendaPage, {}),
    viewRoute(paths.dayEvents, pages.WrapDayEventsPage, {}),
    hasView(TouchViewMode.WEEK) && viewRoute(paths.weekEvents, pages.WeekEventsPage, {}),
    hasView(TouchViewMode.ML_EVENTS) && viewRoute(paths.mlEvents, pages.WrapMLEventsPage, {}),
    viewRoute(paths.inbox, pages.InboxPage, {}),
    CONGRATULATIONS_PAGE_ENABLED && route(paths.congratulations, pages.CongratulationsPage, {}),
    route(paths.tutorial, pages.TutorialPage, {}),
    NEW_PUBLIC_CALENDARS_VIEW_TOUCH && route(paths.publicCalendars, pages.PublicCalendarsPage, {}),
    route(paths.notFound, pages.Page404, { errorType: 'redirect_err' }),
    route(paths.createCalendar, pages.CreateCalendarPage, {}),
    route(paths.editCalendar, pages.EditCalendarPage, {}),
    route(paths.importCalendarLink, pages.ImportCalendarLinkPage, {}),
    route(paths.importCalendar, pages.ImportCalendarPage, {}),
    viewRoute(paths.calendars, pages.WrapAgendaPage, { autoOpenSidebar: true }),
    viewRoute(paths.createEventSuggestions, pages.CreateEventSuggestionsPage, {}),
    UPDATES_PAGE_ENABLED && route(paths.updates, pages.UpdatesPage, {}),
    (SETTINGS_ENABLED || NATIVE_SETTINGS_ENABLED) && route(paths.settings, pages.Settings, {}),
    DRAFT_EVENT_ENABLED && route(paths.draft, pages.DraftPage, {}),
    hasView(TouchViewMode.YEAR) && viewRoute(paths.year, pages.YearPage, {}),
    CALCULATE_VACATION_PAGE_ENABLED && route(paths.calcVacation, pages.CalculateVacationPage, {}),
    SELECT_VACATION_DATE_PAGE_ENABLED && route(paths.selectVacationDate, pages.SelectVacationDatePage, {}),
    CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED &&
      route(paths.editEventOrganizer, pages.EditEventOrganizerPage, {}),
  ].filter(isTruthy);
}

/** Nothing for a path without a page. */
export function findPageRoute(path: string): PageRoute | undefined {
  // The first match in the order of the table wins. The path must come without its query, as
  // findView in the redirects takes care of: with the week view off, a week address finds nothing
  // there and the agenda is opened instead.
  return getPageRoutes().find((page) => locationService.matchesRouteFabric(path, page.path));
}
