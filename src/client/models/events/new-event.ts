import type { ApolloCache } from '@apollo/client/core';
import { getApolloClient, noteChange } from '@/client/graphql';
import { type CreateEventAnswer, FetchEvents } from '@/client/graphql/documents';
import { getEmailScopedKey } from '@/client/user';
import { getEventsVariables } from './events-variables';

type NewEvent = NonNullable<CreateEventAnswer['createEvent']>;

/** Other accounts may have web views of their own. Nothing where the system is too old for it. */
const openChannel = () =>
  'BroadcastChannel' in window ? new BroadcastChannel(getEmailScopedKey('new-event', true)) : undefined;

function show(cache: ApolloCache<unknown>, event: NewEvent): void {
  const { from, to, recurrence } = event;
  // An answer that is cut off after the first event says nothing of others.
  const variables = getEventsVariables({ from: new Date(from), to: new Date(to), first: 1 });
  const first = { ...event, recurrenceID: recurrence && from };
  cache.writeQuery({ query: FetchEvents, variables, data: { events: [first] } });
}

/** Before the network goes, the views may not get to ask for it. They may stand in another web view than its form. */
export function showNewEvent(cache: ApolloCache<unknown>, event: NewEvent): void {
  show(cache, event);
  const channel = openChannel();
  channel?.postMessage(event);
  channel?.close();
}

/** For the page that shows when a form has closed. */
export async function followNewEvents(): Promise<void> {
  const { cache } = await getApolloClient();
  openChannel()?.addEventListener('message', ({ data }: MessageEvent<NewEvent>) => {
    noteChange();
    show(cache, data);
  });
}
