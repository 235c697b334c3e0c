import { useApolloClient } from '@apollo/client';
import isEqual from 'fast-deep-equal';
import { useRef } from 'react';
import { type EventSave, listChangedFields, type SaveChoice, saveChanges } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { sendInTurn } from '@/foundation/async';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { startAttempt } from '@/ui/toasts';
import { deleteRemovedFiles } from '../../attachments/clean-up-files';
import { describeChosenRooms } from '../../chosen-rooms';
import { getConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { tellOtherForms } from './open-forms';
import { sendUpdate } from './send-update';
import { takeNewest } from './take-newest';
import { updateEarlier } from './update-earlier';

export interface UpdateCallbacks {
  /** All changes are saved, and the page still shows. */
  onSuccess: () => void;
  /** The retry works also when the page has been left. There is none when it would undo a newer change. */
  onError: (error: unknown, retry?: () => void) => void;
}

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
  const visit = useVisit();
  const isRunning = useRef(false);

  const roads = {
    takeNewest: () => takeNewest(client, openEvent),
    async send(save: EventSave) {
      const saved = await sendUpdate(client, save);
      tellOtherForms(openEvent, save.seen, saved);
      return saved;
    },
    sendEarlier: () => updateEarlier(client, openEvent),
  };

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
      const edit = await sendInTurn(seen.uid, () => saveChanges(openEvent, choice, roads));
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
      setIsDisabled(false);
    }
    if (!isEqual(seen.confrooms, shown.confrooms))
      void forgetBookings(getConfroomsEventRef(openEvent.getEdit().seen));
    if (visit.isShown() && !openEvent.hasChanges()) onSuccess();
    getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
  });
  return save;
}
