import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import {
  type EventURI,
  FetchEvent,
  FetchEvents,
  type FetchEventsVariables,
} from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type EventClient, getNewestEventVariables } from '@/client/models';
import { omitTypename } from '@/foundation/plain-data';
import { markBackendSync, markOfflineOnly } from '@/offline/backend/operations';
import { type Clock, waitAtMost } from '../clock';
import { throwAsGraphqlClientError } from '../link/graphql-results';

/** A silent database holds up no change: where the time is now can be found without it, if less surely. */
const KNOWN_WAIT_MS = 3000;

/** From the server. Nothing when that has none. */
export async function fetchNewest(client: GraphqlClient, uri: EventURI, context: DefaultContext) {
  try {
    const result = await client.query({
      query: FetchEvent,
      variables: markBackendSync(getNewestEventVariables(uri)),
      fetchPolicy: 'no-cache',
      errorPolicy: 'all',
      context,
    });
    if (result.errors?.length && !result.data?.event) throwAsGraphqlClientError(result);
    return omitTypename(result.data?.event);
  } catch (error) {
    // That the event is gone, say, is no verdict on the change: an earlier attempt may have split the series.
    if (!getRefusalType(error)) throw error;
  }
}

/** The device's own copy knows nothing of what others have moved. */
export const toServerClient = (client: GraphqlClient, context: DefaultContext): EventClient => ({
  query: (options) =>
    client.query({
      ...options,
      variables: markBackendSync(Object.assign({}, options.variables)),
      fetchPolicy: 'no-cache',
      context,
    }),
});

/** As the device had it when the change was made. Null when it had none, nothing when its database is silent. */
export function readKnown(client: GraphqlClient, clock: Clock, uri: EventURI) {
  const variables = { ...getNewestEventVariables(uri), ...markOfflineOnly() };
  const answer = client.query({ query: FetchEvent, variables, fetchPolicy: 'no-cache' });
  const known = answer.then(
    ({ data }) => data.event ?? null,
    (error: unknown) => {
      if (!getRefusalType(error)) throw error;
      return null;
    },
  );
  return waitAtMost(clock, KNOWN_WAIT_MS, known);
}

/** The same of all that the device had on a day. */
export function readKnownDay(client: GraphqlClient, clock: Clock, day: FetchEventsVariables) {
  const variables = { ...day, ...markOfflineOnly() };
  const answer = client.query({ query: FetchEvents, variables, fetchPolicy: 'no-cache' });
  return waitAtMost(
    clock,
    KNOWN_WAIT_MS,
    answer.then(({ data }) => data.events),
  );
}
