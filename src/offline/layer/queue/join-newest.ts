import type { DefaultContext } from '@apollo/client/core';
import { pickBy } from 'es-toolkit';
import type { GraphqlClient } from '@/client/graphql';
import { type EventURI, FetchEvent } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { getNewestEventVariables, mergeWhole, toFormDescription, type WholeParts } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { omitTypename } from '@/foundation/plain-data';
import { markBackendSync } from '@/offline/backend/operations';
import { throwAsGraphqlClientError } from '../link/graphql-results';
import { getEventUri } from './change-subject';

/** Of a change of an event. Others have no `seen`. */
interface SentParts {
  seen?: WholeParts;
  event?: Partial<WholeParts>;
  remindersInput?: Partial<WholeParts>;
}

async function fetchNewest(client: GraphqlClient, uri: EventURI, context: DefaultContext) {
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

/**
 * Descriptions and lists are saved whole. One that has waited for the network would take away what others have put there
 * since. Fails when nobody answers: then it is not yet time for the change either.
 */
export async function joinNewest(
  client: GraphqlClient,
  variables: Record<string, unknown>,
  context: DefaultContext,
): Promise<Record<string, unknown>> {
  const { seen, event = {}, remindersInput = {} } = variables as SentParts;
  if (!seen) return variables;
  // Before a split it is still in the old series.
  const uri = getEventUri(variables);
  const ask = (recurrenceID: EventURI['recurrenceID']) =>
    fetchNewest(client, { ...uri, recurrenceID }, context);
  let newest = await ask(uri.recurrenceID);
  if (!newest && uri.recurrenceID) {
    // Others have moved it with its series. The server finds it there by its day.
    const { askForMovedTime } = await import('@/offline/backend/recurrence/find-moved-time');
    newest = await askForMovedTime(uri.recurrenceID, getAccountTimezone(), ask);
  }
  if (!newest) return variables;

  const { attaches, reminders } = newest;
  const merged = mergeWhole(
    seen,
    { ...seen, ...event, ...remindersInput },
    { description: toFormDescription(newest), attaches, reminders: reminders ?? undefined },
  );
  const renew = (parts: object) => ({ ...parts, ...pickBy(merged, (_part, name) => name in parts) });
  return { ...variables, event: renew(event), remindersInput: renew(remindersInput) };
}
