import { useEffect, useMemo } from 'react';
import { useLocation } from 'react-router';
import type { TouchViewMode } from '@/config';
import { getToday } from '@/config/user-time';
import type { CalendarDate, DayInterval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { getDateAndViewFromPath } from '@/navigation';
import {
  pathOfRoot,
  selectTouchViewMode,
  setTouchViewModeToStorage,
  useTouchViewMode,
} from './touch-view-mode';
import { getVisibleInterval } from './view-intervals';

export interface ViewState {
  viewDate: CalendarDate;
  viewMode: TouchViewMode;
  /** What the view shows. */
  interval: DayInterval;
}

/** Pages that are no view get today and the view that was open last. */
export function useViewStateFromPath(): ViewState {
  // The router's path, not the address: while the next page loads, this one is still on the screen.
  const { pathname } = useLocation();
  const storedMode = useTouchViewMode();
  const { viewDate, view } = useMemo(() => {
    const { date, view } = getDateAndViewFromPath(pathname);
    return { viewDate: date ?? getToday(), view };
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
  const { pathname } = useLocation();
  useEffect(() => {
    if (pathname === pathOfRoot.get()) return;
    pathOfRoot(undefined);
    if (state.viewMode !== selectTouchViewMode()) setTouchViewModeToStorage(state.viewMode).catch(noop);
  }, [state.viewMode, pathname]);
  return state;
}
