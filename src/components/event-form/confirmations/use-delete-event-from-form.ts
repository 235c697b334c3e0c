import { useRef } from 'react';
import type { DeleteEventInput } from '@/client/graphql/documents';
import { useModalManager } from '@/client/modals';
import type { CalendarEvent } from '@/client/models';
import { useDeleteEvent } from '@/components/services';
import { Access, RecurrenceRange } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { useDeleteEventConfirmation } from './use-delete-event-confirmation';

interface DeleteFromFormOptions {
  event: Pick<CalendarEvent, 'uid' | 'recurrenceID' | 'access' | 'isOrganizer' | 'calendar'>;
  onSuccess?: () => void;
  onError?: (error: unknown) => void;
}

/** Deletes the form's event once the user has confirmed it. */
export function useDeleteEventFromForm({ event, onSuccess, onError }: DeleteFromFormOptions): () => void {
  const modals = useModalManager();
  const visit = useVisit();
  const closeConfirmation = useLatestCallback(() => {
    // A dialog that is open on another page by now asks something else.
    if (!visit.isShown()) return;
    modals?.closeActiveModal();
    modals?.closeActivePopout();
  });
  const deleteEvent = useDeleteEvent({
    onSuccess: () => {
      closeConfirmation();
      onSuccess?.();
    },
    onError,
  });

  // Without a confirmation nothing stands between a double tap and a second, failing, deletion.
  const isDeleting = useRef(false);
  const handleDeleteEvent = useLatestCallback(async (input: DeleteEventInput, done?: () => void) => {
    if (isDeleting.current) return done?.();
    isDeleting.current = true;
    try {
      await deleteEvent(input, true);
    } catch {
      // `onError` has been told already.
      closeConfirmation();
    } finally {
      isDeleting.current = false;
      done?.();
    }
  });

  const { uid, recurrenceID, calendar } = event;
  const canChangeSeries = event.isOrganizer || event.access === Access.FULL;
  const confirm = useDeleteEventConfirmation(
    recurrenceID,
    canChangeSeries,
    (input, done) => void handleDeleteEvent(input, done),
  );

  return useLatestCallback(() => {
    const recurrenceRange = recurrenceID ? RecurrenceRange.ONE : null;
    confirm({ uid, recurrenceID, recurrenceRange, calendar: calendar.uid }, calendar.type);
  });
}
