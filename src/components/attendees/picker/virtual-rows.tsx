import { useVirtualizer } from '@tanstack/react-virtual';
import {
  type ReactNode,
  type RefObject,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';

/** With the usual letters. */
const ROW_HEIGHT_PX = 36;

/** Drawn beyond those in sight at once, so that a finger does not uncover a gap. */
const LEAD_ROWS = 3;
const ROWS_PER_STEP = 2;
const STEP_MS = 30;

interface VirtualRowsProps {
  count: number;
  overscan: number;
  /** The first rows may come a frame after the list. */
  mayFollow: boolean;
  listRef: RefObject<HTMLElement | null>;
  /** A row is "passing" until the list has rested near it. */
  renderRow: (index: number, isPassing: boolean) => ReactNode;
}

/** How far from the rows in sight the list is filled. It grows while the list rests: all at once would hold the page. */
function useReach(limit: number, isScrolling: boolean): number {
  const [reach, setReach] = useState(-1);
  if (isScrolling && reach >= 0) setReach(-1);
  useEffect(() => {
    if (isScrolling || reach >= limit) return undefined;
    const timer = window.setTimeout(() => setReach(reach + ROWS_PER_STEP), STEP_MS);
    return () => window.clearTimeout(timer);
  }, [isScrolling, reach, limit]);
  return reach;
}

export function VirtualRows({ count, overscan, mayFollow, listRef, renderRow }: VirtualRowsProps) {
  const rowHeight = useRef(ROW_HEIGHT_PX);
  const virtualizer = useVirtualizer({
    count,
    overscan,
    useFlushSync: false,
    getScrollElement: () => listRef.current,
    estimateSize: () => rowHeight.current,
    // The list may have been scrolled before this code came.
    initialOffset: () => listRef.current?.scrollTop ?? 0,
  });
  useLayoutEffect(() => {
    const height = (listRef.current?.scrollHeight ?? 0) / count;
    if (!height || height === rowHeight.current) return;
    rowHeight.current = height;
    virtualizer.measure();
  }, [listRef, count, virtualizer]);
  const reach = useReach(overscan, virtualizer.isScrolling);
  const kept = virtualizer.getVirtualItems().map(({ index }) => index);
  const { startIndex = 0, endIndex = 0 } = virtualizer.range ?? {};
  const getDistance = (index: number) => Math.max(startIndex - index, index - endIndex, 0);

  // A row that the list has rested near stays for as long as it is kept; the others go as soon as they have passed.
  const rested = useRef(new Set<number>());
  const hasRested = (index: number) => rested.current.has(index) || getDistance(index) <= reach;
  useEffect(() => {
    rested.current = new Set(kept.filter(hasRested));
  });

  if (!useDeferredValue(true, !mayFollow)) return null;
  return kept
    .filter((index) => hasRested(index) || getDistance(index) <= LEAD_ROWS)
    .map((index) => renderRow(index, !hasRested(index)));
}
