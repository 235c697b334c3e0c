import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';
import styles from './page-skeleton.module.css';
import { SkeletonRow } from './skeleton-rows';

/**
 * The last child of an element that a page fills: it shows while there is nothing else in that element, whatever the
 * page waits for. Style alone decides, so a page need not tell, and one that comes at once is not held up.
 */
export function PageSkeleton() {
  return (
    <div className={styles.skeleton} role="progressbar" aria-label={formatMessage(messages.loading)}>
      <SkeletonRow lines={2} />
      <SkeletonRow lines={2} />
      <SkeletonRow lines={2} />
    </div>
  );
}
