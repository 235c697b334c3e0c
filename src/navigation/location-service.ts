import { NativeRouteName } from '@/config';
import { HASH_ROUTER_ENABLED } from '@/config/constants';
import { allowLeavingFor } from '@/foundation/links';
import { matchRoute, type RouteMatch } from './route-match';
import { templates } from './templates';
import { startLeaving } from './visits/follow-visits';

type Match = RouteMatch | null;

interface RouterLocation {
  /** What the router takes for the path. */
  readonly pathname: string;
  /** What the router takes for the query, without its "?". */
  readonly search: string;
  readonly go: (steps: number) => void;
  readonly isCreateRoute: (path: string) => Match;
}

/** The router's path is the page's own. */
const pathLocation: RouterLocation = {
  get pathname() {
    return window.location.pathname;
  },
  get search() {
    return window.location.search.slice(1);
  },
  go: (steps) => window.history.go(steps),
  isCreateRoute: () => null,
};

/** The native app serves one document for every page: path and query live in the fragment. */
const hashLocation: RouterLocation = {
  get pathname() {
    return window.location.hash.slice(1).split('?', 1)[0] ?? '';
  },
  get search() {
    const { hash } = window.location;
    return hash.includes('?') ? hash.slice(hash.lastIndexOf('?') + 1) : '';
  },
  go: (steps) => {
    // Before the router's first entry lies whatever was open before the calendar.
    if (window.history.length === 1 || window.history.state?.idx + steps < 0)
      window.location.hash = templates.root;
    else window.history.go(steps);
  },
  isCreateRoute: (path) =>
    matchRoute(path, templates.create) ??
    // A start address that is not converted yet.
    matchRoute(`/${path}`, `path=${templates.create}`) ??
    // The page keeps its own path for as long as it lives, whatever the fragment shows later.
    (window.location.hash ? null : matchRoute(window.location.pathname, templates.create)),
};

function createLocationService(location: RouterLocation) {
  const go = (steps: number) => {
    if (steps < 0) startLeaving();
    location.go(steps);
  };
  const matchView = (path: string, view: string, template = '/:view/:year/:month/:day'): Match => {
    const match = matchRoute(path, template);
    return match?.params.view === view ? match : null;
  };

  return {
    get pathname() {
      return location.pathname;
    },
    get search() {
      return location.search;
    },
    get host() {
      return window.location.host;
    },
    get hostname() {
      return window.location.hostname;
    },
    get origin() {
      return window.location.origin;
    },
    get href() {
      return window.location.href;
    },
    /** Loads that address, on whatever site it is. */
    set href(address: string) {
      window.location.href = allowLeavingFor(address);
    },
    reload: () => window.location.reload(),

    history: {
      back: () => go(-1),
      go,
      get length() {
        return window.history.length;
      },
      get state(): unknown {
        return window.history.state;
      },
    },

    matchesRouteFabric: matchRoute,
    isCreateRoute: (path = location.pathname) => location.isCreateRoute(path),
    isViewTodayInWeb: (path = location.pathname) =>
      matchRoute(path, '/:view/:today') ?? matchRoute(path, '/:view'),
    isViewWithDateInWeb: (path = location.pathname) =>
      matchRoute(path, '/:view/:year/:month/:day') ?? matchRoute(path, '/:view'),
    isTouchDayView: (path = location.pathname) => matchView(path, NativeRouteName.DAY),
    isTouchWeekView: (path = location.pathname) => matchView(path, NativeRouteName.WEEK),
    isTouchYearView: (path = location.pathname) => matchView(path, NativeRouteName.YEAR),
    isTouchAgendaView: (path = location.pathname) =>
      matchView(path, NativeRouteName.AGENDA, '/:view/:timespent'),
    isTouchEventView: (path: string) => matchRoute(path, templates.edit),
    isTouchInboxView: (path = location.pathname) => matchRoute(path, templates.inbox),
    isTouchUpdatesView: (path = location.pathname) => matchRoute(path, templates.updates),
    isCalendarAction: (path = location.pathname) =>
      matchRoute(path, '/calendar/:calendarAction/:calendarUid') ??
      matchRoute(path, '/calendar/:calendarAction'),
    isEventAction: (path = location.pathname) => matchRoute(path, '/:eventAction'),
    isTouchMlEventsPage: (path: string) => matchRoute(path, '/mlevents/:timespent'),
    isTouchCongratulationsPage: (path: string) => matchRoute(path, templates.congratulations),
    isPublicCalendarsPage: (path: string) => matchRoute(path, templates.publicCalendars),
  };
}

/** How the app reads and changes its own location; nothing is cached. */
export const locationService = createLocationService(HASH_ROUTER_ENABLED ? hashLocation : pathLocation);
