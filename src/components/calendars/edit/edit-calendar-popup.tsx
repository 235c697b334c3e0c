/*
 * Shows the edit form in a popup, for the uid given by the modal's props. Until there is a
 * calendar it draws nothing, neither skeleton nor error.
 */
import { type ModalProps, useModalManager } from '@/ui/modals';
import { CalendarPopup } from '../popup/calendar-popup';
import { EditCalendarForm } from './edit-calendar-form';
import { useEditedCalendar } from './use-edited-calendar';

export function EditCalendarPopup({ uid, onClose }: ModalProps<'edit_calendar_popup'>) {
  const manager = useModalManager();
  const { calendar } = useEditedCalendar(uid);
  if (!calendar) return null;

  // Shared by the popup's frame and the form, so both ways out tell the opener first and then
  // close the modal.
  const close = () => {
    onClose?.();
    manager?.closeActiveAdditionalModal();
  };

  return (
    <CalendarPopup holdsForm onClose={close}>
      <EditCalendarForm key={uid} calendar={calendar} onClose={close} />
    </CalendarPopup>
  );
}
