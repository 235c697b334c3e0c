import type { ReactionOptions } from '@/components/event-services';
import { useEventFormState } from '@/components/form-services';
import { RecurrenceRange } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { type UpdateCallbacks, useUpdateEventFromForm } from './use-update-event-from-form';

/** An invitation has no save button: what the person has changed is saved with the answer, without a question. */
export function useSaveBeforeReaction(
  callbacks: UpdateCallbacks,
): (answer: ReactionOptions) => Promise<void> {
  const { openEvent } = useEventFormState();
  const update = useUpdateEventFromForm(callbacks);
  return useLatestCallback(({ recurrenceRange }: ReactionOptions) => {
    // Whoever answers for one time of a series invites others to that one alone.
    const isForOneTime = recurrenceRange === RecurrenceRange.ONE && openEvent.getEdit().seen.recurrenceID;
    return update({ refetchAnyway: true, ...(isForOneTime && { recurrenceRange }) });
  });
}
