import { type RefObject, useLayoutEffect } from 'react';
import { toIsoDate } from '@/foundation/dates';
import type { WeekDay } from '../week-days';

/**
 * A screen reader would go through two weeks of days out of sight before the first that shows. One more to either side
 * stays within reach: there the focus takes the strip along.
 */
export function useDaysInReach(
  strip: RefObject<HTMLElement | null>,
  days: readonly WeekDay[],
  firstVisible: number,
  visibleCount: number,
): void {
  // After each render, since the columns come one by one. Their components would all be drawn again for it.
  useLayoutEffect(() => {
    const near = days.slice(Math.max(firstVisible - 1, 0), firstVisible + visibleCount + 1);
    const inReach = new Set(near.map(({ day }) => toIsoDate(day)));
    for (const part of strip.current?.querySelectorAll<HTMLElement>('[data-day]') ?? [])
      part.toggleAttribute('inert', !inReach.has(part.dataset.day ?? ''));
  });
}
