import { useRef } from 'react';
import type { DeleteEventInput } from '@/client/graphql/documents';
import type { CalendarEvent } from '@/client/models';
import { useDeleteEvent, useEventFormState } from '@/components/services';
import { Access, RecurrenceRange } from '@/config';
import { sendInTurn } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { useDeleteEventConfirmation } from './use-delete-event-confirmation';

interface DeleteFromFormOptions {
  event: Pick<CalendarEvent, 'uid' | 'title' | 'recurrenceID' | 'access' | 'isOrganizer' | 'calendar'>;
  /** Not called any more once another page is on the screen. */
  onSuccess?: () => void;
  onError?: (error: unknown) => void;
  /** What a time of a series is called since that was moved; nothing when it was not. */
  findMovedTime?: (time: DeleteEventInput & { recurrenceID: string }) => Promise<string | undefined>;
}

/** Deletes the form's event once the user has confirmed it. */
export function useDeleteEventFromForm({
  event,
  onSuccess,
  onError,
  findMovedTime,
}: DeleteFromFormOptions): () => void {
  const visit = useVisit();
  const { openEvent, setIsDisabled } = useEventFormState();
  const closeConfirmation = useRef(noop);
  const deleteEvent = useDeleteEvent({
    onSuccess: () => {
      if (!visit.isShown()) return;
      closeConfirmation.current();
      onSuccess?.();
    },
    onError,
  });

  // Without a confirmation nothing stands between a double tap and a second, failing, deletion.
  const isDeleting = useRef(false);
  const handleDeleteEvent = useLatestCallback(async (input: DeleteEventInput, done?: () => void) => {
    // The question still takes a tap while it goes out with its page.
    if (isDeleting.current || !visit.isShown()) return done?.();
    isDeleting.current = true;
    setIsDisabled(true);
    try {
      await sendInTurn(input.uid, async () => {
        const { unanswered, unansweredUid } = openEvent;
        // To the server it is no fault when a series has no such time: nothing would be deleted, and all seem well.
        const follow = async (deletion: DeleteEventInput): Promise<DeleteEventInput> => {
          const { recurrenceID } = deletion;
          if (!unanswered || !recurrenceID) return deletion;
          const movedTime = await findMovedTime?.({ ...deletion, recurrenceID }).catch(noop);
          return { ...deletion, recurrenceID: movedTime ?? recurrenceID };
        };
        // A slow save from another page may have moved it only now.
        const { uid, calendar, recurrenceID } = openEvent.getEdit().seen;
        const place = { uid, calendar: calendar.uid, recurrenceID: input.recurrenceID && recurrenceID };
        const deletion = { ...input, ...place };
        const moved = {
          ...deletion,
          uid: unansweredUid ?? uid,
          calendar: unanswered?.shown.calendar.uid ?? calendar.uid,
        };
        return deleteEvent(await follow(deletion), await follow(moved));
      });
    } catch {
      // `onError` has been told already.
      closeConfirmation.current();
    } finally {
      isDeleting.current = false;
      setIsDisabled(false);
      done?.();
    }
  });

  const { uid, title, recurrenceID, calendar } = event;
  const canChangeSeries = event.isOrganizer || event.access === Access.FULL;
  const confirm = useDeleteEventConfirmation(
    { title, recurrenceID, canChangeSeries },
    (input, done) => void handleDeleteEvent(input, done),
  );

  return useLatestCallback(() => {
    const recurrenceRange = recurrenceID ? RecurrenceRange.ONE : null;
    closeConfirmation.current = confirm(
      { uid, recurrenceID, recurrenceRange, calendar: calendar.uid },
      calendar.type,
    );
  });
}
