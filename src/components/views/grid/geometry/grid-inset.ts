import Fraction from 'fraction.js';

/**
 * A cell's rectangle: shares of the day downwards, shares of the column across. They are exact, so that
 * cells which touch compare as equal. `bottom` is above 1 for a short event just before midnight.
 */
export interface GridInset {
  top: Fraction;
  height: Fraction;
  bottom: Fraction;
  left: Fraction;
  width: Fraction;
  right: Fraction;
}

export type GridPoint = Pick<GridInset, 'left' | 'top'>;

export const ZERO = new Fraction(0);
export const ONE = new Fraction(1);

export const EMPTY_GRID_INSET: Readonly<GridInset> = {
  top: ZERO,
  height: ZERO,
  bottom: ZERO,
  left: ZERO,
  width: ZERO,
  right: ZERO,
};

export function areInsetsEqual(a: GridInset, b: GridInset): boolean {
  return a.top.equals(b.top) && a.left.equals(b.left) && a.width.equals(b.width) && a.height.equals(b.height);
}

/** Bands that only touch do not overlap; identical ones do, however thin. */
function areBandsOverlapping(aStart: Fraction, aEnd: Fraction, bStart: Fraction, bEnd: Fraction): boolean {
  return (aStart.lt(bEnd) && bStart.lt(aEnd)) || (aStart.equals(bStart) && aEnd.equals(bEnd));
}

export function areInsetsOverlappingHorizontally(a: GridInset, b: GridInset): boolean {
  return areBandsOverlapping(a.left, a.right, b.left, b.right);
}

export function areInsetsOverlappingVertically(a: GridInset, b: GridInset): boolean {
  return areBandsOverlapping(a.top, a.bottom, b.top, b.bottom);
}

/** The edges count as inside. */
export function isInsetCornerInside({ left, top }: GridPoint, box: GridInset): boolean {
  return left.gte(box.left) && left.lte(box.right) && top.gte(box.top) && top.lte(box.bottom);
}

/** From a column's first cell to its last, as wide as the narrowest. */
export function getColumnBoundingInset(cells: readonly { inset: GridInset }[]): GridInset {
  const [first = EMPTY_GRID_INSET, ...others] = cells.map((cell) => cell.inset);
  let { top, width, bottom } = first;
  for (const inset of others) {
    if (inset.top.lt(top)) top = inset.top;
    if (inset.width.lt(width)) width = inset.width;
    bottom = inset.bottom;
  }
  return { top, bottom, height: bottom.sub(top), left: first.left, width, right: first.left.add(width) };
}
