import { useEffect, useMemo } from 'react';
import { useLocation } from 'react-router';
import type { TouchViewMode } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import type { Interval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { getDateAndViewFromPath } from '@/navigation';
import { setTouchViewModeToStorage, useTouchViewMode } from './touch-view-mode';
import { getVisibleInterval } from './view-intervals';

export interface ViewState {
  viewDate: Date;
  viewMode: TouchViewMode;
  /** What the view shows. */
  interval: Interval;
}

/** Pages that are no view get the current time and the view that was open last. */
export function useViewStateFromPath(): ViewState {
  // The router's path, not the address: while the next page loads, this one is still on the screen.
  const { pathname } = useLocation();
  const storedMode = useTouchViewMode();
  const { viewDate, view } = useMemo(() => {
    const { date, view } = getDateAndViewFromPath(pathname);
    return { viewDate: date ?? toUserTimezone(), view };
  }, [pathname]);
  const viewMode = view ?? storedMode;

  return useMemo(
    () => ({ viewDate, viewMode, interval: getVisibleInterval(viewMode, viewDate) }),
    [viewDate, viewMode],
  );
}

/** For the views themselves: the next start opens the one that was shown last. */
export function useViewStateFromPathWithSync(): ViewState {
  const state = useViewStateFromPath();
  useEffect(() => {
    setTouchViewModeToStorage(state.viewMode).catch(noop);
  }, [state.viewMode]);
  return state;
}
