import { useApolloClient } from '@apollo/client';
import isEqual from 'fast-deep-equal';
import { useRef } from 'react';
import type { EventUpdate } from '@/components/event-form';
import { useEventFormState } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { useDeleteAttaches } from '../../attachments/use-delete-attaches';
import { describeChosenRooms } from '../../chosen-rooms';
import { useConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { type Save, sendUpdate } from './send-update';

export interface UpdateCallbacks {
  onSuccess: () => void;
  onError: (error: unknown, retry: () => void) => void;
}

export type FormStates = Pick<Save, 'base' | 'edited'>;

/** Sends one save. It never rejects: the callbacks hear how it ended. */
export function useUpdateEventFromForm({
  onSuccess,
  onError,
}: UpdateCallbacks): (update: EventUpdate, states: FormStates) => Promise<void> {
  const client = useApolloClient();
  const deleteAttaches = useDeleteAttaches();
  const { setIsDisabled, initialFormState, currentFormState } = useEventFormState();
  const eventRef = useConfroomsEventRef();
  const lastSave = useRef<Save | null>(null);
  const succeed = useLatestCallback(onSuccess);
  const fail = useLatestCallback(onError);
  // The form's own guard knows nothing of the retry button of a toast.
  const isRunning = useRef(false);

  const run: (update: EventUpdate, states: FormStates) => Promise<void> = useLatestCallback(
    async (update, states) => {
      if (isRunning.current) return;
      isRunning.current = true;
      setIsDisabled(true);
      const { updatedFields, refetchAnyway } = update;
      const { recurrenceRange } = update.event;
      const asked = { ...states, recurrenceRange, refetchAnyway };
      // Pressed once more after a failure, the button repeats the same save.
      const saveId = lastSave.current?.saveId ?? createUuid();
      const save = isEqual(lastSave.current, { ...asked, saveId })
        ? { ...asked, saveId }
        : { ...asked, saveId: createUuid() };
      lastSave.current = save;
      try {
        await sendUpdate(client, save);
        lastSave.current = null;
        // After a change of some occurrences the others still name the files.
        const isWholeEvent = (recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
        if (isWholeEvent) await deleteAttaches(initialFormState, currentFormState);
      } catch (error) {
        fail(error, () => void run(update, states));
        coreLoggerDispatchAPIError('update-event', error);
        return;
      } finally {
        isRunning.current = false;
        if (updatedFields?.includes('confrooms')) void forgetBookings(eventRef);
        setIsDisabled(false);
      }
      succeed();
      getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
    },
  );

  return run;
}
