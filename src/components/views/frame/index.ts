export { DAY_CHOSEN_AGAIN_EVENT } from './day-chosen-again-event';
export { CurrentTimeToast } from './floating-lines/current-time-toast';
export { LoadNotice } from './floating-lines/load-notice';
export { useSwipeBelowToast } from './floating-lines/swipe-below-toast';
export { SCROLLER_RENDERED_EVENT } from './floating-lines/watch-scroll-direction';
export { toggleAddButtonVisibility } from './header/toggle-add-button-visibility';
export { getNewEventInterval, useCreateEventButton } from './header/use-create-event-button';
export {
  type CountedEvent,
  useEventsCountAnalytics,
  useRepeatedEventsCount,
} from './use-events-count-analytics';
export { getLoadingTimeoutText, useLoadingTimeoutToast } from './use-loading-timeout-toast';
export { useViewSwipe } from './use-view-swipe';
