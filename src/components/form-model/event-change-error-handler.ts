import {
  AskedAnewError,
  EVENT_NOT_FOUND,
  GqlErrorMessages,
  isGone,
  type KnownServerError,
} from '@/client/models';
import { getRuleErrorData } from '@/components/recurrence';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

/** Of the device's own copy, and of a series that was ended or moved elsewhere meanwhile. */
const GONE_MESSAGES: readonly string[] = ['not_found', 'invalid recurrenceID'];

export const attendeeAlreadyInvitedMessage = formatMessage(messages.alreadyInvited);

class EventChangeErrors extends GqlErrorMessages {
  readonly netWorkMessage = formatMessage(messages.changeOffline);
  readonly defaultMessage = formatMessage(messages.changeFailed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.ChangeEventError;
  override readonly gqlMessages = {
    [EVENT_NOT_FOUND]: {
      text: formatMessage(messages.eventNotFound),
      testId: NOTIFY_ERROR_TEST_IDS.NotFound,
    },
    'forbidden due to no_edit_access_to_event': {
      text: formatMessage(messages.eventClosed),
      testId: NOTIFY_ERROR_TEST_IDS.ChangeEventError,
    },
    'attendee already invited in ics request event': {
      text: attendeeAlreadyInvitedMessage,
      testId: NOTIFY_ERROR_TEST_IDS.AttendeeAlreadyInvitedInIcs,
    },
  };

  override getErrorData(error?: unknown) {
    if (error instanceof AskedAnewError)
      return { errorText: formatMessage(messages.askedAnew), allowRetry: false };
    return getRuleErrorData(error) ?? super.getErrorData(error);
  }

  protected override matchServerMessage(message: string): KnownServerError | undefined {
    const isNotFound = isGone({ message }) || GONE_MESSAGES.includes(message);
    return super.matchServerMessage(isNotFound ? EVENT_NOT_FOUND : message);
  }
}

export const eventChangeErrorHandler = new EventChangeErrors();
