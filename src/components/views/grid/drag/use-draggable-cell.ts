/*
 * Lets a card be dragged with the mouse and shares its moving rectangle. The gesture hook calls
 * start, then moves, then end. Each new rectangle goes both to the context's observable, which the
 * next move reads back as the current position, and to local state, which draws this card again.
 * The end resets the context and the local state together.
 */
import { useContext, useState } from 'react';
import type { SlotRect } from '../column/slot-rect';
import type { GridCell } from '../packing/grid-cell';
import { measurePlainRect } from '../plain-rect';
import { GridDragStateContext } from './drag-contexts';
import { useDragGesture } from './use-drag-gesture';

interface DraggedCell {
  isDragging: boolean;
  draggableRect: SlotRect | null;
  previewDraggableRect: SlotRect | null;
}

function toRect(left: number, top: number, width: number, height: number): SlotRect {
  return { left, top, width, height, right: left + width, bottom: top + height };
}

function expandRect({ left, top, width, height }: SlotRect, ratio: number): SlotRect {
  // Rounded first: 80 × 1.1 is a hair above 88, and half of that growth would round up to 5.
  const [newWidth = 0, newHeight = 0] = [width, height].map((size) => Math.round(size * ratio * 100) / 100);
  // Grows about the centre: 80 wide at a ratio of 1.1 becomes 88, and the left edge moves out by
  // 4. An odd growth of 5 moves it by 3, as the shift is rounded up to a whole pixel.
  return toRect(
    left - Math.ceil((newWidth - width) / 2),
    top - Math.ceil((newHeight - height) / 2),
    newWidth,
    newHeight,
  );
}

export function useDraggableCell(
  target: HTMLElement | null,
  { cell, previewExpandRatio }: { cell: GridCell; previewExpandRatio: number },
  isEnabled: boolean,
): DraggedCell {
  const dragState = useContext(GridDragStateContext);
  const [rect, setRect] = useState<SlotRect | null>(null);

  function publish(next: SlotRect) {
    dragState.draggableRect$.value = next;
    setRect(next);
  }

  useDragGesture(target, {
    onStart() {
      // Set for a card that may not be dragged too; its cell, cursor and rectangle are then left
      // alone.
      dragState.isDragging$.value = true;
      if (!isEnabled || !target) return;
      dragState.initialDraggableCell = cell;
      document.body.style.cursor = 'move';
      publish(measurePlainRect(target));
    },
    onMove(deltaX, deltaY) {
      // Read from the observable and not from rect, which is as old as the last render: two moves
      // before the next render would both start from the same place, and one would be lost.
      const current = dragState.draggableRect$.value;
      if (current)
        publish(toRect(current.left + deltaX, current.top + deltaY, current.width, current.height));
    },
    onEnd() {
      // onStart sets the cell together with the cursor, so the cell tells whether there is a
      // cursor to remove.
      if (dragState.initialDraggableCell) document.body.style.removeProperty('cursor');
      dragState.dragEndReset();
      setRect(null);
    },
  });

  return {
    isDragging: rect !== null,
    draggableRect: rect,
    previewDraggableRect: rect && expandRect(rect, previewExpandRatio),
  };
}
