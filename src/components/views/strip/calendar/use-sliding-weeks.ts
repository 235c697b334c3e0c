import { type TouchEvent, useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import type { CalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { followSideways } from '@/kit';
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
/** Pixels per millisecond. A slower finger has to take the weeks along for a part of their width. */
const FLICK_SPEED = 0.1;
const SLOW_SWIPE_SHARE = 0.25;

/** Moves the row of the previous, the shown and the next weeks: with the finger, then on to the page it asked for. */
export function useSlidingWeeks(viewDate: CalendarDate, isWeek: boolean, onPage: (step: PageStep) => void) {
  const track = useRef<HTMLDivElement>(null);
  /** Ends the slide that is on its way. */
  const arrive = useRef<() => void>(undefined);
  const page = useLatestCallback(onPage);

  useLayoutEffect(() => {
    for (const name of Object.values(Animation)) track.current?.removeAttribute(name);
    setWeeksCount(getMonthSet(viewDate).weeks.length);
    // A slide that has not arrived by then led on from another date.
    return () => {
      arrive.current = undefined;
    };
  }, [viewDate]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it runs because the strip folds or unfolds.
  useLayoutEffect(() => track.current?.setAttribute(Animation.collapse, 'true'), [isWeek]);

  const slide = useLatestCallback((step: PageStep) => {
    // The strip grows or shrinks while the next month comes in.
    setWeeksCount(getMonthSet(turnPage(viewDate, step, isWeek)).weeks.length);
    track.current?.setAttribute(step > 0 ? Animation.next : Animation.previous, 'true');

    const end = () => {
      if (arrive.current === end) flushSync(() => page(step));
    };
    arrive.current = end;
    window.setTimeout(() => requestAnimationFrame(end), ANIMATION_MS);
    // The next finger finds the days where it will see them: its tap must not fall on one that is just leaving.
    window.addEventListener('touchstart', end, { once: true, passive: true });
  });

  function pull(distance: number): void {
    track.current?.toggleAttribute(Animation.settle, distance === 0);
    if (track.current)
      track.current.style.transform = distance === 0 ? '' : `translateX(calc(var(--rest) + ${distance}px))`;
  }

  const onTouchStart = (event: TouchEvent) =>
    followSideways(event, {
      onMove: ({ x }) => pull(x),
      onEnd({ x, time }, isLifted) {
        pull(0);
        const distance = Math.abs(x);
        const isFlick = distance >= FLICK_SPEED * (time - event.timeStamp);
        const least = isFlick ? SWIPE_DISTANCE_PX : window.innerWidth * SLOW_SWIPE_SHARE;
        if (isLifted && distance >= least) slide(x < 0 ? 1 : -1);
      },
    });

  return { track, onTouchStart };
}
