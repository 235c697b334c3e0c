import { type MouseEvent, type RefObject, type TouchEvent, useLayoutEffect, useRef } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { type FingerFollower, followSideways } from '@/kit';
import { INTERVAL_HALF_WIDTH_DAYS } from '@/ui/view-state';
import { WEEK_SWIPE_ANIMATION_MS } from '../week-constants';
import { followMouse } from './follow-mouse';
import { WeekSwipeManager } from './week-swipe-manager';

/** The browser sends it together with the release of the button. */
const OWN_CLICK_MS = 50;

interface WeekSwipeOptions {
  containerRef: RefObject<HTMLElement | null>;
  columnsCount: number;
  columnWidth: number;
  containerWidth: number;
  /** The strip is at this column, or on its way there. */
  onColumnChange: (index: number, manager: WeekSwipeManager) => void;
  /** The strip is somewhere under a finger. */
  onDrag: (manager: WeekSwipeManager) => void;
}

/** Nothing here is React's state: a gesture draws nothing until the finger lets go. */
export function useWeekSwipe(options: WeekSwipeOptions) {
  const { containerRef, columnsCount, columnWidth, containerWidth, onColumnChange, onDrag } = options;
  const swipeManager = useRef<WeekSwipeManager>(null);
  const draggingUntil = useRef(0);
  const clicksFrom = useRef(0);

  const onChangeColumn = useLatestCallback((index: number) => {
    const manager = swipeManager.current;
    if (!manager) return;
    manager.setColumnIndex(index);
    manager.setTransformOffset(0, true);
    manager.setTransformVariable();
    onColumnChange(manager.getColumnIndex(), manager);
  });

  useLayoutEffect(() => {
    const container = containerRef.current;
    if (!container || containerWidth <= 0) return;
    const index = swipeManager.current?.getColumnIndex() ?? INTERVAL_HALF_WIDTH_DAYS;
    swipeManager.current = new WeekSwipeManager({
      columnsCount,
      columnWidth,
      containerWidth,
      container,
      animationDuration: WEEK_SWIPE_ANIMATION_MS,
    });
    onChangeColumn(index);
  }, [containerRef, columnsCount, columnWidth, containerWidth, onChangeColumn]);

  function beginGesture(startTime: number): FingerFollower {
    const manager = swipeManager.current;
    let isSwipe = false;
    manager?.initMoving(0, 0, startTime);

    return {
      onMove({ x, y, time }) {
        if (!manager || !(isSwipe || manager.detectSwipe(x))) return;
        isSwipe = true;
        draggingUntil.current = Number.POSITIVE_INFINITY;
        clicksFrom.current = Number.POSITIVE_INFINITY;
        manager.setSwipeOffset(x, y, time);
        if (manager.checkIfCanMove()) manager.dragColumn();
        onDrag(manager);
      },
      onEnd({ time }, isLifted) {
        if (!manager || !isSwipe) return;
        draggingUntil.current = performance.now() + WEEK_SWIPE_ANIMATION_MS;
        clicksFrom.current = performance.now() + OWN_CLICK_MS;
        // A finger that was taken away flings nothing.
        manager.swipeToNearColumn(isLifted ? time : Number.POSITIVE_INFINITY);
        onColumnChange(manager.getColumnIndex(), manager);
      },
    };
  }

  return {
    swipeManager,
    onChangeColumn,
    /** The click that a drag with the mouse ends in. A tap that follows it is meant, also while the strip snaps. */
    isOwnClick: useLatestCallback(() => performance.now() < clicksFrom.current),
    /** Also while the strip snaps. */
    isDragging: useLatestCallback(() => performance.now() < draggingUntil.current),
    onTouchStart: (event: TouchEvent) => followSideways(event, beginGesture(event.timeStamp)),
    onMouseDown(event: MouseEvent) {
      if (event.button === 0) followMouse(event, beginGesture(event.timeStamp));
    },
  };
}
