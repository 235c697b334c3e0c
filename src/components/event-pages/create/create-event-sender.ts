import { ApolloError } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { CreateEvent, DeleteEvent } from '@/client/graphql/documents';
import type { CreateAttempt } from '@/components/form-model';
import { createUuid } from '@/foundation/ids';
import { AppLogger } from '@/telemetry/logger';
import type { NewEvent } from './build-create-event-input';

interface AttemptRecord {
  /** The attempts of an earlier form, when this one goes on with its draft. */
  initial?: readonly CreateAttempt[];
  /** Hears after each failure which requests are still without an answer. */
  onFailure?: (unanswered: readonly CreateAttempt[]) => void;
}

/**
 * Sends the event of one form, as often as it takes, so that it ends up in the calendar once. A request that fails
 * may still have arrived, with only its answer lost.
 */
export function createEventSender(
  client: Pick<GraphqlClient, 'mutate'>,
  { initial = [], onFailure }: AttemptRecord = {},
) {
  let unanswered = initial;

  /** The server takes a second request with the same uid for a repeat, whatever it says. */
  function chooseAttempt(event: NewEvent): CreateAttempt {
    const content = JSON.stringify(event);
    return (
      unanswered.find((attempt) => attempt.content === content) ?? {
        uid: createUuid().toUpperCase(),
        calendar: event.calendar ?? '',
        content,
      }
    );
  }

  /** The user went on editing after these. Mostly they never arrived, and the server says so. */
  async function withdraw({ uid, calendar }: CreateAttempt): Promise<void> {
    try {
      const variables = { event: { uid, calendar } };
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

  async function send(event: NewEvent) {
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
  }

  return (event: NewEvent) =>
    send(event).catch((error: unknown) => {
      onFailure?.(unanswered);
      throw error;
    });
}
