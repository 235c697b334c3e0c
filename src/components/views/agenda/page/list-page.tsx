import type { ReactNode } from 'react';
import { SkeletonList } from '@/ui/elements';
import { SCROLL_ELEMENT_ID } from '@/ui/screen';
import styles from './agenda-page.module.css';

/** The scrolling area of a page that is a list of days, or what stands in it while they load. */
export function ListPage({ isLoading, children }: { isLoading: boolean; children: ReactNode }) {
  if (isLoading) {
    return (
      <SkeletonList className={styles.skeleton} itemClassname={styles.row} count={3} lines={2} withAvatar />
    );
  }
  return (
    <div id={SCROLL_ELEMENT_ID} className={styles.page}>
      <div className={styles.list}>{children}</div>
    </div>
  );
}
