export { DAY_CHOSEN_AGAIN_EVENT } from './day-chosen-again-event';
export { toggleAddButtonVisibility } from './header/toggle-add-button-visibility';
export { getNewEventInterval, useCreateEventButton } from './header/use-create-event-button';
export { LoadNotice } from './load-notice/load-notice';
export { CurrentTimeToast } from './today-toast/current-time-toast';
export { useSwipeBelowToast } from './today-toast/swipe-below-toast';
export { SCROLLER_RENDERED_EVENT } from './today-toast/watch-scroll-direction';
export {
  type CountedEvent,
  useEventsCountAnalytics,
  useRepeatedEventsCount,
} from './use-events-count-analytics';
export { getLoadingTimeoutText, useLoadingTimeoutToast } from './use-loading-timeout-toast';
export { useViewSwipe } from './use-view-swipe';
