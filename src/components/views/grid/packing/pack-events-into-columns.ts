import { compareEventsByTime } from '@/client/models';
import { type CalendarDate, getClockReading, type Interval } from '@/foundation/dates';
import { gridGeometryService } from '../geometry/grid-geometry-service';
import { getStretchedEnd } from '../geometry/wall-clock';
import { getCellAdjacency, indexCellEdges } from './cell-adjacency';
import { createGridCell, type GridCell, type GridColumns } from './grid-cell';

/**
 * Lays a day's events side by side where they overlap. An event shorter than `minMinutes` takes the room
 * that its card is drawn in. The cells do not know yet whom they touch.
 */
export function placeEventsInColumns<E extends Interval>(
  events: readonly E[],
  day: CalendarDate,
  minMinutes: number,
  compare: (a: E, b: E) => number = compareEventsByTime,
): GridCell<E>[][] {
  const clusters = groupIntoClusters([...events].sort(compare), minMinutes);
  for (const cluster of clusters) assignCellInsets(cluster, day, minMinutes);
  return clusters.flat();
}

/** Places the events, and tells each cell on which sides others touch it. */
export function packEventsIntoColumns<E extends Interval>(
  ...args: Parameters<typeof placeEventsInColumns<E>>
): GridCell<E>[][] {
  const columns = placeEventsInColumns(...args);
  const edges = indexCellEdges(columns);
  columns.forEach((column, index) => {
    for (const cell of column) cell.adjacent = getCellAdjacency(columns, index, cell.inset, edges);
  });
  return columns;
}

/** A cluster is the columns of events that are chained by overlaps; it shares out the whole width. */
function groupIntoClusters<E extends Interval>(ordered: readonly E[], minMinutes: number): GridCell<E>[][][] {
  const spans = ordered
    .map((event) => ({ event, start: getClockReading(event.from), end: getStretchedEnd(event, minMinutes) }))
    // Changes the order only in the hour that comes twice when clocks go back: both share one row.
    .sort((a, b) => a.start - b.start);

  const clusters: { cells: GridCell<E>[]; end: number }[][] = [];
  let cluster: (typeof clusters)[number] = [];
  let clusterEnd = Number.NEGATIVE_INFINITY;

  for (const { event, start, end } of spans) {
    if (clusterEnd <= start) {
      cluster = [];
      clusters.push(cluster);
    }
    const freeColumn = cluster.find((column) => column.end <= start);
    if (freeColumn) {
      freeColumn.cells.push(createGridCell(event));
      freeColumn.end = end;
    } else {
      cluster.push({ cells: [createGridCell(event)], end });
    }
    clusterEnd = Math.max(clusterEnd, end);
  }
  return clusters.map((columns) => columns.map((column) => column.cells));
}

function assignCellInsets(cluster: GridColumns, day: CalendarDate, minMinutes: number): void {
  cluster.forEach((column, index) => {
    for (const cell of column) {
      cell.inset = gridGeometryService.makeCellInset(cluster, index, cell.data, day, minMinutes);
    }
  });
}
