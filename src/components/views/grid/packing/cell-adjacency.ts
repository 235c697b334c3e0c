/*
 * Finds the sides on which a cell is touched by others. Left and right are looked up in the
 * columns next to it, top and bottom in an index of edges by height, since a card above may stand
 * in another column.
 */
import { findFirstReaching } from '../geometry/find-first-reaching';
import {
  areInsetsEqual,
  areInsetsOverlappingHorizontally,
  areInsetsOverlappingVertically,
  type GridInset,
} from '../geometry/grid-inset';
import type { GridAdjacency, GridCell, GridColumns } from './grid-cell';

/** The cells by the height at which they begin and end, each list from left to right. */
type CellEdges = Record<'top' | 'bottom', Map<number, GridInset[]>>;

export function indexCellEdges(columns: GridColumns): CellEdges {
  const edges: CellEdges = { top: new Map(), bottom: new Map() };
  for (const { inset } of columns.flat()) {
    for (const side of ['top', 'bottom'] as const) {
      // A plain number, because a Map compares fraction objects by identity and would never find
      // an equal height.
      const height = inset[side].valueOf();
      const row = edges[side].get(height);
      if (row) row.push(inset);
      else edges[side].set(height, [inset]);
    }
  }
  return edges;
}

/** Who asks for many cells makes `edges` once: comparing every cell with every other takes too long. */
export function getCellAdjacency(
  columns: GridColumns,
  columnIndex: number,
  inset: GridInset,
  edges = indexCellEdges(columns),
): GridAdjacency {
  return {
    hasRight: hasCellBeside(columns[columnIndex + 1], inset),
    hasLeft: hasCellBeside(columns[columnIndex - 1], inset),
    hasTop: hasCellAlong(edges.bottom.get(inset.top.valueOf()), inset),
    hasBottom: hasCellAlong(edges.top.get(inset.bottom.valueOf()), inset),
  };
}

function hasCellBeside(column: readonly GridCell[] | undefined, inset: GridInset): boolean {
  // A column runs down the day, so the first cell that ends below this one's top decides: if it
  // does not overlap, the later ones begin lower still. At the outer columns there is no neighbour
  // and the answer is false.
  const cell = column && findFirstReaching(column, (other) => other.inset.bottom.gt(inset.top));
  return cell !== undefined && areInsetsOverlappingVertically(cell.inset, inset);
}

/**
 * The check for equal insets keeps a cell without height, whose top and bottom lie in the same
 * row, from counting itself.
 */
function hasCellAlong(row: readonly GridInset[] | undefined, inset: GridInset): boolean {
  const other = row && findFirstReaching(row, ({ right }) => right.gt(inset.left));
  return (
    other !== undefined && areInsetsOverlappingHorizontally(other, inset) && !areInsetsEqual(other, inset)
  );
}
