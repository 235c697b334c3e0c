import { useEventFormState } from '@/components/services';
import { useLatestCallback } from '@/foundation/state/react';
import { prepareUpdate } from './prepare-update';
import { type UpdateCallbacks, useUpdateEventFromForm } from './use-update-event-from-form';

/** An invitation has no save button: reminders, colour and calendar are saved with the answer, without a question. */
export function useSaveBeforeReaction(callbacks: UpdateCallbacks): () => Promise<void> {
  const { initialFormState, currentFormState } = useEventFormState();
  const update = useUpdateEventFromForm(callbacks);
  return useLatestCallback(() =>
    update(
      { ...prepareUpdate(initialFormState, currentFormState), refetchAnyway: true },
      { base: initialFormState, edited: currentFormState },
    ),
  );
}
