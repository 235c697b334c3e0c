import { throttle } from 'es-toolkit/compat';
import { useEffect, useRef, useState } from 'react';
import { getScrollElement } from '@/ui/screen';
import { GRID_GEOMETRY, ONE_LINE_TITLE_EVENT_HEIGHT } from '../grid-constants';

/** Follows how many rows of the full-day list have scrolled under the sticky head. */
export function useFullDayScroll(listRows: number) {
  const headRef = useRef<HTMLDivElement>(null);
  const listRef = useRef<HTMLDivElement>(null);
  const [hiddenRows, setHiddenRows] = useState(0);
  const [isListPassed, setIsListPassed] = useState(false);

  useEffect(() => {
    if (!listRows) return;

    function measure() {
      if (!headRef.current || !listRef.current) return;
      const line = headRef.current.getBoundingClientRect().top + GRID_GEOMETRY.FULL_DAY_HEAD_OFFSET_TOUCH;
      const { top, bottom } = listRef.current.getBoundingClientRect();
      const visibleHeight = bottom - GRID_GEOMETRY.GRID_LIST_BOTTOM_OFFSET - line;
      setHiddenRows(top < line ? Math.max(listRows - countVisibleRows(visibleHeight), 0) : 0);
      setIsListPassed(visibleHeight < 0);
    }

    let frame = 0;
    const handleScroll = throttle(() => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(measure);
    }, GRID_GEOMETRY.FULL_DAY_SCROLL_THROTTLE_MS);

    const scroller = getScrollElement();
    measure();
    scroller?.addEventListener('scroll', handleScroll, { passive: true });
    return () => {
      scroller?.removeEventListener('scroll', handleScroll);
      handleScroll.cancel();
      cancelAnimationFrame(frame);
    };
  }, [listRows]);

  return {
    headRef,
    listRef,
    hiddenRows: Math.min(hiddenRows, listRows),
    /** Nothing of the list is left under the head, which then closes the area with a line. */
    isHeadOpened: !listRows || isListPassed,
    showAllRows() {
      getScrollElement()?.scrollTo({ top: 0 });
      setHiddenRows(0);
    },
  };
}

/** A row counts while half of it shows. */
function countVisibleRows(visibleHeight: number): number {
  if (visibleHeight < 0) return 0;
  return Math.floor((visibleHeight + ONE_LINE_TITLE_EVENT_HEIGHT / 2) / GRID_GEOMETRY.FULL_DAY_ROW_HEIGHT);
}
