/*
 * Leaves the scrolling to a native element, lays drawn tracks over it and reports each scroll with
 * the position before and after. A scroll event goes through handleScroll, which stores the new
 * position, calls the caller's handlers and, if an auto-hide delay is set, marks scrolling as
 * active. useScrollActivity turns that mark into a flag that decides whether the tracks are faded.
 * The tracks reach the scrolling element through the ref created here.
 */
import {
  type HTMLAttributes,
  type Ref,
  type UIEvent,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-scrollbar.module.css';
import { ScrollTrack } from './scroll-track';

export const SCROLLBAR_AUTO_HIDE_DELAY = 400;

/** So long without a scroll event, and the scrolling has stopped. */
const SCROLL_STOP_MS = 100;

export interface ScrollValues {
  scrollTop: number;
  scrollLeft: number;
}

export interface CustomScrollbarHandle {
  readonly scrollerElement: HTMLDivElement | null;
}

export interface CustomScrollbarProps extends HTMLAttributes<HTMLDivElement> {
  ref?: Ref<CustomScrollbarHandle>;
  /** The tracks fade so many milliseconds after scrolling; with 0 they stay. */
  autoHideDelay?: number;
  /**
   * Leaves out both tracks, but does not itself stop the content from scrolling.
   */
  noScrollbar?: boolean;
  noScroll?: boolean;
  /**
   * Both axes take noScroll as their default, so an explicit false here exempts that axis from it.
   */
  noScrollX?: boolean;
  noScrollY?: boolean;
  /** The container itself may overflow and scroll. */
  overflowAuto?: boolean;
  scrollBehavior?: 'auto' | 'smooth';
  /**
   * Before the first scroll event `previous` is 0 and 0, whatever the real position.
   */
  onScrollChange?: (values: ScrollValues, previous: ScrollValues) => void;
  /**
   * Runs only with an autoHideDelay above 0, as no timer is started without one.
   */
  onScrollStop?: () => void;
  scrollerProps?: HTMLAttributes<HTMLDivElement>;
  customTrackXProps?: HTMLAttributes<HTMLDivElement>;
  customTrackYProps?: HTMLAttributes<HTMLDivElement>;
}

/** Scrolls natively, with thin tracks of our own that take no room from the content. */
export const CustomScrollbar = function CustomSrollbar({
  ref,
  autoHideDelay = 0,
  noScrollbar,
  noScroll,
  noScrollX = noScroll,
  noScrollY = noScroll,
  overflowAuto,
  scrollBehavior = 'auto',
  onScrollChange,
  onScrollStop,
  scrollerProps,
  customTrackXProps,
  customTrackYProps,
  className,
  children,
  ...rest
}: CustomScrollbarProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const lastValues = useRef<ScrollValues>({ scrollTop: 0, scrollLeft: 0 });
  const { isScrolling, markScrolling } = useScrollActivity(autoHideDelay, onScrollStop);
  // Built once on mounting, which is late enough: React attaches the ref of the inner element
  // before it runs this.
  useImperativeHandle(ref, () => ({ scrollerElement: scroller.current }), []);

  const handleScroll = (event: UIEvent<HTMLDivElement>) => {
    const { scrollTop, scrollLeft } = event.currentTarget;
    const previous = lastValues.current;
    // A new object each time, so that `previous` keeps the older numbers. Changing the old one in
    // place would make both arguments of onScrollChange equal.
    lastValues.current = { scrollTop, scrollLeft };
    // The onScroll set on the element replaces the one spread from scrollerProps, so the caller's
    // handler has to be called by hand.
    scrollerProps?.onScroll?.(event);
    onScrollChange?.(lastValues.current, previous);
    if (autoHideDelay > 0) markScrolling();
  };
  const isFaded = autoHideDelay > 0 && !isScrolling;

  return (
    <div
      {...getTestIdProps('custom-scrollbar')}
      {...rest}
      className={classNames(styles.root, overflowAuto && styles.overflowAuto, className)}
    >
      <div
        {...getTestIdProps('custom-scrollbar-scroller')}
        {...scrollerProps}
        ref={scroller}
        className={classNames(
          styles.scroller,
          noScrollX && styles.noScrollX,
          noScrollY && styles.noScrollY,
          scrollerProps?.className,
        )}
        style={{ scrollBehavior, ...scrollerProps?.style }}
        onScroll={handleScroll}
      >
        {children}
      </div>
      {!noScrollbar && !noScrollX && (
        <ScrollTrack axis="x" scroller={scroller} isFaded={isFaded} {...customTrackXProps} />
      )}
      {!noScrollbar && !noScrollY && (
        <ScrollTrack axis="y" scroller={scroller} isFaded={isFaded} {...customTrackYProps} />
      )}
    </div>
  );
};

/**
 * One ref holds whichever timer is pending, first the wait for the scrolling to end and then the
 * fade delay, so a new scroll cancels either with a single clearTimeout. With a delay of 400 and
 * the last scroll at 0 ms, onStop runs at 100 and the flag drops at 500.
 */
function useScrollActivity(fadeDelayMs: number, onStop?: () => void) {
  const [isScrolling, setIsScrolling] = useState(false);
  const timer = useRef<number>(undefined);
  // Unmounting cancels the pending stage, so neither onStop nor the state change comes from it
  // afterwards.
  useEffect(() => () => window.clearTimeout(timer.current), []);

  const stop = useLatestCallback(() => {
    onStop?.();
    timer.current = window.setTimeout(() => setIsScrolling(false), fadeDelayMs);
  });
  const markScrolling = () => {
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(stop, SCROLL_STOP_MS);
    setIsScrolling(true);
  };
  return { isScrolling, markScrolling };
}
