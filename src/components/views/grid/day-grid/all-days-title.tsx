/*
 * Draws the localised all-day label in a styled box, with an extra style for web and room for the
 * caller's class.
 */
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { messages } from '../messages';
import styles from './all-days-title.module.css';

export function AllDaysTitle({ isWeb, className }: { isWeb?: boolean; className?: string }) {
  return (
    <div className={classNames(styles.box, isWeb && styles.web, className)}>
      <span className={styles.text}>{formatMessage(messages.allDay)}</span>
    </div>
  );
}
