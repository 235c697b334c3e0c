import { useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { useSwipeable } from 'react-swipeable';
import { useWhileMounted } from '@/client/screen';
import type { CalendarDate } from '@/foundation/dates';
import { relayOrphanedTouch } from '../../frame';
import { ANIMATION_MS, setWeeksCount } from '../strip-variables';
import { getMonthSet, type PageStep, turnPage } from './week-sets';

/** Only under one of these do the weeks move smoothly; without, they jump back to rest unseen. */
const Animation = {
  next: 'data-swipe-next',
  previous: 'data-swipe-prev',
  collapse: 'data-collaps-animation',
  settle: 'data-settle',
} as const;

/** A finger that moves less was meant to tap. */
const SWIPE_DISTANCE_PX = 24;

/** Moves the row of the previous, the shown and the next weeks: with the finger, then on to the page it asked for. */
export function useSlidingWeeks(viewDate: CalendarDate, isWeek: boolean, onPage: (step: PageStep) => void) {
  const track = useRef<HTMLDivElement>(null);
  const isSideways = useRef(false);
  const page = useWhileMounted(onPage);

  useLayoutEffect(() => {
    for (const name of Object.values(Animation)) track.current?.removeAttribute(name);
    setWeeksCount(getMonthSet(viewDate).weeks.length);
  }, [viewDate]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it runs because the strip folds or unfolds.
  useLayoutEffect(() => track.current?.setAttribute(Animation.collapse, 'true'), [isWeek]);

  function slide(step: PageStep): void {
    const name = step > 0 ? Animation.next : Animation.previous;
    if (!track.current?.hasAttribute(name)) {
      // The strip grows or shrinks while the next month comes in.
      setWeeksCount(getMonthSet(turnPage(viewDate, step, isWeek)).weeks.length);
      track.current?.setAttribute(name, 'true');
    }
    // Drawn at once: a late frame may end two slides, and the second counts from where the first has led.
    window.setTimeout(() => requestAnimationFrame(() => flushSync(() => page(step))), ANIMATION_MS);
  }

  function pull(distance: number): void {
    track.current?.toggleAttribute(Animation.settle, distance === 0);
    if (track.current)
      track.current.style.transform = distance === 0 ? '' : `translateX(calc(var(--rest) + ${distance}px))`;
  }

  const handlers = useSwipeable({
    onTouchStartOrOnMouseDown: ({ event }) => relayOrphanedTouch(event),
    onSwipeStart: ({ absX, absY }) => {
      isSideways.current = absX > absY;
    },
    onSwiping: ({ deltaX }) => isSideways.current && pull(deltaX),
    onSwiped: ({ deltaX, absX, absY }) => {
      pull(0);
      if (absX > absY && absX >= SWIPE_DISTANCE_PX) slide(deltaX < 0 ? 1 : -1);
    },
  });

  return { track, handlers };
}
