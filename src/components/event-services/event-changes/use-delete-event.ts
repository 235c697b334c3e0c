import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { withRequestId } from '@/client/graphql';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { refetchActiveEvents } from '@/client/models';
import { sendInTurn } from '@/foundation/async';
import { toError } from '@/foundation/errors';
import { createUuid } from '@/foundation/ids';
import { useLatestCallback } from '@/foundation/state/react';
import { keepInHand } from '@/offline';
import { getVexor } from '@/telemetry/radar';
import { checkNamed } from './check-named';
import { forgetDeleted } from './forget-deleted';

interface DeleteEventHandlers {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

/** Gives where others have put the event that was refused; nothing when it is gone. Rejects when neither is why. */
type Follow = (refusal: unknown) => Promise<DeleteEventInput | undefined>;

interface DeletionRoad {
  /** Gives the event as the server has it by now. */
  locate?: () => Promise<DeleteEventInput>;
  follow?: Follow;
}

const giveUp: Follow = (refusal) => Promise.reject(refusal);

/** A failure, also one to find out which event is meant, goes to `onError` and then rejects. */
export function useDeleteEvent({ onSuccess, onError }: DeleteEventHandlers = {}) {
  const client = useApolloClient();
  // An attempt ended without a verdict: the server may have done it, and only its answer be lost.
  const isUnsure = useRef(false);

  async function send(event: DeleteEventInput, follow: Follow, requestId: string): Promise<void> {
    const context = withRequestId(requestId);
    try {
      const { data } = await client.mutate({ mutation: DeleteEvent, variables: { event }, context });
      checkNamed(data?.deleteEvent);
    } catch (error) {
      const isDone = isUnsure.current && getRefusalType(error) === 'not_found';
      const moved = isDone ? undefined : await follow(error);
      // To the old id the server would repeat its refusal.
      if (moved) return send(moved, follow, createUuid());
    }
    forgetDeleted(client, event);
  }

  return useLatestCallback(
    async (event: DeleteEventInput, { locate = async () => event, follow = giveUp }: DeletionRoad = {}) => {
      const id = createUuid();
      const change = { mutation: DeleteEvent, variables: { event } };
      const locateAndSend = async () => send(await locate(), follow, id);
      try {
        await keepInHand(
          id,
          () => change,
          () => sendInTurn(event.uid, locateAndSend),
        );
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
