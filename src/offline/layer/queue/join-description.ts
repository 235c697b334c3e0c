import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { FetchEvent, writtenFormat } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { getNewestEventVariables, mergeLines } from '@/client/models';
import { getMember, getMemberText, isString } from '@/foundation/guards';
import { markBackendSync } from '@/offline/backend/operations';

/**
 * A description is saved whole. One that has waited for the network would take away what others have written there
 * since. Fails when nobody answers: then it is not yet time for the change either.
 */
export async function joinDescription(
  client: GraphqlClient,
  variables: Record<string, unknown>,
  context: DefaultContext,
): Promise<Record<string, unknown>> {
  const { seenDescription: seen, event } = variables;
  const written = getMember(event, 'description');
  if (!isString(seen) || !isString(written)) return variables;

  // Before a split it is still in the old series.
  const uri = variables.oldUri ?? variables.uri;
  const question = client.query({
    query: FetchEvent,
    variables: markBackendSync(
      getNewestEventVariables({
        uid: getMemberText(uri, 'uid'),
        calendar: getMemberText(uri, 'calendar'),
        recurrenceID: getMemberText(uri, 'recurrenceID') || null,
      }),
    ),
    fetchPolicy: 'no-cache',
    errorPolicy: 'all',
    context,
  });
  const answer = await question.catch((error: unknown) => {
    // That the event is gone, say, is no verdict on the change: an earlier attempt may have split the series.
    if (!getRefusalType(error)) throw error;
  });
  const newest = answer?.data?.event;
  // The form has shown any other format in its own.
  if (newest?.descType !== writtenFormat.descType) return variables;
  const description = mergeLines(seen, written, newest.description);
  return { ...variables, event: { ...Object(event), description } };
}
