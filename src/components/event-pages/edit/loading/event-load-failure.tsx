import { useCallback } from 'react';
import { FlexGrowContainer } from '@/components/event-form';
import { formatMessage } from '@/foundation/messages';
import { x4 } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { messages } from '../messages';

interface EventLoadFailureProps {
  /** None while the request still waits for a network. */
  error: Error | undefined;
  /** Which event was asked for. */
  errorData: string;
  onRetry: () => void;
}

/** In place of the "not found" page when no answer has come: the event may well exist. */
export function EventLoadFailure({ error, errorData, onRetry }: EventLoadFailureProps) {
  const report = useCallback(() => {
    const details = { error: error?.message || 'empty error message', errorData };
    getVexor().send('edit_page_err', { rlog: 'edit_page_err', rlog_message: details });
  }, [error, errorData]);

  return (
    <FlexGrowContainer role="alert">
      <EmptyStateStub
        flexGrow
        paddingX={x4}
        mascotVariant={MascotVariant.WITH_RAISED_EYEBROW}
        title={formatMessage(messages.loadFailed)}
        text={formatMessage(messages.loadFailedHint)}
        buttonText={formatMessage(messages.retry)}
        onButtonClick={onRetry}
        sendAnalytic={report}
      />
    </FlexGrowContainer>
  );
}
