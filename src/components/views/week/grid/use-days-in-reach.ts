import { type RefObject, useLayoutEffect } from 'react';
import type { WeekDay } from '../week-days';

/** A swipe leads no further at once. */
const DAYS_BESIDE = 2;
const REST_MS = 1000;
const NEXT_FRAME_MS = 20;

/**
 * A screen reader would go through two weeks of days out of sight before the first that shows. Some to either side stay
 * within reach: there the focus takes the strip along.
 */
export function useDaysInReach(
  strip: RefObject<HTMLElement | null>,
  days: readonly WeekDay[],
  firstVisible: number,
  visibleCount: number,
  isDragging: () => boolean,
): void {
  // After each render, since the columns come one by one. Their components would all be drawn again for it.
  useLayoutEffect(() => {
    const parts = [...(strip.current?.querySelectorAll<HTMLElement>('[data-day]') ?? [])];
    const findDays = (margin: number) => {
      const near = days.slice(Math.max(firstVisible - margin, 0), firstVisible + visibleCount + margin);
      const names = new Set(near.map(({ day }) => String(day)));
      return parts.filter(({ dataset }) => names.has(dataset.day ?? ''));
    };
    // After several quick swipes.
    for (const part of findDays(0)) part.removeAttribute('inert');

    const inReach = new Set(findDays(DAYS_BESIDE));
    // The browser looks at all cards of a day again: one day at a time, and not while somebody swipes on.
    function settle(): void {
      if (isDragging()) {
        timer = window.setTimeout(settle, REST_MS);
        return;
      }
      const next = parts.find((part) => part.hasAttribute('inert') === inReach.has(part));
      if (!next) return;
      next.toggleAttribute('inert');
      timer = window.setTimeout(settle, NEXT_FRAME_MS);
    }
    let timer = window.setTimeout(settle, REST_MS);
    return () => window.clearTimeout(timer);
  });
}
