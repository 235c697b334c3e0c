import { useCallback, useLayoutEffect, useRef } from 'react';
import { type CalendarDate, countDays } from '@/foundation/dates';
import { REDUCED_MOTION_QUERY } from '@/kit';

/** The cards lag behind the finger: there is no other day beside them to pull in. */
const PULL_SHARE = 0.5;
const ENTRY_DISTANCE_PX = 64;
const TIMING = { duration: 220, easing: 'cubic-bezier(0.2, 0.9, 0.25, 1)' };

/** Lets the column of cards follow a swipe, and slides the next day in from its side. Nothing is drawn again. */
export function useDaySlide(day: CalendarDate) {
  const columnRef = useRef<HTMLDivElement>(null);
  const shownDayRef = useRef(day);

  const pull = useCallback((deltaX: number) => {
    const column = columnRef.current;
    if (!column) return;
    const { transform } = column.style;
    column.style.transform = deltaX ? `translateX(${deltaX * PULL_SHARE}px)` : '';
    if (!deltaX && transform) settle(column, { transform });
  }, []);

  useLayoutEffect(() => {
    const side = Math.sign(countDays(shownDayRef.current, day));
    shownDayRef.current = day;
    if (side && columnRef.current)
      settle(columnRef.current, { transform: `translateX(${side * ENTRY_DISTANCE_PX}px)`, opacity: 0 });
  }, [day]);

  return { columnRef, pull };
}

/** Asking the element for them would have the styles of all its new cards worked out there and then. */
const animations = new WeakMap<HTMLElement, Animation>();

function settle(column: HTMLElement, from: Keyframe): void {
  if (window.matchMedia(REDUCED_MOTION_QUERY).matches) return;
  animations.get(column)?.cancel();
  animations.set(column, column.animate([from, { transform: 'none', opacity: 1 }], TIMING));
}
