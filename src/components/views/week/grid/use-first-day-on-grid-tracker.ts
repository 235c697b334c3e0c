import { debounce } from 'es-toolkit';
import { type RefObject, useEffect, useLayoutEffect } from 'react';
import type { CalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import type { WeekSwipeManager } from '../swipe/week-swipe-manager';
import { WEEK_SWIPE_ANIMATION_MS } from '../week-constants';
import type { WeekDay } from '../week-days';
import { setFirstDayOnGrid, setIsCurrentDayInViewport } from '../week-page-state';

const POINTER_REST_MS = 400;

interface TrackerOptions {
  selectedDate: CalendarDate;
  days: readonly WeekDay[];
  scrollbarRef: RefObject<HTMLElement | null>;
  swipeManager: RefObject<WeekSwipeManager | null>;
}

/** Keeps the store told of the first day in sight, and of whether today is. It knows them without measuring. */
export function useFirstDayOnGridTracker({
  selectedDate,
  days,
  scrollbarRef,
  swipeManager,
}: TrackerOptions): void {
  const updateToday = useLatestCallback(() => {
    const { first = 0, last = -1 } = swipeManager.current?.getVisibleColumns() ?? {};
    void setIsCurrentDayInViewport(days.slice(first, last + 1).some(({ isCurrent }) => isCurrent));
  });
  const update = useLatestCallback((index: number | undefined) => {
    const day = days[index ?? -1]?.day;
    if (day) void setFirstDayOnGrid(day);
    updateToday();
  });

  useLayoutEffect(() => {
    void setFirstDayOnGrid(selectedDate);
    updateToday();
  }, [selectedDate, updateToday]);

  useEffect(() => {
    const scroller = scrollbarRef.current;
    if (!scroller) return;
    let seenTranslateX = 0;

    const handleMove = debounce(() => {
      const manager = swipeManager.current;
      if (!manager || manager.getTranslateX() === seenTranslateX) return;
      seenTranslateX = manager.getTranslateX();
      update(manager.getVisibleColumns().first);
    }, POINTER_REST_MS);
    const handleRelease = debounce(
      () => update(swipeManager.current?.getColumnIndex()),
      WEEK_SWIPE_ANIMATION_MS,
    );

    // The keyboard moves the strip with the focus.
    const releases = ['pointerup', 'pointercancel', 'keyup'];
    scroller.addEventListener('pointermove', handleMove, { passive: true });
    for (const type of releases) scroller.addEventListener(type, handleRelease);
    return () => {
      scroller.removeEventListener('pointermove', handleMove);
      for (const type of releases) scroller.removeEventListener(type, handleRelease);
      handleMove.cancel();
      handleRelease.cancel();
    };
  }, [scrollbarRef, swipeManager, update]);
}
