/*
 * Deletes a calendar after the user confirms it. The hook hands out askToDelete, which opens the
 * popup, and the popup's save button runs the request. The outcome goes to telemetry, and
 * onDeleted is called only after success.
 */
import {
  isCalendarOwner,
  PlainErrorMessages,
  type SingleCalendar,
  showRequestError,
  useCurrentUser,
  useDeleteCalendar,
} from '@/client/models';
import { formatMessage } from '@/foundation/messages';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { getVexor } from '@/telemetry/radar';
import { useConfirmationPopup } from '@/ui/modals';
import { getCalendarTitle } from '@/ui/text';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

/**
 * The pure mark lets a bundler drop this object when nothing uses it.
 */
const deleteCalendarErrors = /* @__PURE__ */ new PlainErrorMessages(
  messages.deleteOffline,
  messages.deleteFailed,
  NOTIFY_ERROR_TEST_IDS.DeleteCalendarError,
);

export function useCalendarDeletion(calendar: SingleCalendar, onDeleted: () => void) {
  const { uid, type, title } = calendar;
  const { user } = useCurrentUser();
  // Decides the warning alone; the request is the same for an owner and a subscriber.
  const isOwner = isCalendarOwner(user, calendar);
  const { deleteCalendar, loading } = useDeleteCalendar();
  const { openPopup } = useConfirmationPopup({
    popupName: 'edit-clnd',
    isIrreversible: true,
    title: formatMessage(messages.deleteQuestion),
    content: (
      <>
        <strong>{getCalendarTitle(title)}. </strong>
        {formatMessage(isOwner ? messages.deleteWarning : messages.leaveWarning)}
      </>
    ),
    saveText: formatMessage(messages.delete),
    cancelText: formatMessage(messages.cancel),
  });

  async function remove(): Promise<void> {
    // A type of PERSONAL gives delete_calendar_personal_success or delete_calendar_personal_error.
    const statistic = `delete_calendar_${type.toLowerCase()}`;
    try {
      await deleteCalendar(uid);
    } catch (error) {
      getVexor().send(`${statistic}_error`);
      coreLoggerDispatchAPIError('dlt_clndr_err', error);
      showRequestError(deleteCalendarErrors, error);
      // Without this return a failed request would also be counted as a success and would close
      // the form through onDeleted.
      return;
    }
    getVexor().send(`${statistic}_success`);
    onDeleted();
  }

  return { askToDelete: () => openPopup({ onSave: remove }), isDeleting: loading };
}
