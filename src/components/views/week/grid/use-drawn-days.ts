import { startTransition, useEffect, useState } from 'react';
import type { WeekDay } from '../week-days';

/** To either side: as far as a drag or a usual flick goes. */
const DRAWN_AHEAD_DAYS = 7;
/** Half a frame: a touch gets its turn between two days, and the next week is soon complete. */
const PAUSE_MS = 8;

interface DrawnDaysOptions {
  days: readonly WeekDay[];
  firstVisible: number;
  visibleCount: number;
  eventsReady: boolean;
  isDragging: () => boolean;
}

/**
 * Tells the days whose cards are drawn. Those in sight come at once; the ones beside them follow one at a time,
 * nearest first, and never while the strip moves. The rest cost nothing.
 */
export function useDrawnDays({
  days,
  firstVisible,
  visibleCount,
  eventsReady,
  isDragging,
}: DrawnDaysOptions): ReadonlySet<number> {
  const getTimes = (margin: number) =>
    days
      .slice(Math.max(firstVisible - margin, 0), firstVisible + visibleCount + margin)
      .map(({ day }) => day.getTime());

  const [drawn, setDrawn] = useState<ReadonlySet<number>>(() => new Set(getTimes(0)));
  const visible = getTimes(0);
  if (visible.some((time) => !drawn.has(time))) setDrawn(new Set([...drawn, ...visible]));

  let next: number | undefined;
  for (let margin = 1; margin <= DRAWN_AHEAD_DAYS && next === undefined; margin++)
    next = getTimes(margin).find((time) => !drawn.has(time));

  useEffect(() => {
    if (next === undefined || !eventsReady) return;
    const timer = setInterval(() => {
      if (isDragging()) return;
      clearInterval(timer);
      startTransition(() => setDrawn((before) => new Set(before).add(next)));
    }, PAUSE_MS);
    return () => clearInterval(timer);
  }, [next, eventsReady, isDragging]);

  return drawn;
}
