import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { CalendarsListQuery, DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import type { CreateAttempt } from '@/components/form-model';
import { sendInTurn } from '@/foundation/async';
import { checkNamed } from './check-named';
import { readVerdict } from './read-verdict';

/** Where the server has put an event that was sent before the form knew any calendar. */
export async function fetchDefaultCalendar(): Promise<string> {
  const { data } = await (await getApolloClient()).query({ query: CalendarsListQuery });
  return data.calendars.find(({ isDefault }) => isDefault)?.uid ?? '';
}

/** Deletes an event that a request without an answer may have made. Mostly there is none, and the server says so. */
export async function withdrawEvent(
  client: Pick<GraphqlClient, 'mutate'>,
  event: DeleteEventInput,
): Promise<void> {
  const calendar = event.calendar || (await fetchDefaultCalendar());
  const { data, error } = await readVerdict(
    client.mutate({
      mutation: DeleteEvent,
      variables: { event: { ...event, calendar } },
      errorPolicy: 'all',
      refetchQueries: ['FetchEvents'],
    }),
  );
  if (!error) checkNamed(data?.deleteEvent);
  else if (!getRefusalType(error)) throw error;
}

/** The same for the attempts at a new event, some of which a draft may have kept. One that is still on its way is waited for. */
export async function withdrawAttempts(
  client: Pick<GraphqlClient, 'mutate' | 'query'>,
  attempts: readonly CreateAttempt[],
  ofDraft: readonly CreateAttempt[] = [],
): Promise<void> {
  const { withdrawAttempt } = await import('./withdraw-attempt');
  await Promise.all(
    attempts.map((attempt) =>
      sendInTurn(attempt.uid, () => withdrawAttempt(client, attempt, ofDraft.includes(attempt))),
    ),
  );
}
