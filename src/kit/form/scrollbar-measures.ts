/** All in pixels but the ratio, which is the share of the content that shows. */
export interface ScrollbarMeasures {
  visibleHeight: number;
  fullHeight: number;
  ratio: number;
  trackerHeight: number;
}

/** Long lists would leave nothing to take hold of. */
const MIN_TRACKER_HEIGHT = 40;

export function measureScrollbar(visibleHeight: number, fullHeight: number): ScrollbarMeasures {
  const ratio = fullHeight > 0 ? visibleHeight / fullHeight : 1;
  const trackerHeight = Math.max(visibleHeight * ratio, MIN_TRACKER_HEIGHT);
  return { visibleHeight, fullHeight, ratio, trackerHeight };
}

export function getTrackerTop(measures: ScrollbarMeasures, scrollPosition: number): number {
  const { visibleHeight, fullHeight, trackerHeight } = measures;
  if (fullHeight <= visibleHeight) return 0;
  return ((visibleHeight - trackerHeight) * scrollPosition) / (fullHeight - visibleHeight);
}

/** Where a dragged tracker takes the content; it stops at either end. */
export function getScrollPosition(measures: ScrollbarMeasures, trackerTop: number): number {
  const { visibleHeight, fullHeight, trackerHeight } = measures;
  const way = visibleHeight - trackerHeight;
  if (way <= 0) return 0;
  return ((fullHeight - visibleHeight) * Math.min(Math.max(trackerTop, 0), way)) / way;
}
