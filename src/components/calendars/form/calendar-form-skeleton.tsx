import { SkeletonList } from '@/ui/elements';
import styles from './calendar-form.module.css';

/** Stands in a form's place until what it begins with has loaded, however long the server takes. */
export function CalendarFormSkeleton() {
  return <SkeletonList className={styles.skeleton} lines={2} />;
}
