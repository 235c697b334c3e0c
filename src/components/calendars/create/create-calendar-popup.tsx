import { useModalManager } from '@/client/modals';
import { noop } from '@/foundation/functions';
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
