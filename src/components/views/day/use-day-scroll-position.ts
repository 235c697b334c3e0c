import { type RefObject, useLayoutEffect, useRef } from 'react';
import { GRID_GEOMETRY, useGridZone } from '@/components/views/grid';
import { toUserTimezone } from '@/config/user-time';
import {
  type CalendarDate,
  hoursToMinutes,
  MINUTES_IN_DAY,
  shiftToTimezone,
  toCalendarDate,
} from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { x5 } from '@/kit';
import { setProgrammaticScroll } from '@/ui/screen';
import { dayPageState, setVerticalScrollPosition } from './day-page-state';

const MINUTES_SHOWN_ABOVE = 30;

type ScrollPlace = Pick<HTMLElement, 'scrollTop' | 'scrollHeight'>;

interface DayScrollOptions {
  containerRef: RefObject<HTMLElement | null>;
  gridRef: RefObject<HTMLElement | null>;
  /** The shown day. */
  from: CalendarDate;
  /** When the working day begins, "09:00"; empty while the user is not known. */
  userWorkingTime: string;
}

/** Opens the grid where the user left it; the first time, or in a new zone, at now, or at the start of work on another day. */
export function useDayScrollPosition({
  containerRef,
  gridRef,
  from,
  userWorkingTime,
}: DayScrollOptions): void {
  const getFirstPosition = useLatestCallback((container: HTMLElement, zoneBefore?: string) => {
    const minutes = getFirstMinute(from, userWorkingTime, zoneBefore);
    if (!gridRef.current || Number.isNaN(minutes)) return 0;
    const grid = gridRef.current.getBoundingClientRect();
    const gridOffset = grid.top - container.getBoundingClientRect().top + container.scrollTop;
    const share = (minutes - MINUTES_SHOWN_ABOVE) / MINUTES_IN_DAY;
    return gridOffset - GRID_GEOMETRY.GRID_HEADER_HEIGHT + share * (grid.height - x5);
  });

  const timezone = useGridZone();
  const placed = useRef<ScrollPlace>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page may be drawn before the user's hours and zone are known.
  useLayoutEffect(() => {
    const container = containerRef.current;
    const zoneBefore = leaveZone(timezone);
    if (!container || (!zoneBefore && placed.current && hasScrolledSince(placed.current, container))) return;
    container.scrollTop =
      dayPageState.get().verticalScrollPosition ?? getFirstPosition(container, zoneBefore);
    if (placed.current && placed.current.scrollTop !== container.scrollTop) setProgrammaticScroll(true);
    placed.current = { scrollTop: container.scrollTop, scrollHeight: container.scrollHeight };
  }, [containerRef, getFirstPosition, userWorkingTime, timezone]);

  useLayoutEffect(() => {
    const container = containerRef.current;
    if (container) return () => void setVerticalScrollPosition(container.scrollTop);
  }, [containerRef]);
}

/** Gives the zone by which the grid stood until now, if that was another. Its hours are of no use any more. */
function leaveZone(timezone: string): string | undefined {
  const { timezone: zoneBefore } = dayPageState.get();
  if (zoneBefore === timezone) return undefined;
  dayPageState.set(() => ({ timezone, ...(zoneBefore && { verticalScrollPosition: undefined }) }));
  return zoneBefore;
}

/** Full-day events that come above the grid may move the position too. */
function hasScrolledSince(before: ScrollPlace, now: ScrollPlace): boolean {
  const moved = now.scrollTop - before.scrollTop;
  return moved !== 0 && Math.abs(moved - (now.scrollHeight - before.scrollHeight)) > 1;
}

function getFirstMinute(day: CalendarDate, workStart: string, zoneBefore?: string): number {
  const now = toUserTimezone();
  // Today by the old zone: the calendar is about to move on to today by the new one, and keeps the hour.
  const wasToday = zoneBefore && day === toCalendarDate(shiftToTimezone(new Date(), zoneBefore));
  const [hours = Number.NaN, minutes = Number.NaN] =
    wasToday || day === toCalendarDate(now)
      ? [now.getHours(), now.getMinutes()]
      : workStart.split(':').map(Number);
  return hoursToMinutes(hours, minutes);
}
