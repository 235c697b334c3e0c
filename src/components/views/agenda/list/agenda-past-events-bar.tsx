/*
 * Sums up the folded past events of a day in one bar: the title of the last row and the number of
 * the others.
 */
import type { TimedRow } from '@/client/agenda-rows';
import { formatMessage } from '@/foundation/messages';
import { getEventTitle } from '@/ui/text';
import { messages } from '../messages';
import { AgendaBar } from './agenda-bar';
import styles from './agenda-bar.module.css';

interface AgendaPastEventsBarProps {
  rows: readonly TimedRow[];
  testId?: string;
  onClick: () => void;
}

export function AgendaPastEventsBar({ rows, testId, onClick }: AgendaPastEventsBarProps) {
  // Five rows give the title of the fifth and a count of 4. The day list folds two rows or more,
  // so the count is at least 1 there.
  return (
    <AgendaBar testId={testId} onClick={onClick}>
      {formatMessage(messages.pastEvents)}
      <span className={styles.events}>
        <span className={styles.title}>{getEventTitle(rows[rows.length - 1]?.title)}</span>
        {formatMessage(messages.andText) +
          formatMessage(messages.morePastEvents, { length: rows.length - 1 })}
      </span>
    </AgendaBar>
  );
}
