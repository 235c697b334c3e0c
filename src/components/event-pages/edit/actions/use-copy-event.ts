import { getCurrentUserEmail } from '@/client/user';
import { getDefaultEventInterval } from '@/components/event-services';
import {
  type EventFormState,
  getDefaultEventFormState,
  removeOrganizerFromAttendees,
} from '@/components/form-model';
import { type EventDraft, useEventFormState } from '@/components/form-services';
import { NewEventSource } from '@/config';
import { formatMessage } from '@/foundation/messages';
import type { CreatePrefill } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useSteering } from '@/ui/modals';
import { useOpenCreateEventForm } from '@/ui/screen';
import { notifyStack } from '@/ui/toasts';
import { copyEventToFormState } from '../../create/copy-event-to-form-state';
import { messages } from '../../create/messages';
import { toDraftTimes } from '../../drafts/draft-times';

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

/** All that is left of a closed event: nobody else can be asked for the rest. */
function toWholeCopy(event: EventFormState): EventDraft {
  const user = { email: getCurrentUserEmail(), name: null };
  const copy = copyEventToFormState(getDefaultEventFormState(), event, user);
  return { ...copy, ...toDraftTimes(copy) };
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
    if (isClosed) {
      // What it has unsaved goes along.
      openCreateForm({ isUnsaved: true }, toWholeCopy(shown));
      if (shown.hasMoreAttendees)
        notifyStack.showError({ error: formatMessage(messages.copyIncomplete), withButton: false });
      return;
    }
    const saved = isKept ? openEvent.getSaved() : seen;
    // The copy takes the place of this form.
    steer(() => {
      if (!staysHere) onClose?.();
      openCreateForm(toCopyPrefill(saved, shown.attendees));
    });
  };
}
