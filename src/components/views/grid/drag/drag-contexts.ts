import { createContext } from 'react';
import type { CalendarDate, Interval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import type { SlotRect } from '../column/slot-rect';
import type { GridInset } from '../geometry/grid-inset';
import type { GridCell } from '../packing/grid-cell';
import { ObservableValue } from './observable-value';

/*
 * The grid only follows the mouse. Moving or stretching the event itself is left to a view that watches the drag
 * state and provides the resize context; while none does, a released card stays where it was.
 */

class GridDragState {
  readonly draggableRect$ = new ObservableValue<SlotRect | null>(null);
  readonly isDragging$ = new ObservableValue(false);
  initialDraggableCell: GridCell | null = null;

  dragEndReset(): void {
    this.draggableRect$.value = null;
    this.initialDraggableCell = null;
    this.isDragging$.value = false;
  }
}

export const GridDragStateContext = createContext(new GridDragState());

export interface GridResizeHost {
  onResizeStart: (cell: GridCell) => void;
  /** Both turn the pixels that an edge has moved into a share of the day. */
  onResizeBottomMove: (cell: GridCell, pixels: number) => number;
  onResizeTopMove: (cell: GridCell, pixels: number) => number;
  onResizeEnd: (
    cell: GridCell,
    inset: GridInset,
    day: CalendarDate,
    isChanged: boolean,
    rect: SlotRect,
  ) => void;
  isCellResizing: (uri: string) => boolean;
  isResizeCancelled: boolean;
  getResizingInterval: () => Interval | undefined;
  scrollerElement: HTMLElement | null;
}

export const GridResizeContext = createContext<GridResizeHost>({
  onResizeStart: noop,
  onResizeBottomMove: () => 0,
  onResizeTopMove: () => 0,
  onResizeEnd: noop,
  isCellResizing: () => false,
  isResizeCancelled: false,
  getResizingInterval: () => undefined,
  scrollerElement: null,
});
