import { useEffect, useLayoutEffect } from 'react';
import { getScrollElement } from '@/client/screen';
import { SCROLLER_RENDERED_EVENT } from '../../frame';
import type { DaysRefs } from '../list/agenda-day';
import { getAgendaScrollMemory } from './scroll-memory';
import { scrollToPosition } from './scroll-to-position';

interface AgendaScrollRestorerProps {
  viewDate: Date;
  daysHeadersRefs: DaysRefs;
}

/** Stands after the list, whose days must be in the page by the time it looks for them. */
export function AgendaScrollRestorer({ viewDate, daysHeadersRefs }: AgendaScrollRestorerProps) {
  // Before the paint: a frame later the top of the week would flash by.
  useLayoutEffect(() => {
    const { position, saveScrollPosition } = getAgendaScrollMemory(viewDate, daysHeadersRefs);
    const stopScrolling = scrollToPosition(position);
    const element = getScrollElement();
    // At once: events that come a moment later would take the list back to its day from under the finger.
    element?.addEventListener('scroll', saveScrollPosition, { passive: true });
    return () => {
      stopScrolling();
      element?.removeEventListener('scroll', saveScrollPosition);
    };
  }, [viewDate, daysHeadersRefs]);

  useEffect(() => void window.dispatchEvent(new Event(SCROLLER_RENDERED_EVENT)), []);
  return null;
}
