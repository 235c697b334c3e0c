import { ApolloError } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { DeleteEvent, type DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { checkNamed } from './check-named';

/** Deletes an event that a request without an answer may have made. Mostly there is none, and the server says so. */
export async function withdrawEvent(
  client: Pick<GraphqlClient, 'mutate'>,
  event: DeleteEventInput,
): Promise<void> {
  const { data, errors } = await client.mutate({
    mutation: DeleteEvent,
    variables: { event },
    errorPolicy: 'all',
    refetchQueries: ['FetchEvents'],
  });
  const error = errors?.length ? new ApolloError({ graphQLErrors: errors }) : undefined;
  if (!error) checkNamed(data?.deleteEvent);
  else if (!getRefusalType(error)) throw error;
}
