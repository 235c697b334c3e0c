import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, type RefObject, useDeferredValue } from 'react';
import { ROW_HEIGHT_PX } from './attendee-row';

interface VirtualRowsProps {
  count: number;
  overscan: number;
  listRef: RefObject<HTMLElement | null>;
  renderRow: (index: number) => ReactNode;
}

export function VirtualRows({ count, overscan, listRef, renderRow }: VirtualRowsProps) {
  // The rows in sight come first; those around them are drawn without holding the page.
  const drawnOverscan = useDeferredValue(overscan, 0);
  const virtualizer = useVirtualizer({
    count,
    overscan: drawnOverscan,
    getScrollElement: () => listRef.current,
    estimateSize: () => ROW_HEIGHT_PX,
    // The list may have been scrolled before this code came.
    initialOffset: () => listRef.current?.scrollTop ?? 0,
  });
  return virtualizer.getVirtualItems().map(({ index }) => renderRow(index));
}
