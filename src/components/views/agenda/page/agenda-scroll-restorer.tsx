import { debounce } from 'es-toolkit';
import { useEffect, useLayoutEffect } from 'react';
import { getScrollElement } from '@/client/screen';
import { SCROLLER_RENDERED_EVENT } from '../../frame';
import type { DaysRefs } from '../list/agenda-day';
import { getAgendaScrollMemory } from './scroll-memory';
import { scrollToPosition } from './scroll-to-position';

const SAVE_DELAY_MS = 100;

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
    const save = debounce(saveScrollPosition, SAVE_DELAY_MS);
    element?.addEventListener('scroll', save, { passive: true });
    return () => {
      stopScrolling();
      element?.removeEventListener('scroll', save);
      save.cancel();
    };
  }, [viewDate, daysHeadersRefs]);

  useEffect(() => void window.dispatchEvent(new Event(SCROLLER_RENDERED_EVENT)), []);
  return null;
}
