/*
 * Turns a failed calendar request into a text for the user, a retry flag and a test id. Each class
 * looks first for the refusals it knows, by the message of the error, and leaves the rest to its
 * base class. Callers use the shared instances at the end.
 */
import { formatMessage } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from '../messages';
import {
  ATTENDEE_NOT_FOUND_MESSAGE,
  formatFailedAttendeesText,
  getFailedAttendees,
  PARTIAL_UPDATE_OF_ATTENDEES,
} from './failed-attendees';
import { type ErrorData, GqlErrorMessages, getMessage } from './gql-error-messages';
import { isGone } from './is-gone';
import { PlainErrorMessages } from './plain-error-messages';

class CreateCalendarErrors extends GqlErrorMessages {
  /**
   * Formatted once, when the instance is created as the module loads, unlike the texts built
   * inside the methods.
   */
  readonly netWorkMessage = formatMessage(messages.createCalendarOffline);
  readonly defaultMessage = formatMessage(messages.createCalendarFailed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.CreateCalendarError;

  override getErrorData(error?: unknown): ErrorData {
    if (!isMadeForSome(error)) return super.getErrorData(error);
    // With nobody named, the general text is shown, but a retry stays forbidden, since it would
    // ask for a calendar that exists already.
    return {
      errorText: formatFailedAttendeesText(getFailedAttendees(error)) || this.defaultMessage,
      allowRetry: false,
    };
  }
}

class ChangeCalendarErrors extends GqlErrorMessages {
  readonly netWorkMessage = formatMessage(messages.changeCalendarOffline);
  readonly defaultMessage = formatMessage(messages.changeCalendarFailed);
  override readonly defaultTestId = NOTIFY_ERROR_TEST_IDS.ChangeCalendarError;

  override getErrorData(error?: unknown): ErrorData {
    // An unknown attendee without names gives an empty text here, which falls through to the base
    // class and its retry flag.
    const reason = isAttendeeNotFound(error)
      ? formatFailedAttendeesText(getFailedAttendees(error))
      : getGoneText(error);
    return reason ? { errorText: reason, allowRetry: false } : super.getErrorData(error);
  }

  override getErrorTestId(error?: unknown): string | undefined {
    // This looks at the message alone, so the id is the same whether or not the attendees are
    // named.
    return isAttendeeNotFound(error) ? NOTIFY_ERROR_TEST_IDS.AttendeeError : super.getErrorTestId(error);
  }
}

class InvitationAnswerErrors extends PlainErrorMessages {
  override getErrorData(error?: unknown): ErrorData {
    const reason = getGoneText(error);
    return reason ? { errorText: reason, allowRetry: false } : super.getErrorData(error);
  }
}

/**
 * Gives `false` for other errors, so callers can test the result directly. The classes above may
 * use it because their methods run only after the module has loaded.
 */
const getGoneText = (error: unknown) => isGone(error) && formatMessage(messages.calendarGone);

export function isAttendeeNotFound(error: unknown): boolean {
  // Compares the beginning only, because the rest of the message differs with the address.
  return getMessage(error).startsWith(ATTENDEE_NOT_FOUND_MESSAGE);
}

/** The calendar is there, and only some people are missing from it. */
export function isMadeForSome(error: unknown): boolean {
  return getMessage(error) === PARTIAL_UPDATE_OF_ATTENDEES || isAttendeeNotFound(error);
}

/**
 * The mark lets a bundler drop the instance where nothing imports it.
 */
export const createCalendarErrors = /* @__PURE__ */ new CreateCalendarErrors();
export const changeCalendarErrors = /* @__PURE__ */ new ChangeCalendarErrors();
/** For answers to offered calendars. */
export const invitationAnswerErrors = /* @__PURE__ */ new InvitationAnswerErrors(
  messages.answerInvitationOffline,
  messages.answerInvitationFailed,
);
