/*
 * Shows a page in place of an event that could not be found, and prepares the report about it. The
 * report goes to the stub as `sendAnalytic`; the caller's `errorType` names its second counter,
 * and `error` and `errorData` fill in the details.
 */
import { useCallback } from 'react';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { formatMessage, NBSP } from '@/foundation/messages';
import { x4 } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { useInitializationAnalytics } from '@/ui/native';
import { messages } from './messages';

const EventNotFoundErrorType = {
  redirectTo404: 'redirect_err',
  editEventPageError: 'edit_page_err',
} as const;
/**
 * Made of the constant's values, not its keys: callers pass 'redirect_err' or 'edit_page_err'.
 */
type EventNotFoundErrorType = (typeof EventNotFoundErrorType)[keyof typeof EventNotFoundErrorType];

export interface EventNotFoundPageProps {
  onReturnClick: () => void;
  error?: { message: string };
  errorType?: EventNotFoundErrorType;
  /** Which event was asked for. */
  errorData?: string;
}

export function EventNotFoundPage({
  onReturnClick,
  error,
  errorType = EventNotFoundErrorType.editEventPageError,
  errorData,
}: EventNotFoundPageProps) {
  useInitializationAnalytics({ successCondition: true });

  const report = useCallback(() => {
    const details = { error: error?.message || 'empty error message', errorData };
    getVexor().send('edit_event_404');
    // The details go along only when `errorData` is given; otherwise the counter is sent without
    // them. `||` gives an empty message the same fixed text as a missing one.
    getVexor().send(errorType, errorData ? { rlog: errorType, rlog_message: details } : undefined);
  }, [error, errorType, errorData]);

  return (
    <EmptyStateStub
      flexGrow
      paddingX={x4}
      mascotVariant={MascotVariant.WITH_RAISED_EYEBROW}
      title={formatMessage(messages.title)}
      text={formatMessage(messages.text, { nbsp: NBSP })}
      buttonText={formatMessage(messages.goToCalendar)}
      buttonTestId={EVENT_FORM_TEST_IDS.RETURN_404_BUTTON}
      onButtonClick={onReturnClick}
      sendAnalytic={report}
    />
  );
}
