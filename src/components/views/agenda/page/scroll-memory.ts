import { isSameDay } from 'date-fns';
import { getScrollTop } from '@/client/screen';
import type { DaysRefs } from '../list/agenda-day';
import { takeUserScroll } from './scroll-to-position';

/** Where the user was, and at which chosen day. It outlives the page, so that the way back from an event ends there. */
let saved: { position: number; date: Date } | undefined;

export function getAgendaScrollMemory(viewDate: Date, daysRefs: DaysRefs) {
  if (saved && !isSameDay(saved.date, viewDate)) saved = undefined;

  return {
    get position() {
      return saved?.position ?? daysRefs.current.get(viewDate.toDateString())?.offsetTop ?? 0;
    },
    /** Whether the user has scrolled there. */
    get isChosen() {
      return saved !== undefined;
    },
    saveScrollPosition: () => {
      if (takeUserScroll()) saved = { position: getScrollTop(), date: viewDate };
    },
  };
}
