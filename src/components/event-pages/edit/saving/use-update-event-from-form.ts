import { useApolloClient } from '@apollo/client';
import isEqual from 'fast-deep-equal';
import { useRef } from 'react';
import { getRefusalType } from '@/client/http';
import { type EventEdit, type EventSave, listChangedFields } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { sendInTurn } from '@/foundation/async';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { startAttempt } from '@/ui/toasts';
import { deleteRemovedFiles } from '../../attachments/clean-up-files';
import { describeChosenRooms } from '../../chosen-rooms';
import { useConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { isInPlace, tellOtherForms } from './open-forms';
import { sendUpdate } from './send-update';
import { takeNewest } from './take-newest';

export interface UpdateCallbacks {
  /** All changes are saved, and the page still shows. */
  onSuccess: () => void;
  /** The retry works also when the page has been left. There is none when it would undo a newer change. */
  onError: (error: unknown, retry?: () => void) => void;
}

export type SaveChoice = Pick<EventSave, 'recurrenceRange' | 'refetchAnyway'>;

/**
 * Saves what the person has changed. The save belongs to the event, not to its page: that one may be left meanwhile,
 * and then no other page hears of it. It never rejects: the callbacks hear how it ended.
 */
export function useUpdateEventFromForm({
  onSuccess,
  onError,
}: UpdateCallbacks): (choice: SaveChoice) => Promise<void> {
  const client = useApolloClient();
  const { openEvent, setIsDisabled } = useEventFormState();
  const eventRef = useConfroomsEventRef();
  const visit = useVisit();
  const isRunning = useRef(false);

  async function send(save: EventSave): Promise<void> {
    try {
      const saved = await sendUpdate(client, save);
      openEvent.unanswered = undefined;
      openEvent.markSaved(save, saved);
      tellOtherForms(openEvent, save.seen, saved);
    } catch (error) {
      // After any other failure the server may have it all the same, as it may have the save that this one replaced.
      if (!getRefusalType(error)) openEvent.unanswered = save;
      else if (openEvent.unanswered === save) openEvent.unanswered = undefined;
      throw error;
    }
  }

  async function saveEdit(choice: SaveChoice): Promise<EventEdit> {
    const earlier = openEvent.unanswered;
    // Where nobody was asked, it goes where the lost one went: to put back what that one may have changed.
    const recurrenceRange = choice.recurrenceRange ?? earlier?.recurrenceRange;
    // Whoever is asked again may want other occurrences changed this time. And where the event was, there is none.
    const isForSame =
      earlier?.recurrenceRange === recurrenceRange &&
      (!earlier || isInPlace(earlier.seen, openEvent.getEdit().seen));
    const isRepeat = isForSame && isEqual(earlier?.shown, openEvent.getShown());
    await takeNewest(client, openEvent);
    // Who has typed on since a save was lost saves that one first, under its own name: the server may have it.
    if (openEvent.unanswered && isForSame && !isRepeat) await send(openEvent.unanswered);
    const edit = openEvent.getEdit();
    const repeated = isRepeat ? openEvent.unanswered : undefined;
    await send(repeated ?? { ...choice, recurrenceRange, ...edit, saveId: createUuid() });
    // If the server had it, the newest copy no longer names the files that it has taken off.
    return isRepeat && earlier ? earlier : edit;
  }

  const save = useLatestCallback(async (choice: SaveChoice, isLateRetry = false): Promise<void> => {
    // The form's own guard knows nothing of the retry button of a toast.
    if (isRunning.current) return;
    isRunning.current = true;
    setIsDisabled(true);
    const { seen, shown } = openEvent.getEdit();
    if (!isLateRetry) {
      const { uid } = seen;
      // Where nobody was asked, only the open time changes.
      const recurrenceID = choice.recurrenceRange === RecurrenceRange.ALL ? null : seen.recurrenceID;
      const isWithFollowing = choice.recurrenceRange === RecurrenceRange.FOLLOWING;
      const fields = listChangedFields(seen, shown);
      openEvent.overtaken = startAttempt(fields, { uid, recurrenceID, isWithFollowing });
    }
    const { overtaken } = openEvent;
    try {
      const edit = await sendInTurn(seen.uid, () => saveEdit(choice));
      // After a change of some occurrences the others still name the files.
      const isWholeEvent = (choice.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
      if (isWholeEvent) await deleteRemovedFiles(edit);
    } catch (error) {
      const failed = openEvent.getEdit();
      onError(error, () => {
        if (visit.isShown()) return void save(choice);
        // A newer save of the form had all that was still wanted of this one.
        if (openEvent.overtaken !== overtaken) return;
        if (overtaken?.inPart.size) return onError(error);
        // Who has left the page has given up what they typed after this.
        openEvent.returnTo(failed);
        void save(choice, true);
      });
      coreLoggerDispatchAPIError('update-event', error);
      return;
    } finally {
      isRunning.current = false;
      if (!isEqual(seen.confrooms, shown.confrooms)) void forgetBookings(eventRef);
      setIsDisabled(false);
    }
    if (visit.isShown() && !openEvent.hasChanges()) onSuccess();
    getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
  });
  return save;
}
