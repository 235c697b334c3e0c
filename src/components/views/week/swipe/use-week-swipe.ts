import { type MouseEvent, type RefObject, type TouchEvent, useEffect, useLayoutEffect, useRef } from 'react';
import { INTERVAL_HALF_WIDTH_DAYS } from '@/client/view-state';
import { useLatestCallback } from '@/foundation/state/react';
import { WEEK_SWIPE_ANIMATION_MS } from '../week-constants';
import { followMouse, followTouch, type PointerFollower, type PointerSample } from './follow-pointer';
import { WeekSwipeManager } from './week-swipe-manager';

interface WeekSwipeOptions {
  containerRef: RefObject<HTMLElement | null>;
  columnsCount: number;
  columnWidth: number;
  containerWidth: number;
  /** The strip is at this column, or on its way there. */
  onColumnChange: (index: number) => void;
}

/** Nothing here is React's state: a gesture draws nothing until the finger lets go. */
export function useWeekSwipe(options: WeekSwipeOptions) {
  const { containerRef, columnsCount, columnWidth, containerWidth, onColumnChange } = options;
  const swipeManager = useRef<WeekSwipeManager>(null);
  const draggingUntil = useRef(0);
  const stopFollowing = useRef<() => void>(undefined);
  useEffect(() => () => stopFollowing.current?.(), []);

  const onChangeColumn = useLatestCallback((index: number) => {
    const manager = swipeManager.current;
    if (!manager) return;
    manager.setColumnIndex(index);
    manager.setTransformOffset(0, true);
    manager.setTransformVariable();
    onColumnChange(manager.getColumnIndex());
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

  /** `mayScroll`: a finger may mean the vertical scroll, a mouse may not. */
  function beginGesture({ x, y, time }: PointerSample, mayScroll: boolean): PointerFollower {
    let isSwipe = false;
    stopFollowing.current?.();
    draggingUntil.current = Math.min(draggingUntil.current, performance.now() + WEEK_SWIPE_ANIMATION_MS);
    swipeManager.current?.initMoving(x, y, time);

    return {
      onMove(sample) {
        const manager = swipeManager.current;
        if (!manager || !(isSwipe || manager.detectSwipe(sample.x))) return;
        isSwipe = true;
        draggingUntil.current = Number.POSITIVE_INFINITY;
        manager.setSwipeOffset(sample.x, sample.y, sample.time);
        if (manager.checkIfCanMove(mayScroll)) manager.dragColumn();
      },
      onEnd(endTime) {
        const manager = swipeManager.current;
        if (!manager || !isSwipe) return;
        draggingUntil.current = performance.now() + WEEK_SWIPE_ANIMATION_MS;
        if (mayScroll && !manager.isDirectionX()) return;
        manager.swipeToNearColumn(endTime);
        onColumnChange(manager.getColumnIndex());
      },
    };
  }

  return {
    swipeManager,
    onChangeColumn,
    /** Also while the strip snaps. */
    isDragging: useLatestCallback(() => performance.now() < draggingUntil.current),
    onTouchStart({ changedTouches, touches, timeStamp, target }: TouchEvent) {
      const touch = changedTouches[0];
      if (!touch || touches.length > 1) return;
      const follower = beginGesture({ x: touch.clientX, y: touch.clientY, time: timeStamp }, true);
      stopFollowing.current = followTouch(target, touch.identifier, follower);
    },
    onMouseDown({ clientX, clientY, timeStamp, button }: MouseEvent) {
      if (button !== 0) return;
      stopFollowing.current = followMouse(beginGesture({ x: clientX, y: clientY, time: timeStamp }, false));
    },
  };
}
