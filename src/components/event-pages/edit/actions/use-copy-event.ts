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

/** As much of the event as the create page can show at once; it fetches the rest, unless that is out of date. */
function toCopyPrefill(
  event: EventFormState,
  attendees: EventFormState['attendees'],
  isUnsaved: boolean,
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
    ...(isUnsaved
      ? { isUnsaved }
      : {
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
  const isKept = openEvent.isKept();
  // Another web view could ask the server alone, which has not got it.
  const staysHere = isClosed || isKept;
  const openCreateForm = useOpenCreateEventForm({
    replace: true,
    ...(staysHere && { openInCurrentWebview: true }),
  });
  const steer = useSteering();

  return () => {
    AppLogger.get().info('[useCopyEvent#return callback] ui event', { event_UI: 'click copy event' });
    getVexor().send('click-copy-button');
    setMetrics((metrics) => ({ ...metrics, create: { createContent: NewEventSource.COPY_EVENT_BUTTON } }));
    const { seen, shown } = openEvent.getEdit();
    const saved = isKept ? openEvent.getKept().shown : seen;
    // The copy takes the place of this form.
    const open = () => {
      if (!staysHere) onClose?.();
      openCreateForm(toCopyPrefill(isClosed ? shown : saved, shown.attendees, isClosed));
    };
    // What a closed event has unsaved goes along.
    if (isClosed) open();
    else steer(open);
  };
}
