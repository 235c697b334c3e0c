import { useApolloClient } from '@apollo/client';
import type { ReactionOptions } from '@/components/event-services';
import { useEventFormState } from '@/components/form-services';
import { RecurrenceRange } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { keepSave, type UpdateCallbacks, useUpdateEventFromForm } from './use-update-event-from-form';

export interface SaveWithAnswer {
  save: (answer: ReactionOptions) => Promise<void>;
  /** From the tap on: the work gives the answer first, and then saves. */
  keep: (answer: ReactionOptions & { requestId: string }, work: () => Promise<void>) => Promise<void>;
}

/** Of what is saved with that answer. */
const toSaveId = (requestId: string) => `${requestId}-edit`;

/** An invitation has no save button: what the person has changed is saved with the answer, without a question. */
export function useSaveBeforeReaction(callbacks: UpdateCallbacks): SaveWithAnswer {
  const client = useApolloClient();
  const { openEvent } = useEventFormState();
  const update = useUpdateEventFromForm(callbacks);
  const toChoice = ({ recurrenceRange }: ReactionOptions) => {
    // Whoever answers for one time of a series invites others to that one alone.
    const isForOneTime = recurrenceRange === RecurrenceRange.ONE && openEvent.getEdit().seen.recurrenceID;
    return { refetchAnyway: true, ...(isForOneTime && { recurrenceRange }) };
  };
  return {
    save: useLatestCallback((answer) =>
      update(toChoice(answer), answer.requestId && toSaveId(answer.requestId)),
    ),
    keep: (answer, work) => keepSave(client, openEvent, toChoice(answer), toSaveId(answer.requestId), work),
  };
}
