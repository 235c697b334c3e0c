import { type ApolloClient, type FetchResult, gql } from '@apollo/client/core';
import { identity, once } from 'es-toolkit';
import { moveCachedEvents, SENT_ONCE, withRequestId } from '@/client/graphql';
import { getChangedInterval, refetchActiveQueries } from '@/client/models';
import { isAnyEventFieldChanged } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { addUpdateInterval, removeUpdateInterval, selectUserTimezone } from '@/ui/state';
import { checkNamed } from './check-named';
import { toUpdateOperation, type UpdateEventRequest } from './to-update-operation';

/** Saves all that an edit has changed with one mutation. Gives nothing when there was nothing to send. */
export async function updateEvent(
  client: ApolloClient<object>,
  request: UpdateEventRequest,
): Promise<FetchResult | undefined> {
  const { updatedFields, refetchAnyway, saveId, context, newCalendar, follow = identity } = request;
  const isChanged = !updatedFields || isAnyEventFieldChanged(updatedFields);
  if (!isChanged && !refetchAnyway) return undefined;

  const { text, variables } = toUpdateOperation(request, selectUserTimezone());
  // The grid holds these occurrences still until it knows their new times.
  const interval = getChangedInterval(request.uri, request.recurrenceRange);
  void addUpdateInterval(interval);
  // Only once: a retry may have put the same interval there again.
  const release = once(() => void removeUpdateInterval(interval));
  try {
    const change = text && (await follow({ mutation: gql(text), variables }));
    if (!change) return undefined;
    const answer = await client.mutate({
      ...change,
      context: { ...context, ...(saveId && { ...SENT_ONCE, ...withRequestId(saveId) }) },
    });
    // Other fields, such as the colour, may be null when all is well.
    checkNamed(answer.data && answer.data.event !== null);
    if (newCalendar) moveCachedEvents(client.cache, variables.uri, newCalendar);
    return answer;
  } catch (error) {
    release();
    throw error;
  } finally {
    // After a failure too: the server may have done the work, and only its answer be lost.
    void refetchActiveQueries(client, ['FetchEvents']).catch(noop).then(release);
  }
}
