/*
 * Shows the creation form in a popup. Both close through the same callback, which does nothing
 * when no modal manager is present.
 */
import { noop } from '@/foundation/functions';
import { useModalManager } from '@/ui/modals';
import { CalendarPopup } from '../popup/calendar-popup';
import { CreateCalendarForm } from './create-calendar-form';

export function CreateCalendarPopup() {
  const close = useModalManager()?.closeActiveAdditionalModal ?? noop;
  return (
    <CalendarPopup holdsForm onClose={close}>
      <CreateCalendarForm onClose={close} />
    </CalendarPopup>
  );
}
