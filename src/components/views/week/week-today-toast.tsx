import { memo } from 'react';
import { CurrentTimeToast } from '@/components/views/frame';
import { TouchViewMode } from '@/config';
import { useWeekTodayToast, type WeekTodayToastOptions } from './use-week-today-toast';
import { WEEK_GRID_CONTAINER_ID } from './week-constants';

/** It watches the days in sight itself, so that a swipe does not draw the page again. */
export const WeekTodayToast = memo(function WeekTodayToast(props: WeekTodayToastOptions) {
  const toast = useWeekTodayToast(props);
  if (!toast.needTodayToast) return null;
  return (
    <CurrentTimeToast
      viewMode={TouchViewMode.WEEK}
      viewDate={props.viewDate}
      showArrowToLeft={toast.showArrowLeft}
      scrollElementSelector={`#${WEEK_GRID_CONTAINER_ID}`}
      onClick={toast.handleTodayClick}
    />
  );
});
