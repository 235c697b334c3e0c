import { debounce } from 'es-toolkit';
import { useEffect, useLayoutEffect, useMemo } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { dayInSight } from '@/ui/view-state';
import type { WeekSwipeManager } from '../swipe/week-swipe-manager';
import type { WeekDay } from '../week-days';
import { setFirstDayOnGrid, setIsCurrentDayInViewport } from '../week-page-state';

const FINGER_REST_MS = 400;

/**
 * Keeps the store told of the first day in sight, and of whether today is: at once when the strip has a place, and when a
 * finger that moves it rests. The strip itself says where it is, so nothing is measured.
 */
export function useFirstDayOnGridTracker(days: readonly WeekDay[]) {
  const update = useLatestCallback((manager: WeekSwipeManager, column?: number) => {
    const { first, last } = manager.getVisibleColumns();
    const day = days[column ?? first]?.day;
    if (day) void setFirstDayOnGrid(day);
    const inSight = days.slice(first, last + 1);
    const today = inSight.find(({ isCurrent }) => isCurrent);
    void setIsCurrentDayInViewport(today !== undefined);
    const chosen = inSight.find(({ isSelected }) => isSelected) ?? today ?? inSight[0];
    dayInSight(chosen?.day);
  });
  const trackDrag = useMemo(
    () => debounce((manager: WeekSwipeManager) => update(manager), FINGER_REST_MS),
    [update],
  );
  useEffect(() => () => trackDrag.cancel(), [trackDrag]);
  useLayoutEffect(() => () => dayInSight(undefined), []);

  return {
    trackDrag,
    trackColumn: useLatestCallback((column: number, manager: WeekSwipeManager) => {
      trackDrag.cancel();
      update(manager, column);
    }),
  };
}
