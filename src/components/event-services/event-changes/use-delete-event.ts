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

/** Gives where others have put the event that was refused; nothing when it is gone. Rejects when neither is why. */
type Follow = (refusal: unknown) => Promise<DeleteEventInput | undefined>;

const giveUp: Follow = (refusal) => Promise.reject(refusal);

/** A failure, also one to find out which event is meant, goes to `onError` and then rejects. */
export function useDeleteEvent({ onSuccess, onError }: DeleteEventHandlers = {}) {
  const client = useApolloClient();
  // An attempt ended without a verdict: the server may have done it, and only its answer be lost.
  const isUnsure = useRef(false);

  async function send(event: DeleteEventInput, follow: Follow): Promise<void> {
    try {
      const { data } = await client.mutate({ mutation: DeleteEvent, variables: { event } });
      checkNamed(data?.deleteEvent);
    } catch (error) {
      const isDone = isUnsure.current && getRefusalType(error) === 'not_found';
      const moved = isDone ? undefined : await follow(error);
      if (moved) return send(moved, follow);
    }
    forgetDeleted(client, event);
  }

  return useLatestCallback(
    async (event: DeleteEventInput | Promise<DeleteEventInput>, follow: Follow = giveUp) => {
      try {
        await send(await event, follow);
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
    },
  );
}
