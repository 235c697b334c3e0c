import { isSameDay } from 'date-fns';
import { useEffect } from 'react';
import { Navigate, useLocation, useNavigate, useSearchParams } from 'react-router';
import { selectUserTimezone } from '@/client/state';
import { useAppearance } from '@/client/theme';
import { useTouchViewMode, useViewLocation } from '@/client/view-state';
import { getAppSource, TouchViewMode } from '@/config';
import { HASH_ROUTER_ENABLED } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { useChangeGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { convertHashToRouterPath, getDateAndViewFromPath, routes } from '@/navigation';
import { findPageRoute } from './page-routes';

/** Where the root has led because no moment was named. */
let pathOfNow: string | undefined;

/** The root has no page of its own: it opens the view that the user left, at the moment that the address names. */
export function RootRedirect() {
  const view = useTouchViewMode();
  const [params] = useSearchParams();
  const getViewLocation = useViewLocation();
  const navigate = useNavigate();

  const open = useLatestCallback((wanted: TouchViewMode, timestamp: string | null) => {
    const named = readTimestamp(timestamp);
    const date = named ?? toUserTimezone();
    // A view that is switched off has no route, and would send the user back here without end.
    const location = [wanted, TouchViewMode.AGENDA]
      .map((mode) => getViewLocation(mode, date))
      .find((address) => findPageRoute(address.replace(/\?.*/, '')));
    if (!location) return;
    pathOfNow = named ? undefined : location.replace(/\?.*/, '');
    void navigate(location, { replace: true });
  });
  useEffect(() => open(view, params.get('timestamp')), [open, view, params]);
  return null;
}

/** The user's zone may become known only now, and there it may be another day than on the device. */
export function useTodayFollowsTimezone(): void {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  useChangeGlobalStateSelector(selectUserTimezone, () => {
    if (pathname !== pathOfNow) return;
    const { date } = getDateAndViewFromPath(pathname);
    if (date && !isSameDay(date, toUserTimezone())) void navigate(routes.templates.root, { replace: true });
  });
}

function readTimestamp(text: string | null): Date | undefined {
  const date = new Date(Number.parseInt(text ?? '', 10));
  return date.getTime() ? date : undefined;
}

/** In place of the unknown path: a step back to it would only be sent forward again. */
export function RedirectToRoot() {
  const appearance = useAppearance();
  // The router hears of a fragment of the native app before the listener that follows it does.
  if (HASH_ROUTER_ENABLED && convertHashToRouterPath()) return null;
  return <Navigate to={routes.root.getLocation(getAppSource(), appearance)} replace />;
}
