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
function toCopyPrefill(
  event: EventFormState,
  attendees: EventFormState['attendees'],
  isWhole = false,
): CreatePrefill {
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
    ...(!isWhole && {
      eventToCopyUID: event.uid,
      eventToCopyCalendarUID: event.calendar.uid,
      // An occurrence may have a title, a place and people of its own.
      eventToCopyRecurrenceUID: event.recurrenceID,
    }),
  };
}

/** Opens a new event made after the saved one, or after what no save can bring to the server. */
export function useCopyEvent({ onClose }: { onClose?: () => void }): () => void {
  const { openEvent, setMetrics } = useEventFormState();
  const isClosed = openEvent.isClosed();
  // Another web view could ask the server alone, which has not got it.
  const isUnsaved = isClosed || openEvent.isKept();
  const openCreateForm = useOpenCreateEventForm(isUnsaved ? { openInCurrentWebview: true } : {});
  const steer = useSteering();

  return () => {
    AppLogger.get().info('[useCopyEvent#return callback] ui event', { event_UI: 'click copy event' });
    getVexor().send('click-copy-button');
    setMetrics((metrics) => ({ ...metrics, create: { createContent: NewEventSource.COPY_EVENT_BUTTON } }));
    const copied = isUnsaved ? openEvent.getKept().shown : openEvent.getEdit().seen;
    // The copy takes the place of this form.
    const open = () => {
      if (!isUnsaved) onClose?.();
      openCreateForm(toCopyPrefill(copied, openEvent.getShown().attendees, isClosed));
    };
    // What a closed event has unsaved goes along.
    if (isClosed) open();
    else steer(open);
  };
}
