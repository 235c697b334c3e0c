import type { ApolloClient, Reference } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import { removeCachedEvents } from '@/client/graphql';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { refetchActiveEvents } from '@/client/models';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { endChanges, getReach, isInside } from '@/ui/changes';
import { checkNamed } from './check-named';

interface DeleteEventHandlers {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

/** The answers that would take it off the screens may not come for long. */
function forgetDeleted({ cache }: ApolloClient<object>, deleted: DeleteEventInput): void {
  const reach = getReach(deleted, deleted.recurrenceRange);
  endChanges(reach);
  removeCachedEvents(cache, (event, readField) => {
    const uid = readField<string>('uid', event) ?? '';
    const time = { uid, recurrenceID: readField<string>('recurrenceID', event) };
    const calendar = readField('uid', readField<Reference>('calendar', event));
    return calendar === deleted.calendar && isInside(getReach(time), reach);
  });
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
