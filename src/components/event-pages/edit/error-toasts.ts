import { getRefusalType } from '@/client/http';
import { PlainErrorMessages, showRequestError } from '@/client/models';
import { attendeeAlreadyInvitedMessage, eventChangeErrorHandler } from '@/components/form-model';
import { ADD_ATTENDEE_ERROR_POPUP_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { noteFailedDeletion } from '@/ui/changes';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/ui/toasts';
import { messages } from './messages';

const deleteEventErrors = new PlainErrorMessages(
  messages.deleteNoNetwork,
  messages.deleteFailed,
  NOTIFY_ERROR_TEST_IDS.DeleteEventError,
);

export function showDeleteError(uid: string, error: unknown): void {
  const toast = showRequestError(deleteEventErrors, error);
  noteFailedDeletion(uid, { toast, isUnsure: !getRefusalType(error) });
}

/** The page has been left: it stays until it is read. */
export function showChangedSince(): void {
  notifyStack.showError({
    error: formatMessage(messages.changedSince),
    testId: NOTIFY_ERROR_TEST_IDS.ChangeEventError,
    withButton: false,
    autohide: false,
    goesWhenRead: true,
  });
}

/** Gives the id of its toast. */
export function showUpdateError(
  error: unknown,
  retry: (() => void) | undefined,
  stays: boolean,
): number | undefined {
  const text = eventChangeErrorHandler.getErrorMessage(error);
  if (ADD_ATTENDEE_ERROR_POPUP_ENABLED && text === attendeeAlreadyInvitedMessage) {
    showNativeToast(ToolbarLevel.parent, text);
    return undefined;
  }
  return showRequestError(eventChangeErrorHandler, error, retry, { stays });
}
