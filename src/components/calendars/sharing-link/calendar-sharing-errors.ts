/*
 * Gives failed sharing requests their texts: one for a missing network and one for everything
 * else, as no server errors are listed separately.
 */
import { GqlErrorMessages } from '@/client/models';
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

class CalendarSharingErrors extends GqlErrorMessages {
  readonly netWorkMessage = formatMessage(messages.noNetwork);
  readonly defaultMessage = formatMessage(messages.failed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.SomethingWrong;
}

export const calendarSharingErrors = new CalendarSharingErrors();
