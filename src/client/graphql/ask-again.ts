import { type ApolloClient, NetworkStatus } from '@apollo/client/core';
import { onRetryTime } from '@/client/network';
import { noop } from '@/foundation/functions';

/** A screen whose query got no answer need not wait for its next poll, or for a tap. */
export function askAgain(client: ApolloClient<unknown>): void {
  onRetryTime(() => {
    for (const query of client.getObservableQueries('active').values()) {
      // Unlike the last error, this tells whether the query is under way again.
      const { networkStatus, error } = query.getCurrentResult(false);
      if (networkStatus === NetworkStatus.error && error?.networkError) query.refetch().catch(noop);
    }
  });
}
