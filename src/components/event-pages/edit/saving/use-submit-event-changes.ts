import { useEffect, useRef } from 'react';
import { useUpdateEventConfirmation } from '@/components/event-form';
import { followSeries, hasFormChanges, type OpenEvent } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { runWhenIdle } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { loadSeriesCode } from './change-series';
import { prepareUpdate } from './prepare-update';
import { type UpdateCallbacks, useUpdateEventFromForm } from './use-update-event-from-form';

/** The form's save: what changed, for which occurrences, and off with it. */
export function useSubmitEventChanges(canChangeSeries: boolean, { onSuccess, onError }: UpdateCallbacks) {
  const { openEvent, initialFormState, setForceSubmit } = useEventFormState();
  const visit = useVisit();
  const isSeries = Boolean(initialFormState.recurrenceID) || initialFormState.recurrence.freq !== 'never';
  useEffect(() => {
    if (isSeries) runWhenIdle(loadSeriesCode).catch(noop);
  }, [isSeries]);

  const update = useUpdateEventFromForm({
    onSuccess,
    onError: (error, save) => {
      const sent = openEvent.getShown();
      // What has been typed since may raise questions of its own.
      const retryShown = () =>
        visit.isShown() && hasFormChanges(sent, openEvent.getShown()) ? setForceSubmit(true) : save.retry?.();
      return onError(error, { ...save, retry: save.retry && retryShown });
    },
  });
  const asked = useRef<OpenEvent['asked']>(undefined);
  const confirm = useUpdateEventConfirmation(canChangeSeries, ({ event, refetchAnyway }) => {
    openEvent.asked ??= asked.current;
    void update({ recurrenceRange: event.recurrenceRange, refetchAnyway });
  });

  return useLatestCallback(({ refetchAnyway }: { refetchAnyway?: boolean } = {}) => {
    const { seen, shown } = openEvent.getEdit();
    // Others may go on before the answer.
    asked.current = followSeries(seen);
    // For what is on its way they have been asked, but the same may be wanted for other times.
    const sent = openEvent.isBeingSaved ? openEvent.getSaved() : seen;
    const before = hasFormChanges(sent, shown) ? sent : seen;
    // A save may have moved the series: then its name says nothing of the day that the form has seen.
    const isRenamed = openEvent.isBeingSaved || openEvent.unanswered;
    const known = isRenamed ? { ...before, recurrenceID: null } : before;
    confirm({ ...prepareUpdate(known, shown), refetchAnyway });
  });
}
