/*
 * Puts its own vertical scrollbar beside a box that scrolls natively. The box's scrollTop is the
 * one record of the position: the tracker is placed from it by direct style writes, so following a
 * scroll needs no render beyond a change of auto-hide visibility. The last measurement sits in a
 * ref that measuring, scrolling and dragging share, so it has to be refreshed whenever the heights
 * may have changed. A drag writes scrollTop alone, and the scroll event which follows brings the
 * tracker along.
 */
import { type HTMLAttributes, type MouseEvent, type Ref, type UIEvent, useEffect, useRef } from 'react';
import { useAdaptivityValues } from '../adaptivity/adaptivity-context';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useCombinedRef } from '../element/use-combined-ref';
import { listen, useKitDom, useLayoutEffectWhenDom } from '../platform/dom';
import { stopEventPropagation } from '../tappable/event-handlers';
import { FrameResizeObserver } from '../tappable/frame-resize-observer';
import { useElementEventListener } from '../tappable/use-element-event-listener';
import { useLatestCallback } from '../tappable/use-latest-callback';
import {
  getScrollPosition,
  getTrackerTop,
  measureScrollbar,
  type ScrollbarMeasures,
} from './scrollbar-measures';
import { useScrollbarAutoHide } from './use-scrollbar-auto-hide';
import './custom-scroll-view.css';

export interface CustomScrollViewProps extends Omit<KitElementProps, 'onScroll'> {
  boxRef?: Ref<HTMLElement>;
  /** Attributes of the element that scrolls, such as its role. */
  boxProps?: HTMLAttributes<HTMLElement>;
  /** Measure again when the window changes its size. */
  windowResize?: boolean;
  autoHideScrollbar?: boolean;
  /**
   * Counts only together with autoHideScrollbar; left out, the hook's own default of 500 ms holds.
   */
  autoHideScrollbarDelay?: number;
  onScroll?: (event: UIEvent<HTMLElement>) => void;
}

export function CustomScrollView({
  children,
  boxRef,
  boxProps,
  windowResize = false,
  autoHideScrollbar = false,
  autoHideScrollbarDelay,
  onScroll,
  className,
  ...rest
}: CustomScrollViewProps) {
  const { hasPointer = 'none' } = useAdaptivityValues();
  const box = useRef<HTMLElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  const tracker = useRef<HTMLDivElement>(null);
  // Measuring 0 by 0 gives a ratio of 1, which reads as "nothing to scroll", so the scroll handler
  // ignores events until the real heights are known.
  const measures = useRef<ScrollbarMeasures>(measureScrollbar(0, 0));
  const autoHide = useScrollbarAutoHide(autoHideScrollbar, autoHideScrollbarDelay);

  const moveTracker = useLatestCallback(() => {
    if (!box.current || !tracker.current) return;
    // In a box of 200 px over 1000 px of content the tracker is 40 px long and has 160 px to
    // travel; a scrollTop of 400, half of the possible 800, puts it at 80.
    const top = getTrackerTop(measures.current, box.current.scrollTop);
    tracker.current.style.transform = `translate(0, ${top}px)`;
  });
  const measure = useLatestCallback(() => {
    if (!box.current || !bar.current || !tracker.current) return;
    measures.current = measureScrollbar(box.current.clientHeight, box.current.scrollHeight);
    const isNeeded = measures.current.ratio < 1;
    // An empty string takes the inline value away and leaves the display to the style sheet. While
    // the bar is hidden the tracker keeps its old height and place, which are set again once it is
    // needed.
    bar.current.style.display = isNeeded ? '' : 'none';
    if (!isNeeded) return;
    tracker.current.style.height = `${measures.current.trackerHeight}px`;
    // The same scrollTop means another place once the heights change: at 400 in a box of 200,
    // content that grows from 1000 to 1800 moves the tracker from 80 to 40.
    moveTracker();
  });
  useMeasuring(measure, content, windowResize);

  const onBoxScroll = (event: UIEvent<HTMLElement>) => {
    // With nothing to scroll the event ends here, before the caller's onScroll.
    if (measures.current.ratio >= 1) return;
    if (autoHideScrollbar) autoHide.onScroll();
    moveTracker();
    onScroll?.(event);
  };
  const startDrag = useTrackerDrag(box, measures, {
    // The handlers of autoHide do not look at whether hiding is on. Without this guard the end of
    // a drag would start the timer and hide a scrollbar that is meant to stay.
    onStart: () => autoHideScrollbar && autoHide.onDragStart(),
    onStop: () => autoHideScrollbar && autoHide.onDragStop(),
  });

  return (
    <KitElement
      {...rest}
      className={classNames(
        className,
        'kestoCustomScrollView',
        `kestoCustomScrollView--hasPointer-${hasPointer}`,
      )}
    >
      <div
        {...boxProps}
        className="kestoCustomScrollView__box"
        tabIndex={-1}
        ref={useCombinedRef(box, boxRef)}
        onScroll={onBoxScroll}
      >
        <div className="kestoCustomScrollView__box-content" ref={content}>
          {children}
        </div>
      </div>
      {/* biome-ignore lint/a11y: the box itself scrolls by keyboard; this is a handle for the mouse. */}
      <div className="kestoCustomScrollView__barY" ref={bar} onClick={stopEventPropagation}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: as above. */}
        <div
          className={classNames(
            'kestoCustomScrollView__trackerY',
            autoHide.visibility === 'hidden' && 'kestoCustomScrollView__trackerY--hidden',
          )}
          ref={tracker}
          onMouseDown={startDrag}
          onMouseEnter={autoHideScrollbar ? autoHide.onPointerEnter : undefined}
          onMouseLeave={autoHideScrollbar ? autoHide.onPointerLeave : undefined}
        />
      </div>
    </KitElement>
  );
}

function useMeasuring(
  measure: () => void,
  content: { current: Element | null },
  windowResize: boolean,
): void {
  const { window: view } = useKitDom();
  useLayoutEffectWhenDom(measure);

  useEffect(() => {
    if (view && windowResize) return listen(view, 'resize', measure);
  }, [view, windowResize, measure]);

  // Watches the content and not the box: children that grow change the box's scrollHeight but need
  // not change its own size, so observing the box would miss them.
  useEffect(() => {
    if (!content.current) return;
    const observer = new FrameResizeObserver(measure);
    observer.observe(content.current);
    observer.appendToTheDOM();
    return () => observer.disconnect();
  }, [content, measure]);
}

/**
 * Gives the mousedown handler of the tracker. Moves and the release are heard on the document, so
 * the drag goes on when the pointer slips off the narrow handle.
 */
function useTrackerDrag(
  box: { current: HTMLElement | null },
  measures: { current: ScrollbarMeasures },
  { onStart, onStop }: { onStart: () => void; onStop: () => void },
) {
  const { document } = useKitDom();
  // One object for the whole life of the component, changed in place, so the listeners read the
  // current start however often it renders during a drag.
  const start = useRef({ pointerY: 0, trackerTop: 0 }).current;

  const moves = useElementEventListener('mousemove', (event) => {
    event.preventDefault();
    if (!box.current) return;
    // Counted from the start of the drag, not from the last move, so going past an end leaves no
    // offset behind. With a box of 200 over 1000, a tracker taken at 80 and pulled down by 20 px
    // stands at 100, and scrollTop becomes 800 * 100 / 160 = 500.
    const top = start.trackerTop + event.clientY - start.pointerY;
    box.current.scrollTop = getScrollPosition(measures.current, top);
  });
  const release = useElementEventListener('mouseup', (event) => {
    event.preventDefault();
    onStop();
    moves.remove();
    release.remove();
  });

  return (event: MouseEvent) => {
    // Keeps the browser from starting a text selection, which would spread over the content as the
    // pointer moves.
    event.preventDefault();
    start.pointerY = event.clientY;
    start.trackerTop = getTrackerTop(measures.current, box.current?.scrollTop ?? 0);
    onStart();
    moves.add(document);
    release.add(document);
  };
}
