import type { Interval } from '@/foundation/dates';
import { EMPTY_GRID_INSET, type GridInset } from '../geometry/grid-inset';

/** On which sides other cards touch a card. */
export interface GridAdjacency {
  hasRight: boolean;
  hasLeft: boolean;
  hasTop: boolean;
  hasBottom: boolean;
}

const DEFAULT_ADJACENCY: Readonly<GridAdjacency> = {
  hasRight: false,
  hasLeft: false,
  hasTop: false,
  hasBottom: false,
};

export interface GridCell<Data = Interval> {
  data: Data;
  inset: GridInset;
  adjacent: GridAdjacency;
}

/** The columns of all the clusters of a day, one cluster after another. */
export type GridColumns<Data = Interval> = readonly (readonly GridCell<Data>[])[];

export function createGridCell<Data>(data: Data): GridCell<Data> {
  return { data, inset: { ...EMPTY_GRID_INSET }, adjacent: DEFAULT_ADJACENCY };
}
