/*
 * Places a card in the grid and adds mouse dragging and two resize handles to it. The drag hook
 * returns a rectangle for a floating copy of the card; the resize hook returns the inset to draw
 * and the edge being held. The surrounding resize context supplies the interval shown meanwhile.
 * The same child element serves as the card in the grid and, cloned with other props, as the
 * preview.
 */
import { cloneElement, type ReactElement, useContext, useState } from 'react';
import { isFullEventObject, isTaskCalendarEvent } from '@/components/event-services';
import { GRID_OPTIONS, IS_EMBEDDED, SPEC_PROJECT } from '@/config/constants';
import type { CalendarDate } from '@/foundation/dates';
import { classNames, KitPortal } from '@/kit';
import { getWholeMinutes } from '../cards/card-times';
import type { GridEventProps } from '../cards/grid-event-props';
import { GridCellInset } from '../column/grid-cell-inset';
import type { SlotRect } from '../column/slot-rect';
import { DRAG_PREVIEW_EXPAND_RATIO } from '../grid-constants';
import type { GridEventData } from '../grid-event-data';
import type { GridCell } from '../packing/grid-cell';
import { zIndexVariables } from '../z-index-variables';
import { GridResizeContext } from './drag-contexts';
import styles from './editable-grid-cell-inset.module.css';
import { ResizeHandle } from './resize-handle';
import { useDraggableCell } from './use-draggable-cell';
import { ResizeDirection, useResizableCell } from './use-resizable-cell';

interface EditableGridCellInsetProps {
  cell: GridCell<GridEventData>;
  day: CalendarDate;
  zIndex: number;
  previewZIndex: number;
  /**
   * Counts as true when left out. It is only a precondition: the event's own rights are checked as
   * well.
   */
  isDndAndResizeEnabled?: boolean;
  cellColor?: string;
  className?: string;
  testId?: string;
  /**
   * Has to be a single element that accepts the card's props, because it is cloned with extra ones
   * during a drag or a resize.
   */
  children: ReactElement<GridEventProps>;
}

/**
 * An event the user may not edit can still be dragged if another time may be suggested for it,
 * unless it is a task.
 */
function canBeMoved(event: GridEventData): boolean {
  if (SPEC_PROJECT && event.customProps?.specProject && isFullEventObject(event)) return false;
  return Boolean(
    event.isEditable || (event.isAllowedToSuggestAlternativeTime && !isTaskCalendarEvent(event)),
  );
}

/** A cell whose card a mouse can drag, and stretch by its edges. */
export function EditableGridCellInset(props: EditableGridCellInsetProps) {
  const { cell, day, zIndex, isDndAndResizeEnabled = true, cellColor, children } = props;
  const event = cell.data;
  // State instead of a ref: storing the element causes another render, in which the drag hook
  // receives the mounted node. The first render passes null.
  const [element, setElement] = useState<HTMLDivElement | null>(null);
  const { previewDraggableRect } = useDraggableCell(
    element,
    { cell, previewExpandRatio: DRAG_PREVIEW_EXPAND_RATIO },
    isDndAndResizeEnabled && canBeMoved(event),
  );
  const resize = useResizableCell({ cell, cellRef: { current: element }, day });
  const host = useContext(GridResizeContext);
  // Only the cell being resized asks for the interval. Without a provider, the context's default
  // answers undefined.
  const resizingInterval = resize.isCellResizing ? host.getResizingInterval() : undefined;

  const minutes = getWholeMinutes(event);
  // Stretching asks for more than dragging: the event itself must be editable, so one that only
  // allows suggesting another time can be moved but not resized. It must also last at least the
  // minimum number of minutes.
  const isResizable =
    isDndAndResizeEnabled && event.isEditable && minutes >= GRID_OPTIONS.resizableCellMinHeightMinutes;
  // Shared by both handles. They lie one layer above the cell's own zIndex, so that the card does
  // not cover them.
  const handleProps = {
    resizingInterval,
    color: cellColor,
    zIndex: zIndex + 1,
    onStart: resize.handleResizeStart,
    onEnd: resize.handleResizeEnd,
  };

  // During a resize the cell follows the hook's inset and rises to the resize layer, above its
  // usual one.
  return (
    <GridCellInset
      ref={setElement}
      inset={resize.inset}
      zIndex={resize.isCellResizing ? zIndexVariables.RESIZABLE_AREA_Z_INDEX : zIndex}
      className={classNames(styles.cell, props.className)}
      testId={props.testId}
      isDndAndResizeEnabled={minutes >= GRID_OPTIONS.cellMinHeightMinutes}
    >
      {isResizable && (
        <ResizeHandle
          {...handleProps}
          isTop
          hasNeighbour={cell.adjacent.hasTop}
          isHeld={resize.resizingDirection === ResizeDirection.TOP}
          onMove={resize.handleResizeTopMove}
        />
      )}
      {resize.isCellResizing ? cloneElement(children, { isResizing: true, resizingInterval }) : children}
      {isResizable && (
        <ResizeHandle
          {...handleProps}
          isTop={false}
          hasNeighbour={cell.adjacent.hasBottom}
          isHeld={resize.resizingDirection === ResizeDirection.BOTTOM}
          onMove={resize.handleResizeBottomMove}
        />
      )}
      {previewDraggableRect && (
        <DraggablePreview rect={previewDraggableRect} zIndex={props.previewZIndex}>
          {cloneElement(children, { isDragging: true, disableShadow: IS_EMBEDDED })}
        </DraggablePreview>
      )}
    </GridCellInset>
  );
}

/** Outside the grid: inside a week that is shifted sideways, "fixed" would move along with it. */
function DraggablePreview({
  rect,
  zIndex,
  children,
}: {
  /**
   * The numbers go into the inline style, where React reads them as pixels.
   */
  rect: SlotRect;
  zIndex: number;
  children: ReactElement;
}) {
  const { left, top, width, height } = rect;
  return (
    <KitPortal usePortal>
      <div className={styles.preview} style={{ left, top, width, height, zIndex }} data-role="drag-preview">
        {children}
      </div>
    </KitPortal>
  );
}
