import { differenceInCalendarDays, isSameDay } from 'date-fns';
import { useRef } from 'react';
import {
  INTERVAL_HALF_WIDTH_DAYS,
  useNavigateToView,
  useToday,
  useViewStateFromPath,
} from '@/client/view-state';
import { TouchViewMode } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT } from './week-constants';
import { selectFirstDayOnGrid, selectIsCurrentDayInViewport, setFirstDayOnGrid } from './week-page-state';

export function useWeekTodayToast({ isDataLoaded }: { isDataLoaded: boolean }) {
  const currentDayRef = useRef<HTMLDivElement>(null);
  const { viewDate } = useViewStateFromPath();
  const today = useToday();
  const navigateToView = useNavigateToView();
  const firstDayOnGrid = useGlobalStateSelector(selectFirstDayOnGrid);
  const isCurrentDayInViewport = useGlobalStateSelector(selectIsCurrentDayInViewport);

  const isTodayOffStrip = Math.abs(differenceInCalendarDays(viewDate, today)) > INTERVAL_HALF_WIDTH_DAYS;
  const isTodayOutOfSight = isDataLoaded && !isSameDay(firstDayOnGrid, today) && !isCurrentDayInViewport;

  function handleTodayClick(): void {
    const now = toUserTimezone();
    void setFirstDayOnGrid(now);
    if (isSameDay(viewDate, now))
      currentDayRef.current?.dispatchEvent(new Event(SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT));
    else navigateToView(TouchViewMode.WEEK, now);
  }

  return {
    currentDayRef,
    needTodayToast: isTodayOffStrip || isTodayOutOfSight,
    showArrowLeft: firstDayOnGrid > today,
    handleTodayClick,
  };
}
