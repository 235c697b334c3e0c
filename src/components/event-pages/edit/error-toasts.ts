import { getRefusalType } from '@/client/http';
import { type CalendarEvent, PlainErrorMessages, ReplannedError, showRequestError } from '@/client/models';
import {
  attendeeAlreadyInvitedMessage,
  eventChangeErrorHandler,
  type OpenEvent,
} from '@/components/form-model';
import { ADD_ATTENDEE_ERROR_POPUP_ENABLED } from '@/config/constants';
import { getMember } from '@/foundation/guards';
import { formatMessage, type Message } from '@/foundation/messages';
import { noteFailedDeletion } from '@/ui/changes';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { NOTIFY_ERROR_TEST_IDS, notifyStack, withTitles } from '@/ui/toasts';
import { messages } from './messages';
import { NewCalendarGoneError } from './saving/stay-in-calendar';

const deleteEventErrors = new PlainErrorMessages(
  messages.deleteNoNetwork,
  messages.deleteFailed,
  NOTIFY_ERROR_TEST_IDS.DeleteEventError,
);

const newCalendarErrors = new PlainErrorMessages(
  messages.calendarGone,
  messages.calendarGone,
  NOTIFY_ERROR_TEST_IDS.ChangeEventError,
);

export function showDeleteError({ uid, title }: Pick<CalendarEvent, 'uid' | 'title'>, error: unknown): void {
  // Offline mode looks once more. The client wraps what its links say.
  const isReplanned = [error, getMember(error, 'networkError')].some((one) => one instanceof ReplannedError);
  if (isReplanned) return void showAfterwards(messages.deletedNothing, title ? [title] : []);
  const toast = showRequestError(deleteEventErrors, error);
  noteFailedDeletion(uid, { toast, isUnsure: !getRefusalType(error) });
}

/** The page has been left: it stays until it is read. */
function showAfterwards(message: Message, titles?: readonly string[]): number {
  return notifyStack.showError({
    error: withTitles(message, titles),
    testId: NOTIFY_ERROR_TEST_IDS.ChangeEventError,
    withButton: false,
    autohide: false,
    goesWhenRead: true,
  });
}

export const showChangedSince = (notice?: OpenEvent['notice']) =>
  showAfterwards(notice === 'joined' ? messages.joined : messages.changedSince);

export const showMoreChanged = () => showAfterwards(messages.moreChanged);

export interface FailedSave {
  /** Works also when the page has been left. */
  retry: (() => void) | undefined;
  /** Nothing else has the change any more, and the toast stays. */
  isLeft: boolean;
  /** The server may have it all the same. */
  isUnanswered: boolean;
}

/** Gives the id of its toast. */
export function showUpdateError(
  error: unknown,
  { retry, isLeft, isUnanswered }: FailedSave,
): number | undefined {
  const text = eventChangeErrorHandler.getErrorMessage(error);
  if (ADD_ATTENDEE_ERROR_POPUP_ENABLED && text === attendeeAlreadyInvitedMessage) {
    showNativeToast(ToolbarLevel.parent, text);
    return undefined;
  }
  // An open form says so when it is left.
  const hint = isLeft && isUnanswered ? formatMessage(messages.maybeSaved) : undefined;
  const texts = error instanceof NewCalendarGoneError ? newCalendarErrors : eventChangeErrorHandler;
  // Others have planned one of the times anew that were to go. Whoever still wants that saves once more: a repetition is as old
  // as the tap, and would fail again.
  const repeat = error instanceof ReplannedError ? undefined : retry;
  return showRequestError(texts, error, repeat, { stays: isLeft, hint });
}
