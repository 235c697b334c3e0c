import { formatMessage } from '@/foundation/messages';
import { SecondaryButton } from '@/ui/elements';
import { messages } from '../messages';

/**
 * For a form whose data has failed to come. It stands over the button that saves, never in its place: the data may come just
 * before the tap, which would save an unfinished event.
 */
export function AskAgainButton({ onClick }: { onClick: () => void }) {
  return (
    <div role="alert">
      <SecondaryButton appearance="accent-invariable" stretched onClick={onClick}>
        {formatMessage(messages.dataMissing)}
      </SecondaryButton>
    </div>
  );
}
