import type { ApolloClient } from '@apollo/client/core';
import { noop } from '@/foundation/functions';

/** Starts to fetch again what the views show. Each view hears of its own failure. */
export function refetchActiveEvents(client: ApolloClient<unknown>): void {
  refetchActiveQueries(client, ['FetchEvents']).catch(noop);
}

/** Unlike the client's look-up by name, this leaves alone what no screen watches any more and finds no fault in that. */
export async function refetchActiveQueries(
  client: ApolloClient<unknown>,
  names: readonly string[],
): Promise<void> {
  const watchers = [...client.getObservableQueries('active').values()];
  await Promise.all(
    watchers.filter(({ queryName = '' }) => names.includes(queryName)).map((watcher) => watcher.refetch()),
  );
}
