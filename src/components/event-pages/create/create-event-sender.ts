import { ApolloError } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { CreateEvent, DeleteEvent } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import type { CreateAttempt } from '@/components/form-model';
import { checkNamed } from '@/components/services';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import type { NewEvent } from './build-create-event-input';

interface AttemptRecord {
  /** The attempts of an earlier form, when this one goes on with its draft. */
  initial?: readonly CreateAttempt[];
  /** Hears at each step which requests are without an answer, the one that is just being sent among them. */
  onAttempts?: (unanswered: readonly CreateAttempt[]) => void;
}

/** By their uids. A form may be left, and go on as a draft, before the answer has come. */
const running = new Map<string, Promise<unknown>>();

/**
 * Sends the event of one form, as often as it takes, so that it ends up in the calendar once. A request that fails
 * may still have arrived, with only its answer lost.
 */
export function createEventSender(
  client: Pick<GraphqlClient, 'mutate'>,
  { initial = [], onAttempts }: AttemptRecord = {},
) {
  let unanswered = initial;
  const record = (attempts: readonly CreateAttempt[]) => {
    unanswered = attempts;
    onAttempts?.(attempts);
  };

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

  /**
   * The user went on editing after this one. Mostly it never arrived, and the server says so; but without any answer
   * it may be in the calendar, and beside it the new one would be a second event.
   */
  async function withdraw({ uid, calendar }: CreateAttempt): Promise<void> {
    // Overtaken, it would still make its event.
    await running.get(uid)?.catch(noop);
    const { data, errors } = await client.mutate({
      mutation: DeleteEvent,
      variables: { event: { uid, calendar } },
      errorPolicy: 'all',
      refetchQueries: ['FetchEvents'],
    });
    const error = errors?.length ? new ApolloError({ graphQLErrors: errors }) : undefined;
    if (!error) checkNamed(data?.deleteEvent);
    else if (!getRefusalType(error)) throw error;
  }

  return async function send(event: NewEvent) {
    const attempt = chooseAttempt(event);
    const earlier = unanswered.filter((other) => other !== attempt);
    await Promise.all(earlier.map(withdraw));
    // Before it is sent: the form may be left, and kept as a draft, while the answer is awaited.
    record([attempt]);
    const request = client.mutate({
      mutation: CreateEvent,
      variables: { input: { ...event, uid: attempt.uid } },
      errorPolicy: 'all',
      refetchQueries: ['FetchEvents'],
    });
    running.set(attempt.uid, request);
    const { data, errors } = await request.finally(() => running.delete(attempt.uid));
    const error = errors?.length ? new ApolloError({ graphQLErrors: errors }) : undefined;
    // A refusal is an answer; but with an event beside the errors, that event exists.
    if (data?.createEvent ? !error : getRefusalType(error)) record([]);
    if (error) throw error;
    if (!data?.createEvent) throw new Error('The answer holds no event');
    return data.createEvent;
  };
}
