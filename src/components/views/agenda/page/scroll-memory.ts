import type { CalendarDate } from '@/foundation/dates';
import { getScrollTop } from '@/ui/screen';
import type { DaysRefs } from '../list/agenda-day';
import { takeUserScroll } from './scroll-to-position';

/** Where the user was, and at which chosen day. It outlives the page, so that the way back from an event ends there. */
let saved: { position: number; date: CalendarDate } | undefined;

export function getAgendaScrollMemory(viewDate: CalendarDate, daysRefs: DaysRefs) {
  if (saved && saved.date !== viewDate) saved = undefined;

  return {
    get position() {
      return saved?.position ?? daysRefs.current.get(viewDate)?.offsetTop ?? 0;
    },
    /** Whether the user has scrolled there. */
    get isChosen() {
      return saved !== undefined;
    },
    saveScrollPosition: () => {
      if (takeUserScroll()) saved = { position: getScrollTop(), date: viewDate };
    },
    forget: () => {
      saved = undefined;
    },
  };
}
