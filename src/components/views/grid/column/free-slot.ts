import { addMinutes, differenceInMinutes } from 'date-fns';
import { maxBy, minBy } from 'es-toolkit';
import type Fraction from 'fraction.js';
import { GRID_OPTIONS } from '@/config/constants';
import { type CalendarDate, type Interval, MINUTES_IN_DAY, toClockDate } from '@/foundation/dates';
import { gridGeometryService } from '../geometry/grid-geometry-service';
import { type GridPoint, getColumnBoundingInset, isInsetCornerInside } from '../geometry/grid-inset';
import type { GridCell, GridColumns } from '../packing/grid-cell';

/** `minutes` are read off the clock: 570 is 09:30 also on a day of a clock change. */
function makeSlotAt(day: CalendarDate, minutes: number, length: number | undefined): Interval {
  const from = toClockDate(day, minutes);
  return { from, to: addMinutes(from, length || 0) };
}

/** The slot on the grid's step that holds the given height, whatever events are there. */
export function getFreeClickSlot(top: Fraction, day: CalendarDate, length: number): Interval {
  // The last pixel of the day rounds up to midnight, which belongs to the next.
  const minutes = Math.min(gridGeometryService.getMinutesByTopFraction(top), MINUTES_IN_DAY - 1);
  const step = GRID_OPTIONS.freeClickIntervalLengthMinutes || 1;
  return makeSlotAt(day, Math.trunc(minutes / step) * step, length);
}

/** The time that a tap at this point proposes for a new event. */
export function getFreeSlot(
  columns: GridColumns,
  point: GridPoint,
  day: CalendarDate,
  length: number,
  minMinutes: number,
): Interval {
  const tappedColumn = columns.find((column) => isInsetCornerInside(point, getColumnBoundingInset(column)));
  const proposal = getFreeClickSlot(point.top, day, length);
  return getFreeSlotInColumn(proposal, point, tappedColumn ?? columns.flat(), length, minMinutes);
}

/** Starts the slot below the card above the point and ends it at the card below. */
function getFreeSlotInColumn(
  proposal: Interval,
  point: GridPoint,
  cells: readonly GridCell[],
  length: number,
  minMinutes: number,
): Interval {
  const inLine = cells
    .filter(({ inset }) => point.left.gte(inset.left) && point.left.lte(inset.right))
    .map(({ data: { from, to }, inset }) => ({
      inset,
      from,
      to: addMinutes(from, Math.max(differenceInMinutes(to, from), minMinutes)),
    }));

  const above = maxBy(
    inLine.filter(({ inset, to }) => inset.bottom.lte(point.top) && to > proposal.from),
    ({ from }) => from.getTime(),
  );
  const slot = above ? { from: above.to, to: addMinutes(above.to, length) } : proposal;

  const below = minBy(
    inLine.filter(({ inset, from }) => inset.top.gte(point.top) && from < slot.to),
    ({ from }) => from.getTime(),
  );
  if (!below) return slot;
  // On the seam of two cards nothing is left, and an event without length is of no use to anybody.
  return below.from > slot.from ? { from: slot.from, to: below.from } : proposal;
}
