import Fraction from 'fraction.js';
import type { CalendarDate, Interval } from '@/foundation/dates';
import { gridGeometryService } from '../geometry/grid-geometry-service';
import type { GridPoint } from '../geometry/grid-inset';
import type { PlainRect } from '../plain-rect';

export type SlotRect = Omit<PlainRect, 'x' | 'y'>;

/** Where in the cells container the pointer is, as shares of its size. */
export function getGridPoint(pointer: { clientX: number; clientY: number }, container: Element): GridPoint {
  const { left, top, width, height } = container.getBoundingClientRect();
  // Not the scroll size: a card that hangs over midnight would stretch it and shift every tap.
  const share = (offset: number, size: number) => new Fraction(Math.round(offset), Math.round(size) || 1);
  return { left: share(pointer.clientX - left, width), top: share(pointer.clientY - top, height) };
}

/** Where on the page a card of this slot would stand. */
export function getSlotRect(
  slot: Interval,
  day: CalendarDate,
  minMinutes: number,
  container: Element,
): SlotRect {
  const inset = gridGeometryService.makeFullWidthCellInset(slot, day, minMinutes);
  const box = container.getBoundingClientRect();
  const top = box.top - document.body.getBoundingClientRect().top + inset.top.valueOf() * box.height;
  const height = inset.height.valueOf() * box.height;
  return { left: box.left, right: box.right, width: box.width, top, height, bottom: top + height };
}
