import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { refetchActiveEvents } from '@/client/models';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { checkNamed } from './check-named';
import { withdrawEvent } from './withdraw-event';

interface DeleteEventHandlers {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

/**
 * A failure, the server's or the network's, goes to `onError` and then rejects. `moved` is the event as it is called if a
 * save without an answer has moved it.
 */
export function useDeleteEvent({ onSuccess, onError }: DeleteEventHandlers = {}) {
  const client = useApolloClient();
  // An attempt ended without a verdict: the server may have done it, and only its answer be lost.
  const isUnsure = useRef(false);
  return useLatestCallback(async (event: DeleteEventInput, moved: DeleteEventInput = event) => {
    try {
      const isMoved = moved.uid !== event.uid || moved.calendar !== event.calendar;
      // If it was there, nothing may be left at its old place.
      if (isMoved && (await withdrawEvent(client, moved))) isUnsure.current = true;
      const { data } = await client.mutate({ mutation: DeleteEvent, variables: { event } });
      checkNamed(data?.deleteEvent);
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
