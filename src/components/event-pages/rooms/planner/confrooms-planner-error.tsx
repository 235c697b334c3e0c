import { formatMessage, NEWLINE } from '@/foundation/messages';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { messages } from '../messages';
import styles from './planner-panel.module.css';

export function ConfroomsPlannerError({ onRetry }: { onRetry?: () => void }) {
  return (
    <EmptyStateStub
      flexGrow
      paddingX
      className={styles.failure}
      mascotVariant={MascotVariant.WITH_ROLLING_EYES}
      title={formatMessage(messages.plannerFailed)}
      text={formatMessage(messages.plannerFailedText, { lsep: NEWLINE })}
      buttonText={onRetry && formatMessage(messages.plannerRetry)}
      onButtonClick={onRetry}
    />
  );
}
