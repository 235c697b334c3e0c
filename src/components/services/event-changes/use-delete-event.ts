import { useApolloClient } from '@apollo/client/react';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { refetchActiveEvents } from '@/client/models';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';

interface DeleteEventHandlers {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

/** A failure, the server's or the network's, goes to `onError` and then rejects. */
export function useDeleteEvent({ onSuccess, onError }: DeleteEventHandlers = {}) {
  const client = useApolloClient();
  return useLatestCallback(async (event: DeleteEventInput, refetchEvents: boolean = false) => {
    const answer = await client
      .mutate({ mutation: DeleteEvent, variables: { event } })
      .catch((error: unknown) => {
        onError?.(toError(error));
        getVexor().send(['event', 'delete', 'failed']);
        throw error;
      });
    getVexor().send(['event', 'delete', 'success']);
    if (refetchEvents) refetchActiveEvents(client);
    if (answer.data) onSuccess?.();
    return answer;
  });
}
