import type { GraphqlClient } from '@/client/graphql';
import { descriptionFormat, FetchEvent, writtenFormat } from '@/client/graphql/documents';
import { mergeLines } from '@/client/models';
import { getMember, getMemberText, isString } from '@/foundation/guards';
import { markBackendSync } from '@/offline/backend/operations';
import { type Clock, waitAtMost } from '../clock';

const LONGEST_QUESTION_MS = 10_000;

/**
 * A description is saved whole. One that has waited for the network would take away what others have written there
 * since.
 */
export async function joinDescription(
  client: GraphqlClient,
  clock: Clock,
  variables: Record<string, unknown>,
): Promise<Record<string, unknown>> {
  const { seenDescription: seen, event } = variables;
  const written = getMember(event, 'description');
  if (!isString(seen) || !isString(written)) return variables;

  // Before a split it is still in the old series.
  const uri = variables.oldUri ?? variables.uri;
  const question = client.query({
    query: FetchEvent,
    variables: markBackendSync({
      eventUID: getMemberText(uri, 'uid'),
      calendarUID: getMemberText(uri, 'calendar'),
      recurrentID: getMemberText(uri, 'recurrenceID') || null,
      firstAttendees: 1,
      ...descriptionFormat,
    }),
    fetchPolicy: 'no-cache',
  });
  const newest = (await waitAtMost(clock, LONGEST_QUESTION_MS, question))?.data.event;
  // The form has shown any other format in its own.
  if (newest?.descType !== writtenFormat.descType) return variables;
  const description = mergeLines(seen, written, newest.description);
  return { ...variables, event: { ...Object(event), description } };
}
