import { throttle } from 'es-toolkit/compat';
import { useEffect, useRef, useState } from 'react';
import { getScrollElement } from '@/ui/screen';
import { GRID_GEOMETRY } from '../grid-constants';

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
      const line = headRef.current.getBoundingClientRect().bottom;
      const { top, bottom } = listRef.current.getBoundingClientRect();
      const end = bottom - GRID_GEOMETRY.GRID_LIST_BOTTOM_OFFSET;
      const visibleHeight = end - line;
      // A row counts while half of it shows.
      const visibleRows = Math.round((Math.max(visibleHeight, 0) / (end - top)) * listRows);
      setHiddenRows(top < line ? Math.max(listRows - visibleRows, 0) : 0);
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
