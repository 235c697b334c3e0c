import { useRef } from 'react';
import { useUpdateEventConfirmation } from '@/components/event-form';
import { hasFormChanges } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { useLatestCallback } from '@/foundation/state/react';
import { prepareUpdate } from './prepare-update';
import { type UpdateCallbacks, useUpdateEventFromForm } from './use-update-event-from-form';

interface SubmitOptions extends UpdateCallbacks {
  /** The user closed the question about the range without an answer. */
  onCancel: () => void;
}

/** The form's save: what changed, for which occurrences, and off with it. */
export function useSubmitEventChanges({ onSuccess, onError, onCancel }: SubmitOptions) {
  const { initialFormState, currentFormState, setForceSubmit } = useEventFormState();
  const submitted = useRef({ base: initialFormState, edited: currentFormState });

  // Repeating the old save would close the page over what has been typed since.
  const retryOrSaveAnew = useLatestCallback((retry: () => void) => {
    if (hasFormChanges(submitted.current.edited, currentFormState)) setForceSubmit(true);
    else retry();
  });
  const update = useUpdateEventFromForm({
    onSuccess,
    onError: (error, retry) => onError(error, () => retryOrSaveAnew(retry)),
  });
  const confirm = useUpdateEventConfirmation(
    (confirmed) => void update(confirmed, submitted.current),
    onCancel,
  );

  return useLatestCallback(({ refetchAnyway }: { refetchAnyway?: boolean } = {}) => {
    submitted.current = { base: initialFormState, edited: currentFormState };
    confirm({ ...prepareUpdate(initialFormState, currentFormState), refetchAnyway });
  });
}
