/*
 * Turns a failed creation into the text and the retry offer shown to the user, and tells refusals
 * from other failures. The most specific explanation is tried first, the shared GraphQL messages
 * last.
 */
import { getRefusalType } from '@/client/http';
import { GqlErrorMessages } from '@/client/models';
import { getRuleErrorData, UnsaidRuleError } from '@/components/recurrence';
import { formatMessage } from '@/foundation/messages';
import { getCalendarTitle } from '@/ui/text';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { CalendarGoneError } from './calendar-gone-error';
import { messages } from './messages';

/**
 * CalendarGoneError replaces the server's refusal in explainRefusal, so it has to go on counting
 * as one here.
 */
export const isRefusal = (error: unknown): boolean =>
  error instanceof UnsaidRuleError || error instanceof CalendarGoneError || Boolean(getRefusalType(error));

class CreateEventErrorMessages extends GqlErrorMessages {
  /**
   * These texts are formatted once, when the instance below is made as the module loads.
   */
  override readonly netWorkMessage = formatMessage(messages.noNetwork);
  override readonly defaultMessage = formatMessage(messages.failed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.CreateEventError;

  override getErrorData(error?: unknown) {
    // Formatted at each call, since the text names the calendar that can take the event.
    if (error instanceof CalendarGoneError) {
      const calendar = getCalendarTitle(error.calendar.title);
      return { errorText: formatMessage(messages.calendarGone, { calendar }), allowRetry: true };
    }
    return getRuleErrorData(error) ?? super.getErrorData(error);
  }
}

export const createEventErrors = new CreateEventErrorMessages();
