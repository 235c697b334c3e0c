import { type RefObject, useLayoutEffect, useRef } from 'react';
import { GRID_GEOMETRY } from '@/components/views/grid';
import { toUserTimezone } from '@/config/user-time';
import { type CalendarDate, hoursToMinutes, MINUTES_IN_DAY, toCalendarDate } from '@/foundation/dates';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { x5 } from '@/kit';
import { setProgrammaticScroll } from '@/ui/screen';
import { selectUserTimezone } from '@/ui/state';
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

/** Opens the grid where the user left it; the first time at now, or at the start of work on another day. */
export function useDayScrollPosition({
  containerRef,
  gridRef,
  from,
  userWorkingTime,
}: DayScrollOptions): void {
  const getFirstPosition = useLatestCallback((container: HTMLElement) => {
    const minutes = getFirstMinute(from, userWorkingTime);
    if (!gridRef.current || Number.isNaN(minutes)) return 0;
    const grid = gridRef.current.getBoundingClientRect();
    const gridOffset = grid.top - container.getBoundingClientRect().top + container.scrollTop;
    const share = (minutes - MINUTES_SHOWN_ABOVE) / MINUTES_IN_DAY;
    return gridOffset - GRID_GEOMETRY.GRID_HEADER_HEIGHT + share * (grid.height - x5);
  });

  const timezone = useGlobalStateSelector(selectUserTimezone);
  const placed = useRef<ScrollPlace>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page may be drawn before the user's hours and zone are known.
  useLayoutEffect(() => {
    const container = containerRef.current;
    if (!container || (placed.current && hasScrolledSince(placed.current, container))) return;
    container.scrollTop = dayPageState.get().verticalScrollPosition ?? getFirstPosition(container);
    if (placed.current && placed.current.scrollTop !== container.scrollTop) setProgrammaticScroll(true);
    placed.current = { scrollTop: container.scrollTop, scrollHeight: container.scrollHeight };
  }, [containerRef, getFirstPosition, userWorkingTime, timezone]);

  useLayoutEffect(() => {
    const container = containerRef.current;
    if (container) return () => void setVerticalScrollPosition(container.scrollTop);
  }, [containerRef]);
}

/** Full-day events that come above the grid may move the position too. */
function hasScrolledSince(before: ScrollPlace, now: ScrollPlace): boolean {
  const moved = now.scrollTop - before.scrollTop;
  return moved !== 0 && Math.abs(moved - (now.scrollHeight - before.scrollHeight)) > 1;
}

function getFirstMinute(day: CalendarDate, workStart: string): number {
  const now = toUserTimezone();
  const [hours = Number.NaN, minutes = Number.NaN] =
    day === toCalendarDate(now) ? [now.getHours(), now.getMinutes()] : workStart.split(':').map(Number);
  return hoursToMinutes(hours, minutes);
}
