import { formatMessage } from '@/foundation/messages';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { messages } from '../messages';
import styles from './agenda-page.module.css';

/** A week that could not be loaded must not pass for a free one. */
export function AgendaFailure({ onRetry }: { onRetry: () => unknown }) {
  return (
    <div role="alert" className={styles.list}>
      <EmptyStateStub
        flexGrow
        mascotVariant={MascotVariant.WITH_RAISED_EYEBROW}
        title={formatMessage(messages.loadFailed)}
        text={formatMessage(messages.loadFailedHint)}
        buttonText={formatMessage(messages.retry)}
        onButtonClick={() => void onRetry()}
      />
    </div>
  );
}
