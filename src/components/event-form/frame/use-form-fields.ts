import { debounce } from 'es-toolkit';
import { useCallback, useEffect, useMemo, useSyncExternalStore } from 'react';
import type { EventFormState, SetEventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { DEBOUNCE_FORM_STATE } from '@/config/constants';

/** The form as it is at every key. */
export function useTypedState(): EventFormState {
  const { openEvent } = useEventFormState();
  return useSyncExternalStore(openEvent.subscribe, openEvent.getShown);
}

/** What the fields show and change. Everybody else follows after a pause, so that a key redraws the fields alone. */
export function useFormFields() {
  const { openEvent } = useEventFormState();
  const state = useTypedState();
  const restLater = useMemo(() => debounce(openEvent.rest, DEBOUNCE_FORM_STATE), [openEvent]);
  useEffect(() => restLater.cancel, [restLater]);

  const setState = useCallback<SetEventFormState>(
    (update) => {
      openEvent.change(update);
      restLater();
    },
    [openEvent, restLater],
  );
  return { state, setState };
}
