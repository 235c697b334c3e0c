import { useVirtualizer } from '@tanstack/react-virtual';
import type { ReactNode, RefObject } from 'react';
import { ROW_HEIGHT_PX } from './attendee-row';

interface VirtualRowsProps {
  count: number;
  overscan: number;
  listRef: RefObject<HTMLElement | null>;
  renderRow: (index: number) => ReactNode;
}

export function VirtualRows({ count, overscan, listRef, renderRow }: VirtualRowsProps) {
  const virtualizer = useVirtualizer({
    count,
    overscan,
    getScrollElement: () => listRef.current,
    estimateSize: () => ROW_HEIGHT_PX,
    // The list may have been scrolled before this code came.
    initialOffset: () => listRef.current?.scrollTop ?? 0,
  });
  return virtualizer.getVirtualItems().map(({ index }) => renderRow(index));
}
