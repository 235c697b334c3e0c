/*
 * Sets up the shared form footer for editing, with saving, cancelling and, where the user may
 * delete, a menu for that.
 */
import { IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { CalendarFormFooter } from '../form/calendar-form-footer';
import { CALENDAR_FORM_MESSAGES as messages } from '../form/messages';
import { EditCalendarMoreParams } from './edit-calendar-more-params';

interface EditCalendarFormFooterProps {
  isSaving: boolean;
  isDeleting: boolean;
  isValid: boolean;
  canDelete: boolean;
  onSave: () => void;
  onDelete: () => void;
  onClose: () => void;
}

export function EditCalendarFormFooter({
  isSaving,
  isDeleting,
  isValid,
  canDelete,
  onSave,
  onDelete,
  onClose,
}: EditCalendarFormFooterProps) {
  // Saving and deleting shut each other out: a deletion disables the submit button, and either one
  // disables the menu. Cancelling stays possible throughout. An invalid form blocks saving but not
  // deletion.
  return (
    <CalendarFormFooter
      submitText={formatMessage(IS_TOUCH ? messages.saveButtonText : messages.saveButtonTextFull)}
      isLoading={isSaving}
      isDisabled={isDeleting || !isValid}
      onSubmit={onSave}
      onCancel={onClose}
    >
      {canDelete && <EditCalendarMoreParams onDelete={onDelete} isDisabled={isSaving || isDeleting} />}
    </CalendarFormFooter>
  );
}
