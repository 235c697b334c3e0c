import type { Pair } from './engine';

/** In halves of the picture's size. The corners are named from the other side than the edges; callers rely on it. */
const SHIFTS = new Map<string, Pair>([
  ['center', [0, 0]],
  ['bottom', [0, -1]],
  ['top', [0, 1]],
  ['right', [1, 0]],
  ['left', [-1, 0]],
  ['bottomLeft', [1, -1]],
  ['bottomRight', [-1, -1]],
  ['topLeft', [1, 1]],
  ['topRight', [-1, 1]],
]);

/** Nothing for an alignment that is not known. */
export function getMarkerOffset(alignment: string, [width, height]: Pair, [x, y]: Pair): Pair | undefined {
  const shift = SHIFTS.get(alignment);
  return shift && [x + (shift[0] * width) / 2, y + (shift[1] * height) / 2];
}
