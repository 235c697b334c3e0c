import { isSameDay } from 'date-fns';
import { type RefObject, useLayoutEffect } from 'react';
import { GRID_GEOMETRY } from '@/components/views/grid';
import { toUserTimezone } from '@/config/user-time';
import { hoursToMinutes, MINUTES_IN_DAY } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { x5 } from '@/kit';
import { dayPageState, setVerticalScrollPosition } from './day-page-state';

const MINUTES_SHOWN_ABOVE = 30;

interface DayScrollOptions {
  containerRef: RefObject<HTMLElement | null>;
  gridRef: RefObject<HTMLElement | null>;
  /** The start of the shown day. */
  from: Date;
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

  useLayoutEffect(() => {
    const container = containerRef.current;
    if (!container) return;
    container.scrollTop = dayPageState.get().verticalScrollPosition ?? getFirstPosition(container);
    return () => void setVerticalScrollPosition(container.scrollTop);
  }, [containerRef, getFirstPosition]);
}

function getFirstMinute(day: Date, workStart: string): number {
  const now = toUserTimezone();
  const [hours = Number.NaN, minutes = Number.NaN] = isSameDay(day, now)
    ? [now.getHours(), now.getMinutes()]
    : workStart.split(':').map(Number);
  return hoursToMinutes(hours, minutes);
}
