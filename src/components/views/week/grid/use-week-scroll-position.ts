import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useGridZone } from '@/components/views/grid';
import { useLatestCallback } from '@/foundation/state/react';
import { readCssVariableInt } from '@/ui/elements';
import { setProgrammaticScroll } from '@/ui/screen';
import { setVerticalScrollPosition, weekPageState } from '../week-page-state';
import { getStickyHeaderOffset, scrollToCurrentTimeOrEvent } from './scroll-to-current-time-or-event';

type ElementRef = RefObject<HTMLElement | null>;

interface WeekScrollOptions {
  containerRef: ElementRef;
  currentTimeRef: ElementRef;
  selectedDayColumnRef: ElementRef;
  stickyContainerRef: ElementRef;
  isCurrentDay: boolean;
  eventsReady: boolean;
  fullDayEventsLength: number;
}

/** Opens the grid where the user left it; the first time, or in a new zone, at the present or at the day's first event. */
export function useWeekScrollPosition(options: WeekScrollOptions): void {
  const { containerRef, currentTimeRef, selectedDayColumnRef, eventsReady } = options;
  const isPlaced = useRef(false);
  const timezone = useGridZone();

  useLayoutEffect(() => {
    const container = containerRef.current;
    if (!container) return;
    const { verticalScrollPosition: stored, timezone: zoneBefore } = weekPageState.get();
    isPlaced.current = stored !== undefined && zoneBefore === timezone;
    if (stored !== undefined && isPlaced.current) container.scrollTop = stored;
    return () => void setVerticalScrollPosition({ verticalScrollPosition: container.scrollTop, timezone });
  }, [containerRef, timezone]);

  const place = useLatestCallback(() => {
    const heightOffset = getStickyHeaderOffset(options.stickyContainerRef, options.fullDayEventsLength > 0);
    setProgrammaticScroll(true);
    scrollToCurrentTimeOrEvent({
      isCurrent: options.isCurrentDay,
      elementsRef: { selectedDayColumnRef, currentTimeRef, scrollbarRef: containerRef },
      offsetTop: readCssVariableInt('--touch-header-height') + heightOffset,
      heightOffset,
    });
  });

  // Also before the events have come: the wait is spent at the present hour, not at midnight.
  // biome-ignore lint/correctness/useExhaustiveDependencies: in a new zone the present is at another hour.
  useLayoutEffect(() => {
    if (isPlaced.current) return;
    isPlaced.current = eventsReady;
    place();
  }, [eventsReady, place, timezone]);
}
