/*
 * Tells the user that events are being loaded, or that loading failed and can be tried again.
 * Loading that has got stuck is treated like a failure, so the user gets the retry button without
 * waiting for an error. With nothing loading and nothing failed it draws nothing.
 */
import { useIsStuck } from '@/client/network';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames, Footnote, Spinner } from '@/kit';
import { messages } from '../messages';
import styles from './grid-load-notice.module.css';

interface GridLoadNoticeProps {
  isLoading: boolean;
  isFailed: boolean;
  onRetry: () => void;
  /** A failure, which may last, makes room for itself. */
  isInFlow?: boolean;
}

/** An empty grid must not pass for a free day while its events are unknown. */
export function GridLoadNotice({ isLoading, isFailed, onRetry, isInFlow = false }: GridLoadNoticeProps) {
  const isStuck = useIsStuck(isLoading);
  // Comes before the check for failure, so a retry shows the spinner even while the earlier
  // failure is still set.
  if (isLoading && !isStuck) {
    return (
      <div
        key="loading"
        role="progressbar"
        aria-label={formatMessage(messages.loading)}
        className={classNames(styles.notice, styles.loading)}
      >
        <Spinner size="small" aria-hidden />
        <Footnote>{formatMessage(messages.loading)}</Footnote>
      </div>
    );
  }
  if (!isFailed && !isStuck) return null;
  return (
    <div
      key="failed"
      role="alert"
      className={classNames(styles.notice, styles.failed, isInFlow && styles.inFlow)}
    >
      <Footnote className={styles.text}>{formatMessage(messages.failed)}</Footnote>
      <Button mode="tertiary" size="m" className={styles.retry} onClick={onRetry}>
        {formatMessage(messages.retry)}
      </Button>
    </div>
  );
}
