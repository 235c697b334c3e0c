/*
 * Decides whether a toast leading back to today is needed, which way its arrow points and what a
 * tap on it does. It sets the caller's view date beside the grid position in the shared week
 * state, so it follows swipes that leave the view date alone.
 */
import type { RefObject } from 'react';
import { TouchViewMode } from '@/config';
import { type CalendarDate, countDays } from '@/foundation/dates';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { INTERVAL_HALF_WIDTH_DAYS, useNavigateToView, useToday } from '@/ui/view-state';
import { SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT } from './week-constants';
import { selectFirstDayOnGrid, selectIsCurrentDayInViewport, setFirstDayOnGrid } from './week-page-state';

export interface WeekTodayToastOptions {
  viewDate: CalendarDate;
  isDataLoaded: boolean;
  /** Today's column. */
  currentDayRef: RefObject<HTMLElement | null>;
}

export function useWeekTodayToast({ viewDate, isDataLoaded, currentDayRef }: WeekTodayToastOptions) {
  const today = useToday();
  const navigateToView = useNavigateToView();
  const firstDayOnGrid = useGlobalStateSelector(selectFirstDayOnGrid);
  const isCurrentDayInViewport = useGlobalStateSelector(selectIsCurrentDayInViewport);

  // The distance counts both ways: a day exactly INTERVAL_HALF_WIDTH_DAYS away is still on the
  // strip, one day more is off it.
  const isTodayOffStrip = Math.abs(countDays(viewDate, today)) > INTERVAL_HALF_WIDTH_DAYS;
  const isTodayOutOfSight = isDataLoaded && firstDayOnGrid !== today && !isCurrentDayInViewport;

  function handleTodayClick(): void {
    void setFirstDayOnGrid(today);
    // With the view date already today there is no other date to navigate to, so today's column
    // gets an event instead.
    if (viewDate === today)
      currentDayRef.current?.dispatchEvent(new Event(SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT));
    else navigateToView(TouchViewMode.WEEK, today);
  }

  return {
    needTodayToast: isTodayOffStrip || isTodayOutOfSight,
    showArrowLeft: firstDayOnGrid > today,
    handleTodayClick,
  };
}
