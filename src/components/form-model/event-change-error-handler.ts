import { GqlErrorMessages, type KnownServerError } from '@/client/models';
import { getRuleErrorData } from '@/components/recurrence';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

/** The server goes on with the value that it did not find. */
const EVENT_NOT_FOUND = 'event was not found by value ';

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
    'attendee already invited in ics request event': {
      text: attendeeAlreadyInvitedMessage,
      testId: NOTIFY_ERROR_TEST_IDS.AttendeeAlreadyInvitedInIcs,
    },
  };

  override getErrorData(error?: unknown) {
    return getRuleErrorData(error) ?? super.getErrorData(error);
  }

  protected override matchServerMessage(message: string): KnownServerError | undefined {
    const isNotFound = message.startsWith(EVENT_NOT_FOUND) || GONE_MESSAGES.includes(message);
    return super.matchServerMessage(isNotFound ? EVENT_NOT_FOUND : message);
  }
}

export const eventChangeErrorHandler = new EventChangeErrors();
