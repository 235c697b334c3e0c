import { useApolloClient } from '@apollo/client';
import isEqual from 'fast-deep-equal';
import { useRef } from 'react';
import { getRefusalType } from '@/client/http';
import {
  type EventEdit,
  type EventFormField,
  getChangedFormFields,
  isAttendeesChanged,
  type OpenEvent,
} from '@/components/form-model';
import { sendInTurn, useEventFormState } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { deleteRemovedFiles } from '../../attachments/clean-up-files';
import { describeChosenRooms } from '../../chosen-rooms';
import { useConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { isInPlace, tellOtherForms } from './open-forms';
import { type Save, sendUpdate } from './send-update';
import { takeNewest } from './take-newest';

export interface UpdateCallbacks {
  /** All changes are saved, and the page still shows. */
  onSuccess: () => void;
  /** The retry works also when the page has been left. */
  onError: (error: unknown, retry: () => void) => void;
}

export type SaveChoice = Pick<Save, 'recurrenceRange' | 'refetchAnyway'>;

/** The saves of each event, the last one first. */
const saves = new Map<string, StartedSave[]>();

interface StartedSave {
  /** Of a save of one time of a series alone. */
  recurrenceID?: string | null;
  fields: readonly EventFormField[];
}

/** They are sent together. */
const TIME_FIELDS: readonly EventFormField[] = ['from', 'to', 'fullDay', 'recurrence'];

function isSameChanged({ fields }: StartedSave, later: StartedSave): boolean {
  const changed = fields.some((field) => TIME_FIELDS.includes(field)) ? [...fields, ...TIME_FIELDS] : fields;
  // Guests are sent one by one: those of one save replace none of the other's.
  return later.fields.some((field) => changed.includes(field) && !isAttendeesChanged([field]));
}

/** Whether the same was saved once more: the retry of the older save would bring its old words back. */
function isOvertaken(uid: string, save: StartedSave): boolean {
  const all = saves.get(uid) ?? [];
  return all
    .slice(0, all.indexOf(save))
    .filter((later) => !save.recurrenceID || !later.recurrenceID || later.recurrenceID === save.recurrenceID)
    .some((later) => isSameChanged(save, later));
}

/**
 * The last save of an open event as long as it has no answer: the server may have it. The save button has to know of one
 * that went along with the answer to an invitation.
 */
const unanswered = new WeakMap<OpenEvent, Save>();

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

  async function send(save: Save): Promise<void> {
    const earlier = unanswered.get(openEvent);
    unanswered.set(openEvent, save);
    openEvent.isSent = true;
    try {
      const saved = await sendUpdate(client, save);
      openEvent.markSaved({ seen: save.base, shown: save.edited }, saved);
      tellOtherForms(openEvent, save.base, saved);
      unanswered.delete(openEvent);
    } catch (error) {
      // After any other failure the server may have it all the same, as it may have the save that this one replaced.
      if (getRefusalType(error)) {
        if (earlier && earlier !== save) unanswered.set(openEvent, earlier);
        else unanswered.delete(openEvent);
      }
      throw error;
    }
  }

  async function saveEdit(choice: SaveChoice): Promise<EventEdit> {
    const earlier = unanswered.get(openEvent);
    // Where nobody was asked, it goes where the lost one went: to put back what that one may have changed.
    const recurrenceRange = choice.recurrenceRange ?? earlier?.recurrenceRange;
    // Whoever is asked again may want other occurrences changed this time. And where the event was, there is none.
    const isForSame =
      earlier?.recurrenceRange === recurrenceRange &&
      (!earlier || isInPlace(earlier.base, openEvent.getEdit().seen));
    const isRepeat = isForSame && isEqual(earlier?.edited, openEvent.getShown());
    // Who has typed on since a save was lost saves that one first, under its own name: the server may have it.
    if (earlier && isForSame && !isRepeat) await send(earlier);
    if (!isRepeat) await takeNewest(client, openEvent);
    const edit = openEvent.getEdit();
    const { seen: base, shown: edited } = edit;
    await send(
      earlier && isRepeat ? earlier : { ...choice, recurrenceRange, base, edited, saveId: createUuid() },
    );
    return edit;
  }

  const save = useLatestCallback(async (choice: SaveChoice): Promise<void> => {
    // The form's own guard knows nothing of the retry button of a toast.
    if (isRunning.current) return;
    isRunning.current = true;
    setIsDisabled(true);
    const { seen, shown } = openEvent.getEdit();
    const isAlone = choice.recurrenceRange === RecurrenceRange.ONE;
    const started = {
      recurrenceID: isAlone ? seen.recurrenceID : null,
      fields: getChangedFormFields(seen, shown),
    };
    saves.set(seen.uid, [started, ...(saves.get(seen.uid) ?? [])]);
    try {
      const edit = await sendInTurn(seen.uid, () => saveEdit(choice));
      // After a change of some occurrences the others still name the files.
      const isWholeEvent = (choice.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
      if (isWholeEvent) await deleteRemovedFiles(edit);
    } catch (error) {
      const failed = openEvent.getEdit();
      onError(error, () => {
        if (isOvertaken(seen.uid, started)) return;
        // Who has left the page has given up what they typed after this.
        if (!visit.isShown()) openEvent.returnTo(failed);
        void save(choice);
      });
      coreLoggerDispatchAPIError('update-event', error);
      return;
    } finally {
      isRunning.current = false;
      const { recurrenceRange, saveId } = unanswered.get(openEvent) ?? {};
      openEvent.unansweredUid = recurrenceRange === RecurrenceRange.FOLLOWING ? saveId : undefined;
      if (!isEqual(seen.confrooms, shown.confrooms)) void forgetBookings(eventRef);
      setIsDisabled(false);
    }
    if (visit.isShown() && !openEvent.hasChanges()) onSuccess();
    getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
  });
  return save;
}
