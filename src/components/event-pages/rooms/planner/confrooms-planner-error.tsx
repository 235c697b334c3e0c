/*
 * The stub shown in place of the planner when it, or the repeat dates it needs, could not be
 * loaded.
 */
import { useIsOffline } from '@/client/network';
import { isNetworkError } from '@/foundation/errors';
import { formatMessage, NEWLINE } from '@/foundation/messages';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { messages } from '../messages';
import { messages as plannerMessages } from './messages';
import styles from './planner-panel.module.css';

interface ConfroomsPlannerErrorProps {
  error?: unknown;
  /**
   * Without it the stub has no button.
   */
  onRetry?: () => void;
}

export function ConfroomsPlannerError({ error, onRetry }: ConfroomsPlannerErrorProps) {
  const isOffline = useIsOffline();
  // Being offline wins over whatever the error is. With no error passed, as for failed repeat
  // dates, an online person gets the general failure text.
  const [title, text] =
    isOffline || isNetworkError(error)
      ? [plannerMessages.noNetwork, plannerMessages.noNetworkText]
      : [messages.plannerFailed, messages.plannerFailedText];
  return (
    <EmptyStateStub
      flexGrow
      paddingX
      className={styles.failure}
      mascotVariant={MascotVariant.WITH_ROLLING_EYES}
      title={formatMessage(title)}
      text={formatMessage(text, { lsep: NEWLINE })}
      buttonText={onRetry && formatMessage(messages.plannerRetry)}
      onButtonClick={onRetry}
    />
  );
}
