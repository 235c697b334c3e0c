/*
 * Sends the complaint and waits for the server's answer; only then is the event forgotten like a
 * deleted one and the active events asked for again. A mutation that rejects skips both.
 */
import { useApolloClient } from '@apollo/client/react';
import { useCallback } from 'react';
import { type ComplaintEventSpamInput, ComplaintSpam } from '@/client/graphql/documents';
import { refetchActiveEvents } from '@/client/models';
import { checkNamed } from './check-named';
import { forgetDeleted } from './forget-deleted';

export function useComplaintSpam() {
  const client = useApolloClient();
  return useCallback(
    async (event: ComplaintEventSpamInput) => {
      const { data } = await client.mutate({ mutation: ComplaintSpam, variables: { event } });
      checkNamed(data?.complaintSpam);
      forgetDeleted(client, event);
      refetchActiveEvents(client);
    },
    [client],
  );
}
