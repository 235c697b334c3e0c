import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { refetchActiveEvents } from '@/client/models';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { checkNamed } from './check-named';
import { forgetDeleted } from './forget-deleted';

interface DeleteEventHandlers {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

/** A failure, also one to find out which event is meant, goes to `onError` and then rejects. */
export function useDeleteEvent({ onSuccess, onError }: DeleteEventHandlers = {}) {
  const client = useApolloClient();
  // An attempt ended without a verdict: the server may have done it, and only its answer be lost.
  const isUnsure = useRef(false);

  async function send(event: DeleteEventInput): Promise<void> {
    try {
      const { data } = await client.mutate({ mutation: DeleteEvent, variables: { event } });
      checkNamed(data?.deleteEvent);
    } catch (error) {
      if (!isUnsure.current || getRefusalType(error) !== 'not_found') throw error;
    }
    forgetDeleted(client, event);
  }

  return useLatestCallback(async (event: DeleteEventInput | Promise<DeleteEventInput>) => {
    try {
      await send(await event);
    } catch (error) {
      isUnsure.current ||= !getRefusalType(error);
      onError?.(toError(error));
      getVexor().send(['event', 'delete', 'failed']);
      throw error;
    } finally {
      refetchActiveEvents(client);
    }
    getVexor().send(['event', 'delete', 'success']);
    onSuccess?.();
  });
}
