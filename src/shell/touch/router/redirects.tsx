import { useEffect, useRef } from 'react';
import {
  Navigate,
  NavigationType,
  useLocation,
  useNavigate,
  useNavigationType,
  useSearchParams,
} from 'react-router';
import { getAppSource, TouchViewMode } from '@/config';
import { HASH_ROUTER_ENABLED } from '@/config/constants';
import { getToday, isUserTimeKnown } from '@/config/user-time';
import { type CalendarDate, toCalendarDate } from '@/foundation/dates';
import { listen } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import { useChangeGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { getDateAndViewFromPath, locationService, routes } from '@/navigation';
import { selectUserTimezone, viewModeState } from '@/ui/state';
import { useAppearance } from '@/ui/theme';
import { dayInSight, getViewLocation, pathOfRoot, useToday, useTouchViewMode } from '@/ui/view-state';
import { findPageRoute } from './page-routes';

/** Whoever reads on past midnight touches the screen now and then. */
const PUT_DOWN_MS = 60_000;

/** Where the root has led because no moment was named, or the user has stood at today since. */
let pathOfNow: string | undefined;

/** The entry of the history remembers it as well, for a page that is loaded anew overnight. */
function rememberPathOfNow(path: string): void {
  pathOfNow = path;
  const { state } = window.history;
  if (state) window.history.replaceState({ ...state, pathOfNow }, '');
}

function isPathOfNow(path: string): boolean {
  // Right after a reload, "today" may still be the device's.
  return path === pathOfNow || (isUserTimeKnown() && path === getMember(window.history.state, 'pathOfNow'));
}

/** The root has no page of its own: it opens the view that the user left, at the moment that the address names. */
export function RootRedirect() {
  const view = useTouchViewMode();
  const [params] = useSearchParams();
  const navigate = useNavigate();

  const open = useLatestCallback((wanted: TouchViewMode, timestamp: string | null) => {
    const location = findView(wanted, timestamp);
    if (location) void navigate(location, { replace: true });
  });
  useEffect(() => open(view, params.get('timestamp')), [open, view, params]);
  return null;
}

/**
 * The same at the start, before there is a router: it would draw the whole frame around an empty page first. An address
 * with parameters goes the long way, since the frame may read them.
 */
export function leaveRootAtStart(): void {
  if (!HASH_ROUTER_ENABLED || locationService.pathname !== routes.templates.root || locationService.search)
    return;
  const location = findView(viewModeState.get().touchViewMode, null);
  if (location) window.history.replaceState(window.history.state, '', `#${location}`);
}

function findView(wanted: TouchViewMode, timestamp: string | null): string | undefined {
  const named = readTimestamp(timestamp);
  const date = named ?? getToday();
  // A view that is switched off has no route, and would send the user back to the root without end.
  const location = [wanted, TouchViewMode.AGENDA]
    .map((mode) => getViewLocation(mode, date))
    .find((address) => findPageRoute(address.replace(/\?.*/, '')));
  const path = location?.replace(/\?.*/, '');
  pathOfRoot(path);
  if (path) pathOfNow = named ? undefined : path;
  return location;
}

/**
 * A calendar that stands at today moves on when that has become another day: overnight, or because the user's zone is
 * known only now. Otherwise the morning's first event would be proposed for yesterday.
 */
export function useViewFollowsToday(): void {
  const location = useLocation();
  const isPush = useNavigationType() === NavigationType.Push;
  const navigate = useNavigate();

  const follow = useLatestCallback((isChosen: boolean) => {
    const { date } = getDateAndViewFromPath(location.pathname);
    if (date === getToday()) {
      if (isChosen || isUserTimeKnown()) rememberPathOfNow(location.pathname);
      return;
    }
    if (!isPathOfNow(location.pathname)) return;
    if (isChosen) pathOfNow = undefined;
    // Whoever has swiped on from that day stays where they are.
    else if ((dayInSight.get() ?? date) === date) void navigate(routes.templates.root, { replace: true });
  });
  useChangeGlobalStateSelector(selectUserTimezone, () => follow(false));
  useEffect(() => listen(document, 'visibilitychange', () => follow(false)), [follow]);
  const today = useToday();
  const touchedAt = useRef(Date.now());
  // Not at midnight under the user's eyes, but once they have put the phone down.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each day anew.
  useEffect(() => {
    let timer: number | undefined;
    const wait = () => {
      window.clearTimeout(timer);
      timer = window.setTimeout(() => follow(false), touchedAt.current + PUT_DOWN_MS - Date.now());
    };
    const stopListening = listen(document, 'pointerdown', () => {
      touchedAt.current = Date.now();
      wait();
    });
    wait();
    return () => {
      window.clearTimeout(timer);
      stopListening();
    };
  }, [today, follow]);
  // The way back from an event may lead to a day that is over by now. Whoever taps yesterday wants to see it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: one look at each page.
  useEffect(() => follow(isPush), [follow, location]);
}

/** The storage may take its time to tell which view the user left. */
export function useViewFollowsStorage(): void {
  const { pathname } = useLocation();
  const stored = useTouchViewMode();
  const navigate = useNavigate();
  const follow = useLatestCallback((view: TouchViewMode) => {
    if (pathname !== pathOfRoot.get() || getDateAndViewFromPath(pathname).view === view) return;
    void navigate(routes.templates.root, { replace: true });
  });
  useEffect(() => follow(stored), [follow, stored]);
}

function readTimestamp(text: string | null): CalendarDate | undefined {
  const date = new Date(Number.parseInt(text ?? '', 10));
  return date.getTime() ? toCalendarDate(date) : undefined;
}

/** In place of the unknown path: a step back to it would only be sent forward again. */
export function RedirectToRoot() {
  const appearance = useAppearance();
  return <Navigate to={routes.root.getLocation(getAppSource(), appearance)} replace />;
}
