import { startTransition, useEffect, useState } from 'react';
import type { CalendarDate } from '@/foundation/dates';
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
}: DrawnDaysOptions): ReadonlySet<CalendarDate> {
  const getDays = (margin: number) =>
    days
      .slice(Math.max(firstVisible - margin, 0), firstVisible + visibleCount + margin)
      .map(({ day }) => day);

  const [drawn, setDrawn] = useState<ReadonlySet<CalendarDate>>(() => new Set(getDays(0)));
  const visible = getDays(0);
  if (visible.some((day) => !drawn.has(day))) setDrawn(new Set([...drawn, ...visible]));

  let next: CalendarDate | undefined;
  for (let margin = 1; margin <= DRAWN_AHEAD_DAYS && next === undefined; margin++)
    next = getDays(margin).find((day) => !drawn.has(day));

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
