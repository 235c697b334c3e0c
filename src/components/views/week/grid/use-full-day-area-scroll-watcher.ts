import { debounce } from 'es-toolkit';
import { type RefObject, useEffect, useState } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

const SCROLL_REST_MS = 300;

/** The all-day area is open while the grid is at its top. */
export function useFullDayAreaScrollWatcher(scrollbarRef: RefObject<HTMLElement | null>) {
  const [isOpened, setIsOpened] = useState(false);

  useEffect(() => {
    const scroller = scrollbarRef.current;
    if (!scroller) return;
    const check = debounce(() => setIsOpened(scroller.scrollTop < 1), SCROLL_REST_MS);
    // A grid that opens at its top never scrolls there.
    check();
    scroller.addEventListener('scroll', check, { passive: true });
    return () => {
      scroller.removeEventListener('scroll', check);
      check.cancel();
    };
  }, [scrollbarRef]);

  const open = useLatestCallback(() => {
    scrollbarRef.current?.scrollTo(0, 0);
    setIsOpened(true);
  });
  return { isOpened, open };
}
