/*
 * Tells the user that events are still loading, or that they failed to load and can be asked for
 * again; with neither, it draws nothing. Both notices are upper floating lines, so they leave the
 * lowest place to the other line.
 */
import { useIsStuck } from '@/client/network';
import type { CalendarDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { Button, Footnote, getFloatingLetters, Spinner } from '@/kit';
import { messages } from '../messages';
import { FloatingLine } from './floating-line';
import styles from './load-notice.module.css';

interface LoadNoticeProps {
  /** Names what is looked at. */
  view: CalendarDate;
  scrollElementSelector?: string;
  /**
   * While it is true and not stuck, the spinner wins, even if isFailed is true as well.
   */
  isLoading: boolean;
  isFailed: boolean;
  onRetry: () => void;
}

/** Days must not pass for free ones while their events, or some of them, are unknown. */
export function LoadNotice({ isLoading, isFailed, onRetry, ...place }: LoadNoticeProps) {
  // A load that is stuck is shown as a failure, so the user gets the retry button without waiting
  // for an error.
  const isStuck = useIsStuck(isLoading);
  if (isLoading && !isStuck) {
    return (
      <FloatingLine
        key="loading"
        {...place}
        isUpper
        role="progressbar"
        aria-label={formatMessage(messages.loading)}
        className={styles.loading}
      >
        <Spinner size="small" aria-hidden />
        <Footnote>
          <span style={getFloatingLetters()}>{formatMessage(messages.loading)}</span>
        </Footnote>
      </FloatingLine>
    );
  }
  // Reached when nothing loads or the load is stuck, so either reason is enough for the alert.
  if (!isFailed && !isStuck) return null;
  return (
    <FloatingLine key="failed" {...place} isUpper role="alert" className={styles.failed}>
      <Footnote>
        <span style={getFloatingLetters()}>{formatMessage(messages.failed)}</span>
      </Footnote>
      <Button mode="tertiary" size="m" className={styles.retry} onClick={onRetry}>
        <span style={getFloatingLetters()}>{formatMessage(messages.retry)}</span>
      </Button>
    </FloatingLine>
  );
}
