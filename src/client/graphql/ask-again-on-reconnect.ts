import { type ApolloClient, NetworkStatus } from '@apollo/client/core';
import { onReconnect } from '@/client/network';
import { noop } from '@/foundation/functions';

/** A screen whose query has failed need not wait for its next poll, or for a tap. */
export function askAgainOnReconnect(client: ApolloClient<unknown>): void {
  onReconnect(() => {
    for (const query of client.getObservableQueries('active').values()) {
      // Unlike the last error, this tells whether the query is under way again.
      const { networkStatus } = query.getCurrentResult(false);
      if (networkStatus === NetworkStatus.error) query.refetch().catch(noop);
    }
  });
}
