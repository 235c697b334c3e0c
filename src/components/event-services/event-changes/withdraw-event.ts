import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { CalendarsListQuery, DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import type { CreateAttempt } from '@/components/form-model';
import { sendInTurn } from '@/foundation/async';
import { checkNamed } from './check-named';
import { readVerdict } from './read-verdict';

/** Where the server has put an event that was sent before the form knew any calendar. */
async function fetchDefaultCalendar(): Promise<string> {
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

/**
 * The same for the attempts at a new event. One that is still on its way is waited for, and what somebody has gone on with since
 * stays.
 */
export async function withdrawAttempts(
  client: Pick<GraphqlClient, 'mutate' | 'query'>,
  attempts: readonly CreateAttempt[],
): Promise<void> {
  const withdraw = async (attempt: CreateAttempt) => {
    const { hasGoneOn } = await import('./has-gone-on');
    const { uid, content } = attempt;
    const calendar = attempt.calendar || (await fetchDefaultCalendar());
    if (!(await hasGoneOn(client, { uid, calendar, content })))
      await withdrawEvent(client, { uid, calendar });
  };
  await Promise.all(attempts.map((attempt) => sendInTurn(attempt.uid, () => withdraw(attempt))));
}
