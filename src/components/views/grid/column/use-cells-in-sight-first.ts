import { type RefObject, useDeferredValue } from 'react';
import type { CalendarDate } from '@/foundation/dates';
import type { GridCell } from '../packing/grid-cell';

/** Up to so many, drawing in two goes costs more than it saves. */
const FEW_CELLS = 40;

/**
 * When a column turns to a crowded day, the cards above and below the screen do not hold up the first frame:
 * they follow right after it.
 */
export function useCellsInSightFirst<Data>(
  cells: GridCell<Data>[],
  day: CalendarDate,
  containerRef: RefObject<HTMLElement | null>,
): GridCell<Data>[] {
  const isTurning = useDeferredValue(day) !== day;
  if (!isTurning || cells.length <= FEW_CELLS) return cells;

  // Nothing has been written to the page yet, so this costs no layout; the next day takes the same place.
  const box = containerRef.current?.getBoundingClientRect();
  if (!box?.height) return cells;
  const [first, last] = [-box.top / box.height, (window.innerHeight - box.top) / box.height];
  return cells.filter(({ inset }) => inset.bottom.valueOf() > first && inset.top.valueOf() < last);
}
