import { getCurrentUserEmail } from '@/client/user';
import { getDefaultEventInterval } from '@/components/event-services';
import { type EventFormState, removeOrganizerFromAttendees } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { NewEventSource } from '@/config';
import type { CreatePrefill } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useSteering } from '@/ui/modals';
import { useOpenCreateEventForm } from '@/ui/screen';

/** As much of the event as the create page can show at once; it fetches the rest. */
function toCopyPrefill(event: EventFormState, attendees: EventFormState['attendees']): CreatePrefill {
  const { title, description, fullDay, attendeesCount, call, color, reminders } = event;
  const { startDate, endDate } = getDefaultEventInterval({ fullDay });
  return {
    title,
    description,
    from: startDate,
    to: endDate,
    fullDay,
    emails: removeOrganizerFromAttendees(attendees, getCurrentUserEmail()).map(({ email }) => email),
    attendeesCount,
    location: event.location.description,
    call,
    color,
    reminders,
    eventToCopyUID: event.uid,
    eventToCopyCalendarUID: event.calendar.uid,
    // An occurrence may have a title, a place and people of its own.
    eventToCopyRecurrenceUID: event.recurrenceID,
  };
}

/** Opens a new event made after the saved one. */
export function useCopyEvent({ onClose }: { onClose?: () => void }): () => void {
  const { openEvent, setMetrics } = useEventFormState();
  // Another web view could ask the server alone, which has not got it.
  const isUnsaved = openEvent.isKept();
  const openCreateForm = useOpenCreateEventForm(isUnsaved ? { openInCurrentWebview: true } : {});
  const steer = useSteering();

  return () => {
    AppLogger.get().info('[useCopyEvent#return callback] ui event', { event_UI: 'click copy event' });
    getVexor().send('click-copy-button');
    setMetrics((metrics) => ({ ...metrics, create: { createContent: NewEventSource.COPY_EVENT_BUTTON } }));
    // The copy takes the place of this form.
    steer(() => {
      if (!isUnsaved) onClose?.();
      openCreateForm(
        toCopyPrefill(
          isUnsaved ? openEvent.getKept().shown : openEvent.getEdit().seen,
          openEvent.getShown().attendees,
        ),
      );
    });
  };
}
