import { ApolloError } from '@apollo/client/core';
import isEqual from 'fast-deep-equal';
import type { GraphqlClient } from '@/client/graphql';
import { CreateEvent, DeleteEvent } from '@/client/graphql/documents';
import { createUuid } from '@/foundation/ids';
import { AppLogger } from '@/telemetry/logger';
import type { NewEvent } from './build-create-event-input';

interface Attempt {
  uid: string;
  event: NewEvent;
}

/**
 * Sends the event of one form, as often as it takes, so that it ends up in the calendar once. A request that fails
 * may still have arrived, with only its answer lost.
 */
export function createEventSender(client: Pick<GraphqlClient, 'mutate'>) {
  let unanswered: Attempt[] = [];

  /** The server takes a second request with the same uid for a repeat, whatever it says. */
  function chooseAttempt(event: NewEvent): Attempt {
    return (
      unanswered.find((attempt) => isEqual(attempt.event, event)) ?? {
        uid: createUuid().toUpperCase(),
        event,
      }
    );
  }

  /** The user went on editing after these. Mostly they never arrived, and the server says so. */
  async function withdraw({ uid, event }: Attempt): Promise<void> {
    try {
      const variables = { event: { uid, calendar: event.calendar ?? '' } };
      await client.mutate({
        mutation: DeleteEvent,
        variables,
        errorPolicy: 'ignore',
        refetchQueries: ['FetchEvents'],
      });
    } catch (error) {
      AppLogger.get().warn('[createEventSender] an earlier attempt may have stayed in the calendar', {
        error,
      });
    }
  }

  return async (event: NewEvent) => {
    const attempt = chooseAttempt(event);
    const before = unanswered;
    const earlier = before.filter((other) => other !== attempt);
    unanswered = [...earlier, attempt];

    const { data, errors } = await client.mutate({
      mutation: CreateEvent,
      variables: { input: { ...event, uid: attempt.uid } },
      errorPolicy: 'all',
      refetchQueries: ['FetchEvents'],
    });
    if (errors?.length) {
      // A refusal is an answer; but with an event beside the errors, that event exists.
      if (!data?.createEvent) unanswered = before;
      throw new ApolloError({ graphQLErrors: errors });
    }
    if (!data?.createEvent) throw new Error('The answer holds no event');

    unanswered = [];
    await Promise.all(earlier.map(withdraw));
    return data.createEvent;
  };
}
