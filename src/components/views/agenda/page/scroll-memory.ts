import { isSameDay } from 'date-fns';
import { getScrollTop } from '@/client/screen';
import type { DaysRefs } from '../list/agenda-day';
import { takeUserScroll } from './scroll-to-position';

/** It outlives the page, so that the way back from an event ends where the user was. */
const memory: { position?: number; date?: Date; isSavingPaused: boolean } = { isSavingPaused: false };

export function getAgendaScrollMemory(viewDate: Date, daysRefs?: DaysRefs) {
  if (memory.date && !isSameDay(memory.date, viewDate)) {
    // Until the list has moved to the new day, its position is still that of the old one.
    Object.assign(memory, { position: undefined, date: viewDate, isSavingPaused: true });
  }
  if (daysRefs) memory.isSavingPaused = false;

  return {
    get position() {
      return memory.position ?? daysRefs?.current.get(viewDate.toDateString())?.offsetTop ?? 0;
    },
    /** Whether the user has scrolled there. */
    get isChosen() {
      return memory.position !== undefined;
    },
    saveScrollPosition: () => {
      if (memory.isSavingPaused || !takeUserScroll()) return;
      Object.assign(memory, { position: getScrollTop(), date: viewDate });
    },
  };
}
