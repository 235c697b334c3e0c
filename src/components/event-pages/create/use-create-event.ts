import { useApolloClient } from '@apollo/client';
import { useRef, useState } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { useLatestCallback } from '@/foundation/state/react';
import { EFormRadarNames, ERadarTFeatures, getVexor } from '@/telemetry/radar';
import { selectUserTimezone } from '@/ui/state';
import { buildCreateEventInput } from './build-create-event-input';
import { createEventSender } from './create-event-sender';
import { type CreateFormMetrics, reportCreated } from './create-statistics';
import { useTasksCalendarInterceptor } from './use-tasks-calendar-interceptor';

interface CreateEventOptions {
  metrics: CreateFormMetrics;
  onSuccess: (state: EventFormState) => void;
  onError: (error: unknown, retry: () => void) => void;
}

/** Makes an event of what the form holds at the time of the call. It goes on when the form has been left. */
export function useCreateEvent({ metrics, onSuccess, onError }: CreateEventOptions) {
  const client = useApolloClient();
  const { openEvent, setCurrentFormState, source, setIsDisabled } = useEventFormState();
  const [send] = useState(() =>
    createEventSender(client, {
      initial: openEvent.getShown().unansweredAttempts,
      onAttempts: (unansweredAttempts) => setCurrentFormState((state) => ({ ...state, unansweredAttempts })),
    }),
  );
  const { interceptTask } = useTasksCalendarInterceptor();
  // The form's own guard knows nothing of the retry button of a toast. After a success it stays up: there is nothing more to make.
  const isTaken = useRef(false);

  const createEvent: () => Promise<void> = useLatestCallback(async () => {
    if (isTaken.current) return;
    isTaken.current = true;
    openEvent.isSent = true;
    setIsDisabled(true);
    const edit = openEvent.getEdit();
    try {
      const sent = await interceptTask(edit.shown);
      reportCreated(await send(buildCreateEventInput(sent, selectUserTimezone())), metrics);
    } catch (error) {
      isTaken.current = false;
      setIsDisabled(false);
      onError(error, () => void createEvent());
      if (source)
        getVexor().sendImmediately(EFormRadarNames.rejectForm(ERadarTFeatures.CREATE_FORM), { i: source });
      return;
    }
    openEvent.markSaved(edit);
    onSuccess(edit.shown);
  });

  return { createEvent };
}
