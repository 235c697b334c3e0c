import { type RefObject, useEffect, useRef } from 'react';
import type { CustomScrollbarHandle } from '@/components/controls';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';

/** What the user has picked, or else today. */
const MARKED_DAYS = '[aria-pressed="true"], [aria-current="date"]';

/**
 * When the phone turns, the months stand in other rows: what was looked at stays in sight. Gives what has to be called
 * whenever that may be something else.
 */
export function useSteadySight(scrollbar: RefObject<CustomScrollbarHandle | null>): () => void {
  const seen = useRef<Element>(undefined);

  const look = useLatestCallback(() => {
    const scroller = scrollbar.current?.scrollerElement;
    if (scroller) seen.current = findSeen(scroller);
  });

  useEffect(() => {
    const scroller = scrollbar.current?.scrollerElement;
    let { innerWidth } = window;
    const turn = () => {
      if (innerWidth === window.innerWidth || !scroller || !seen.current) return;
      innerWidth = window.innerWidth;
      const view = scroller.getBoundingClientRect();
      const { top, height } = seen.current.getBoundingClientRect();
      scroller.scrollTop += top - view.top - Math.max(view.height - height, 0) / 2;
    };
    return listen(window, 'resize', turn);
  }, [scrollbar]);

  return look;
}

function findSeen(scroller: Element): Element | undefined {
  const view = scroller.getBoundingClientRect();
  const middle = view.top + view.height / 2;
  const isWhole = (day: Element) => {
    const { top, bottom } = day.getBoundingClientRect();
    return top >= view.top && bottom <= view.bottom;
  };
  return (
    [...scroller.querySelectorAll(MARKED_DAYS)].find(isWhole) ??
    [...scroller.querySelectorAll('[data-month]')].find(
      (month) => month.getBoundingClientRect().bottom > middle,
    )
  );
}
