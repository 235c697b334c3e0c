import { useEffect, useLayoutEffect } from 'react';
import type { CalendarDate } from '@/foundation/dates';
import { listen } from '@/foundation/functions';
import { getScrollElement } from '@/ui/screen';
import { DAY_CHOSEN_AGAIN_EVENT, SCROLLER_RENDERED_EVENT } from '../../frame';
import type { DaysRefs } from '../list/agenda-day';
import { getAgendaScrollMemory } from './scroll-memory';
import { scrollToPosition } from './scroll-to-position';

interface AgendaScrollRestorerProps {
  viewDate: CalendarDate;
  daysHeadersRefs: DaysRefs;
}

/** Stands after the list, whose days must be in the page by the time it looks for them. */
export function AgendaScrollRestorer({ viewDate, daysHeadersRefs }: AgendaScrollRestorerProps) {
  // Before the paint: a frame later the top of the week would flash by.
  useLayoutEffect(() => {
    const memory = getAgendaScrollMemory(viewDate, daysHeadersRefs);
    let stopScrolling = scrollToPosition(memory.position);
    const goToPlace = () => {
      stopScrolling();
      stopScrolling = scrollToPosition(memory.position);
    };
    // In a list of few events the day may be out of reach of the top. It gets there when more of them come, or when the
    // list itself gets lower, as it does when the app's tabs come back.
    const sizes = new ResizeObserver(() => {
      if (!memory.isChosen) goToPlace();
    });
    const element = getScrollElement();
    for (const one of [element, element?.firstElementChild]) if (one) sizes.observe(one);
    // Only once the user has scrolled may the browser hold a row in place as others come above it: it would pass for them.
    const setAnchor = () => element?.style.setProperty('overflow-anchor', memory.isChosen ? 'auto' : 'none');
    setAnchor();
    // At once: events that come a moment later would take the list back to its day from under the finger.
    const stopListening = listen(element, 'scroll', () => {
      memory.saveScrollPosition();
      setAnchor();
    });
    const stopReturning = listen(window, DAY_CHOSEN_AGAIN_EVENT, () => {
      memory.forget();
      goToPlace();
      setAnchor();
    });
    return () => {
      sizes.disconnect();
      stopScrolling();
      stopListening();
      stopReturning();
    };
  }, [viewDate, daysHeadersRefs]);

  useEffect(() => void window.dispatchEvent(new Event(SCROLLER_RENDERED_EVENT)), []);
  return null;
}
