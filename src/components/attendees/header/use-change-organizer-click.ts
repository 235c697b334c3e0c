/*
 * Builds the click handler that starts handing an event over to another organizer. A click first
 * checks the meeting rooms, then passes through the steering of useSteering, and only then opens
 * the organizer form, as a popup page or as a modal, depending on a flag.
 */
import type { EventURI } from '@/client/graphql/documents';
import {
  useChangeOrganizerConfroomsCheck,
  useEventFormState,
  useResetAfterGridClick,
} from '@/components/form-services';
import { CONFROOMS_USING_CALENDAR_FORM, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { ModalId, useModalManager, useSteering } from '@/ui/modals';
import { useCloseEventForm } from '@/ui/screen';

export function useChangeOrganizerClick(eventUriObject: EventURI): () => void {
  const manager = useModalManager();
  const areRoomsInTheWay = useChangeOrganizerConfroomsCheck();
  const resetForm = useResetAfterGridClick();
  const closePage = useCloseEventForm();
  const steer = useSteering();
  const { openEvent, reopen } = useEventFormState();

  // Here the form is a whole page, which must not stay behind blank.
  const closeEventForm = () => {
    resetForm();
    closePage();
  };

  const open = () => {
    if (openEvent.hasWork()) reopen();
    if (OPEN_IN_NEW_WEBVIEW_ENABLED) {
      // The popup is a separate page, so the event's identifiers travel in its address instead of
      // in props.
      const location = routes.editEventOrganizer.getLocation({ ...eventUriObject });
      MailCoreBridge.get().openPopup(locationService.origin + location);
    } else {
      manager?.showModal(ModalId.EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU, {
        closeEventForm,
        eventUriObject,
      });
    }
    getVexor().send('change_organizer', { dwh: { place: 'settings' } });
  };

  return () => {
    // This check has to come before steer: when it returns true the click ends here and nothing is
    // opened.
    if (CONFROOMS_USING_CALENDAR_FORM && areRoomsInTheWay()) return;
    // Whoever has handed the event over can save nothing in it any more.
    steer(open);
  };
}
