import { useApolloClient } from '@apollo/client';
import { useRef, useState } from 'react';
import type { EventUpdate } from '@/components/event-form';
import { useEventFormState, useUpdateEvent } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { getUserTimezone } from '@/config/user-time';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { useDeleteAttaches } from '../../attachments/use-delete-attaches';
import { describeChosenRooms } from '../../chosen-rooms';
import { useConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { continueCount } from './continue-count';
import { moveSeriesStart } from './move-series-start';

export interface UpdateCallbacks {
  onSuccess: () => void;
  onError: (error: unknown, retry: () => void) => void;
}

/** Sends one save. It never rejects: the callbacks hear how it ended. */
export function useUpdateEventFromForm({
  onSuccess,
  onError,
}: UpdateCallbacks): (update: EventUpdate) => Promise<void> {
  const client = useApolloClient();
  const updateEvent = useUpdateEvent();
  const deleteAttaches = useDeleteAttaches();
  const { setIsDisabled, initialFormState, currentFormState } = useEventFormState();
  const eventRef = useConfroomsEventRef();
  const [newSeriesUid] = useState(() => createUuid());
  const succeed = useLatestCallback(onSuccess);
  const fail = useLatestCallback(onError);
  // The form's own guard knows nothing of the retry button of a toast.
  const isRunning = useRef(false);

  const run: (update: EventUpdate) => Promise<void> = useLatestCallback(async (update: EventUpdate) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsDisabled(true);
    const { updatedFields, refetchAnyway } = update;
    try {
      // The account's zone may not have come yet.
      const timezone = getUserTimezone() || new Intl.DateTimeFormat().resolvedOptions().timeZone;
      const event = await moveSeriesStart(client, update.event, timezone);
      const input = await continueCount(client, { ...update, event }, timezone);
      await updateEvent({ ...input, updatedFields, refetchAnyway, newSeriesUid });
      // After a change of some occurrences the others still name the files.
      const isWholeEvent = (input.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
      if (isWholeEvent) await deleteAttaches(initialFormState, currentFormState);
    } catch (error) {
      fail(error, () => void run(update));
      coreLoggerDispatchAPIError('update-event', error);
      return;
    } finally {
      isRunning.current = false;
      if (updatedFields?.includes('confrooms')) void forgetBookings(eventRef);
      setIsDisabled(false);
    }
    succeed();
    getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
  });

  return run;
}
