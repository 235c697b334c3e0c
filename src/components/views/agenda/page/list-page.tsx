import { type ReactNode, useCallback } from 'react';
import { SkeletonList } from '@/ui/elements';
import { SCROLL_ELEMENT_ID, useScrollPlace } from '@/ui/screen';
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
