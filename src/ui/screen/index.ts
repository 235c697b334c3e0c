export { useActiveOption } from './choices/use-active-option';
/** @public */
export { useBoundActions } from './choices/use-bound-actions';
export { useToggle } from './choices/use-toggle';
export {
  addTemporaryEventListener,
  preventDefaultHandler,
  stopPropagationHandler,
  withStopPropagation,
} from './input/event-handlers';
export { ESCAPE_KEYS, TAB_KEYS, useKeyDown } from './input/use-key-down';
export { useOutsideClick } from './input/use-outside-click';
export { usePreventTouchMove } from './input/use-prevent-touch-move';
/** @public */
export { getInnerHeight, getInnerWidth } from './measuring/inner-size';
/** @public */
export { isElementInView } from './measuring/is-element-in-view';
export { useDocumentVisibility } from './measuring/use-document-visibility';
export { useResizeObserver } from './measuring/use-resize-observer';
export { getDateFromUrl } from './moving/get-date-from-url';
export { isFirstHistoryEntryStandAlone } from './moving/is-first-history-entry-stand-alone';
export { locationHistory, useTrackLocation } from './moving/location-history';
export { useCloseEventForm } from './moving/use-close-event-form';
export { useOpenCreateEventForm } from './moving/use-open-create-event-form';
export { isProgrammaticScroll, setProgrammaticScroll } from './scrolling/programmatic-scroll';
export { queueScroll } from './scrolling/queue-scroll';
export { ScrollButton, ScrollButtonStyles } from './scrolling/scroll-button';
export { getScrollElement, getScrollTop, SCROLL_ELEMENT_ID } from './scrolling/scroll-element';
export { useScrollPlace } from './scrolling/use-scroll-place';
export { useAbortContext } from './timing/use-abort-context';
export { useAnimationFrameBatch } from './timing/use-animation-frame-batch';
export { useCurrentTime } from './timing/use-current-time';
export { useDebouncedCallback } from './timing/use-debounced-callback';
export { useDebouncedValue } from './timing/use-debounced-value';
export { useDelayedTrue } from './timing/use-delayed-true';
export { useRunOnceWhenReady } from './timing/use-run-once-when-ready';
export { useSkipFirstEffect } from './timing/use-skip-first-effect';
export { useWhileMounted } from './timing/use-while-mounted';
