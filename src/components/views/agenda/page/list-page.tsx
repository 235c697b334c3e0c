import { type ReactNode, useCallback, useEffect } from 'react';
import { listen } from '@/foundation/functions';
import { SkeletonList } from '@/ui/elements';
import { getScrollElement, SCROLL_ELEMENT_ID, useScrollPlace } from '@/ui/screen';
import { DAY_CHOSEN_AGAIN_EVENT } from '../../frame';
import styles from './agenda-page.module.css';

interface ListPageProps {
  isLoading: boolean;
  /** What narrows the list. Each has a place of its own. */
  selection?: string;
  children: ReactNode;
}

/** The scrolling area of a page that is a list of days, or what stands in it while they load. */
export function ListPage({ isLoading, selection, children }: ListPageProps) {
  const place = useScrollPlace(selection);
  const restorePlace = useCallback(
    (element: HTMLDivElement | null) => {
      if (element) element.scrollTop = place.get() ?? 0;
    },
    [place],
  );
  // It begins with the chosen day.
  useEffect(() => listen(window, DAY_CHOSEN_AGAIN_EVENT, () => getScrollElement()?.scrollTo({ top: 0 })), []);

  if (isLoading) {
    return (
      <SkeletonList className={styles.skeleton} itemClassname={styles.row} count={3} lines={2} withAvatar />
    );
  }
  return (
    <div
      ref={restorePlace}
      id={SCROLL_ELEMENT_ID}
      className={styles.page}
      onScroll={({ currentTarget }) => place.keep(currentTarget)}
    >
      <div className={styles.list}>{children}</div>
    </div>
  );
}
