/*
 * Resizes a card by its top or bottom edge. The start stores where the edges are on the screen;
 * each move adds to the distance dragged, has the context turn it into a share of the grid, and
 * keeps an adjusted copy of the cell's inset; the end hands the last inset to the context and
 * clears the state. The start has to come first, because a move without stored edges does nothing.
 */
import { clamp } from 'es-toolkit';
import { type RefObject, useContext, useRef, useState } from 'react';
import type { CalendarDate } from '@/foundation/dates';
import type { GridInset } from '../geometry/grid-inset';
import { RESIZE_END_LEFT_OFFSET_PX } from '../grid-constants';
import type { GridEventData } from '../grid-event-data';
import type { GridCell } from '../packing/grid-cell';
import { measurePlainRect } from '../plain-rect';
import { GridResizeContext } from './drag-contexts';

export const ResizeDirection = { TOP: 'TOP', BOTTOM: 'BOTTOM', NONE: 'NONE' } as const;
export type ResizeDirection = (typeof ResizeDirection)[keyof typeof ResizeDirection];

interface ResizableCellOptions {
  cell: GridCell<GridEventData>;
  cellRef: RefObject<HTMLElement | null>;
  day: CalendarDate;
}

export function useResizableCell({ cell, cellRef, day }: ResizableCellOptions) {
  const host = useContext(GridResizeContext);
  const [resizingDirection, setResizingDirection] = useState<ResizeDirection>(ResizeDirection.NONE);
  const [resizableInset, setResizableInset] = useState<GridInset | null>(null);
  /** The card's edges on the screen: where they were when the handle was taken, and where they are now. */
  const edgesRef = useRef<{ start: Record<'top' | 'bottom', number>; moved: number } | null>(null);

  function moveEdge(side: 'top' | 'bottom', deltaY: number) {
    const area = host.scrollerElement?.getBoundingClientRect();
    const edges = edgesRef.current;
    if (!area || !edges) return;
    // The sum is kept unclamped: a pointer that went 50 pixels past the area must come back those
    // 50 before the edge follows it again.
    edges.moved += deltaY;
    // Keeps the edge within the visible area. An edge that started at 500 and was dragged by 200,
    // with the area ending at 600, gives 100.
    const pixels = clamp(edges.start[side] + edges.moved, area.top, area.bottom) - edges.start[side];
    const share = side === 'top' ? host.onResizeTopMove(cell, pixels) : host.onResizeBottomMove(cell, pixels);
    // The share stands for the whole distance since the start, so it is added to the cell's
    // original inset; adding it to the previous result would count earlier moves again.
    const moved = { ...cell.inset, [side]: cell.inset[side].add(share) };
    setResizingDirection(side === 'top' ? ResizeDirection.TOP : ResizeDirection.BOTTOM);
    setResizableInset({ ...moved, height: moved.bottom.sub(moved.top) });
  }

  // Without a move, or once the resize is cancelled, this is the very object cell.inset.
  // handleResizeEnd relies on that identity to tell the host whether anything changed.
  const inset = (!host.isResizeCancelled && resizableInset) || cell.inset;
  return {
    inset,
    resizableInset,
    resizingDirection,
    isCellResizing: host.isCellResizing(cell.data.uri),
    handleResizeStart() {
      if (cellRef.current) edgesRef.current = { start: measurePlainRect(cellRef.current), moved: 0 };
      host.onResizeStart(cell);
    },
    handleResizeTopMove: (deltaY: number) => moveEdge('top', deltaY),
    handleResizeBottomMove: (deltaY: number) => moveEdge('bottom', deltaY),
    handleResizeEnd() {
      setResizingDirection(ResizeDirection.NONE);
      if (cellRef.current) {
        // Measured before resizableInset is cleared, while the element still stands where the
        // resize last drew it.
        const rect = measurePlainRect(cellRef.current);
        host.onResizeEnd(cell, inset, day, inset !== cell.inset, {
          ...rect,
          left: rect.left + RESIZE_END_LEFT_OFFSET_PX,
        });
      }
      edgesRef.current = null;
      setResizableInset(null);
    },
  };
}
