/*
 * Turns the packed cells of a column into cells that a mouse can drag and stretch. For each one it
 * picks the layer, the colour and whether editing is allowed, while the column's own cellView
 * draws the card inside.
 */
import { useContext } from 'react';
import { getEventBackground } from '@/components/event-colors';
import { CardSurroundingsContext } from '../cards/card-surroundings';
import type { GridDayColumnProps } from '../column/grid-day-column-props';
import { isEventInUpdateIntervals } from '../column/update-intervals';
import { type GridEventData, hasEventEnded } from '../grid-event-data';
import type { GridCell } from '../packing/grid-cell';
import { zIndexVariables } from '../z-index-variables';
import { EditableGridCellInset } from './editable-grid-cell-inset';

interface EditableCellsProps {
  column: GridDayColumnProps;
  cells: readonly GridCell<GridEventData>[];
}

/** The cells of a column for a mouse. A phone never loads this folder. */
export function EditableCells({ column, cells }: EditableCellsProps) {
  const { appearance } = useContext(CardSurroundingsContext);
  const { virtualEventUri, updateIntervals } = column;
  // The virtual event lies above its neighbours, and the drag preview of any cell uses that same
  // upper layer.
  const { CELL_Z_INDEX, NEW_CELL_Z_INDEX } = zIndexVariables;

  // The uri is the React key, so it has to be unique within the column.
  return cells.map((cell) => {
    const event = cell.data;
    // Without a virtual event every cell may be edited. Once there is one, only that cell may, and
    // not while a change that covers it is being saved.
    const isVirtual = event.uri === virtualEventUri;
    return (
      <EditableGridCellInset
        key={event.uri}
        cell={cell}
        day={column.day}
        zIndex={isVirtual ? NEW_CELL_Z_INDEX : CELL_Z_INDEX}
        previewZIndex={NEW_CELL_Z_INDEX}
        isDndAndResizeEnabled={
          !virtualEventUri || (isVirtual && !isEventInUpdateIntervals(event, updateIntervals))
        }
        cellColor={getEventBackground({
          calendarColor: event.calendar.color,
          appearance,
          isActive: isVirtual,
          isEdit: event.uri === column.activeEventUri,
          isPassed: hasEventEnded(event, column.currentTime),
          defaultOpacity: true,
        })}
        testId={column.cellTestId?.(event.uri)}
      >
        {column.cellView(cell)}
      </EditableGridCellInset>
    );
  });
}
