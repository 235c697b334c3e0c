import { isSameDay } from 'date-fns';
import { getScrollTop } from '@/client/screen';
import type { DaysRefs } from '../list/agenda-day';
import { isScrolledTo, isWherePlaced } from './scroll-to-position';

/** It outlives the page, so that the way back from an event ends where the user was. */
const memory: { position?: number; date?: Date; isSavingPaused: boolean } = { isSavingPaused: false };

export function getAgendaScrollMemory(viewDate: Date, daysRefs?: DaysRefs) {
  if (memory.date && !isSameDay(memory.date, viewDate)) {
    // Until the list has moved to the new day, its position is still that of the old one.
    Object.assign(memory, { position: undefined, date: viewDate, isSavingPaused: true });
  }
  if (daysRefs) memory.isSavingPaused = false;
  const getPosition = () => memory.position ?? daysRefs?.current.get(viewDate.toDateString())?.offsetTop ?? 0;

  return {
    get position() {
      return getPosition();
    },
    /** Whether the user has scrolled there. */
    get isChosen() {
      return memory.position !== undefined;
    },
    saveScrollPosition: () => {
      // Where a list that is still short has moved by itself is nobody's choice: once it is longer, it goes on from there.
      const isUntouched = memory.position === undefined && isWherePlaced();
      if (memory.isSavingPaused || isUntouched || isScrolledTo(getPosition())) return;
      Object.assign(memory, { position: getScrollTop(), date: viewDate });
    },
  };
}
