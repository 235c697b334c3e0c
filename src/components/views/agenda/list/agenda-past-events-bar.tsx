import type { TimedRow } from '@/client/agenda-rows';
import { formatMessage } from '@/foundation/messages';
import { Tappable } from '@/kit';
import { Icon24ChevronDown } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { getEventTitle } from '@/ui/text';
import { messages } from '../messages';
import styles from './agenda-past-events-bar.module.css';

interface AgendaPastEventsBarProps {
  rows: readonly TimedRow[];
  testId?: string;
  onClick: () => void;
}

export function AgendaPastEventsBar({ rows, testId, onClick }: AgendaPastEventsBarProps) {
  return (
    <Tappable
      Component="button"
      aria-expanded={false}
      className={styles.bar}
      onClick={onClick}
      {...getTestIdProps(testId)}
    >
      <span className={styles.texts}>
        {formatMessage(messages.pastEvents)}
        <span className={styles.events}>
          <span className={styles.title}>{getEventTitle(rows[rows.length - 1]?.title)}</span>
          {formatMessage(messages.andText) +
            formatMessage(messages.morePastEvents, { length: rows.length - 1 })}
        </span>
      </span>
      <Icon24ChevronDown width={20} height={20} />
    </Tappable>
  );
}
