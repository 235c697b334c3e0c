import { getTitleTestId, WEEK_VIEW_TEST_IDS } from '@/components/views/grid';

export const WEEK_GRID_TEST_IDS = {
  container: 'grid-touch-week-container',
  swipeable: 'grid-touch-week-swipeable',
  timeLine: WEEK_VIEW_TEST_IDS.timeLine,
  fullDayEventTitle: getTitleTestId,
  fullDayContainer: WEEK_VIEW_TEST_IDS.fullDayContainer,
} as const;

export const WEEK_GRID_CONTAINER_ID = 'containerGridTouchWeek';
export const WEEK_SWIPE_ANIMATION_MS = 300;
/** Dispatched on today's column, it brings the view date back to the left edge. */
export const SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT = 'scroll-to-view-date-in-week';
