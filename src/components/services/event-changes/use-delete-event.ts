import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { refetchActiveEvents } from '@/client/models';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { endChanges, getReach } from '@/ui/changes';
import { checkNamed } from './check-named';

interface DeleteEventHandlers {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

/** A failure, also one to find out which event is meant, goes to `onError` and then rejects. */
export function useDeleteEvent({ onSuccess, onError }: DeleteEventHandlers = {}) {
  const client = useApolloClient();
  // An attempt ended without a verdict: the server may have done it, and only its answer be lost.
  const isUnsure = useRef(false);
  return useLatestCallback(async (event: DeleteEventInput | Promise<DeleteEventInput>) => {
    try {
      const deleted = await event;
      const { data } = await client.mutate({ mutation: DeleteEvent, variables: { event: deleted } });
      checkNamed(data?.deleteEvent);
      endChanges(getReach(deleted, deleted.recurrenceRange));
    } catch (error) {
      const refusal = getRefusalType(error);
      if (!isUnsure.current || refusal !== 'not_found') {
        isUnsure.current ||= !refusal;
        onError?.(toError(error));
        getVexor().send(['event', 'delete', 'failed']);
        throw error;
      }
    } finally {
      refetchActiveEvents(client);
    }
    getVexor().send(['event', 'delete', 'success']);
    onSuccess?.();
  });
}
