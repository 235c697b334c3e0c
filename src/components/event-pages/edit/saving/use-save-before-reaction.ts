import { useLatestCallback } from '@/foundation/state/react';
import { type UpdateCallbacks, useUpdateEventFromForm } from './use-update-event-from-form';

/** An invitation has no save button: reminders, colour and calendar are saved with the answer, without a question. */
export function useSaveBeforeReaction(callbacks: UpdateCallbacks): () => Promise<void> {
  const update = useUpdateEventFromForm(callbacks);
  return useLatestCallback(() => update({ refetchAnyway: true }));
}
