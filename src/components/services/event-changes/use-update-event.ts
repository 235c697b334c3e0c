import { type FetchResult, gql } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { once } from 'es-toolkit';
import { useCallback } from 'react';
import { getChangedInterval, refetchActiveQueries } from '@/client/models';
import { addUpdateInterval, removeUpdateInterval, selectUserTimezone } from '@/client/state';
import { isAnyEventFieldChanged } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { toUpdateOperation, type UpdateEventRequest } from './to-update-operation';

/** Saves all that an edit has changed with one mutation. Gives nothing when there was nothing to send. */
export function useUpdateEvent(): (request: UpdateEventRequest) => Promise<FetchResult | undefined> {
  const client = useApolloClient();
  return useCallback(
    async (request) => {
      const { updatedFields, refetchAnyway, options } = request;
      const isChanged = !updatedFields || isAnyEventFieldChanged(updatedFields);
      if (!isChanged && !refetchAnyway) return undefined;

      const operation = isChanged ? toUpdateOperation(request, selectUserTimezone()) : undefined;
      // The grid holds these occurrences still until it knows their new times.
      const interval = getChangedInterval(request.uri, request.recurrenceRange);
      void addUpdateInterval(interval);
      // Only once: a retry may have put the same interval there again.
      const release = once(() => void removeUpdateInterval(interval));
      try {
        if (!operation?.text) return undefined;
        return await client.mutate({
          mutation: gql(operation.text),
          variables: operation.variables,
          ...options,
        });
      } catch (error) {
        release();
        throw error;
      } finally {
        // After a failure too: the fields before the failed one have been applied.
        void refetchActiveQueries(client, ['FetchEvents']).catch(noop).then(release);
      }
    },
    [client],
  );
}
