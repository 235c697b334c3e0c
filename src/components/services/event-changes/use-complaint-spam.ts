/*
 * Gives a callback that sends a spam complaint about an event and resolves to the mutation's
 * answer.
 */
import { useApolloClient } from '@apollo/client/react';
import { useCallback } from 'react';
import { type ComplaintEventSpamInput, ComplaintSpam } from '@/client/graphql/documents';
import { refetchActiveEvents } from '@/client/models';
import { checkNamed } from './check-named';

export function useComplaintSpam() {
  const client = useApolloClient();
  return useCallback(
    async (event: ComplaintEventSpamInput, refetchEvents = false) => {
      const answer = await client.mutate({ mutation: ComplaintSpam, variables: { event } });
      checkNamed(answer.data?.complaintSpam);
      // Not awaited, so the caller gets the answer without waiting for the events. A rejected
      // mutation never gets here.
      if (refetchEvents) refetchActiveEvents(client);
      return answer;
    },
    [client],
  );
}
