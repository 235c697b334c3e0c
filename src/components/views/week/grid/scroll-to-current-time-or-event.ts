import type { RefObject } from 'react';

const FULL_DAY_ROOM_PX = 36;
const HEADER_GAP_PX = 10;

type ElementRef = RefObject<HTMLElement | null>;

export function getStickyHeaderOffset(headerRef: ElementRef, hasFullDayEvents: boolean): number {
  if (!headerRef.current) return 0;
  return headerRef.current.offsetHeight + (hasFullDayEvents ? FULL_DAY_ROOM_PX : 0) + HEADER_GAP_PX;
}

interface Landmarks {
  isCurrent: boolean;
  /** From the top of what scrolls. */
  markerOffset: number;
  /** Of the day's first event. */
  eventOffset: number | undefined;
  visibleHeight: number;
}

/** The first event, unless the day is today and the present would then be out of sight or low on the screen. */
export function getScrollTarget({ isCurrent, markerOffset, eventOffset, visibleHeight }: Landmarks): number {
  const half = visibleHeight / 2;
  if (eventOffset === undefined) return markerOffset - half;
  if (!isCurrent) return eventOffset;
  return markerOffset - eventOffset >= half ? markerOffset - half : Math.min(markerOffset, eventOffset);
}

interface ScrollOptions {
  isCurrent: boolean;
  elementsRef: { selectedDayColumnRef: ElementRef; currentTimeRef: ElementRef; scrollbarRef: ElementRef };
  /** What lies over the top of the grid. */
  offsetTop: number;
  heightOffset: number;
}

export function scrollToCurrentTimeOrEvent({
  isCurrent,
  elementsRef,
  offsetTop,
  heightOffset,
}: ScrollOptions): void {
  const scroller = elementsRef.scrollbarRef.current;
  const marker = elementsRef.currentTimeRef.current;
  if (!scroller || !marker) return;

  const { top, height } = scroller.getBoundingClientRect();
  const getOffset = (element: Element) => element.getBoundingClientRect().top - top + scroller.scrollTop;
  const firstEvent = elementsRef.selectedDayColumnRef.current?.querySelector('[data-role="event"]');
  const target = getScrollTarget({
    isCurrent,
    markerOffset: getOffset(marker),
    eventOffset: firstEvent ? getOffset(firstEvent) : undefined,
    visibleHeight: height - heightOffset,
  });
  scroller.scrollTo(0, target - offsetTop);
}
