import { partition } from 'es-toolkit';
import { type GraphqlClient, withRequestId } from '@/client/graphql';
import { CreateEvent, type CreateEventAnswer } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { showNewEvent } from '@/client/models';
import { readVerdict, withdrawAttempts } from '@/components/event-services';
import type { CreateAttempt } from '@/components/form-model';
import { sendInTurn } from '@/foundation/async';
import { createUuid } from '@/foundation/ids';
import { keepInHand } from '@/offline';
import type { NewEvent } from './build-create-event-input';

interface AttemptRecord {
  /** The attempts of an earlier form, when this one goes on with its draft. */
  initial?: readonly CreateAttempt[];
  /** Hears at each step which requests are without an answer, the one that is just being sent among them. */
  onAttempts?: (unanswered: readonly CreateAttempt[]) => void;
  /** Hears which may still make the event, though this page should end: also one that the next page may send. */
  onExpected?: ((attempts: readonly CreateAttempt[]) => void) | undefined;
  /** Another form goes on with the event, and this one makes it no more. */
  onTakenOver?: () => void;
}

/** The form that has last taken up an attempt, by its uid: a draft hands it on to another one. */
const owners = new Map<string, AttemptRecord>();

/**
 * Sends the event of one form, as often as it takes, so that it ends up in the calendar once. A request that fails
 * may still have arrived, with only its answer lost.
 */
export function createEventSender(client: Pick<GraphqlClient, 'mutate' | 'query'>, form: AttemptRecord = {}) {
  let unanswered = form.initial ?? [];
  /** What a page that ends before the event is sent leaves to the next one. */
  let planned: CreateAttempt | undefined;
  const taken = new Set<string>();
  const setUnanswered = (attempts: readonly CreateAttempt[]) => {
    unanswered = attempts;
    form.onAttempts?.(attempts);
  };
  const record = (attempts: readonly CreateAttempt[]) => {
    setUnanswered(attempts);
    form.onExpected?.(attempts);
  };

  /** The server takes a second request with the same uid for a repeat, whatever it says. */
  function chooseAttempt(event: NewEvent): CreateAttempt {
    const content = JSON.stringify(event);
    return (
      [...unanswered, planned].find((attempt) => attempt?.content === content) ?? {
        uid: createUuid().toUpperCase(),
        calendar: event.calendar ?? '',
        content,
      }
    );
  }

  const toChange = (event: NewEvent, { uid }: CreateAttempt) => ({
    mutation: CreateEvent,
    variables: { input: { ...event, uid } },
  });

  /** Should the page end during that work, the event is made all the same. */
  async function keep(event: NewEvent, work: () => Promise<void>): Promise<void> {
    const attempt = chooseAttempt(event);
    const plan = { ...attempt };
    planned = plan;
    form.onExpected?.([attempt, ...unanswered.filter((other) => other !== attempt)]);
    await keepInHand(createUuid(), () => toChange(event, attempt), work);
    // The save was called off, or waits for something else and says so itself.
    if (planned === plan) form.onExpected?.(unanswered);
  }

  const isTakenOver = () => [...taken].some((uid) => owners.get(uid) !== form);

  /**
   * What `readAnew` gives may be found out by questions to the server. They come once the event is written down, since the
   * page may end with the tap.
   */
  async function make(
    event: NewEvent,
    readAnew?: () => Promise<NewEvent>,
  ): Promise<CreateEventAnswer['createEvent'] | undefined> {
    if (isTakenOver()) return undefined;
    const attempt = chooseAttempt(event);
    planned = undefined;
    const [repeated, earlier] = partition(unanswered, (other) => other === attempt);
    for (const { uid } of [attempt, ...earlier]) {
      if (owners.get(uid) !== form) owners.get(uid)?.onTakenOver?.();
      taken.add(uid);
      owners.set(uid, form);
    }
    // Before anything is sent: the form may be left, and kept as a draft, while an answer is awaited.
    record([attempt, ...earlier]);
    if (earlier.length > 0) {
      // The user went on editing after these. One of them may be in the calendar all the same, and the new one would be a
      // second event beside it.
      await withdrawAttempts(client, earlier, form.initial);
      if (isTakenOver()) return undefined;
      record([attempt]);
    }
    const requestId = createUuid();
    const change = toChange(event, attempt);
    let newer: NewEvent | undefined;
    const create = async () => {
      const current = await readAnew?.();
      if (current && JSON.stringify(current) !== attempt.content) {
        newer = current;
        return {};
      }
      return client.mutate({
        ...change,
        context: withRequestId(requestId),
        errorPolicy: 'all',
        update: (cache, { data }) => {
          if (data?.createEvent) showNewEvent(cache, data.createEvent);
        },
        refetchQueries: ['FetchEvents'],
      });
    };
    const creating = keepInHand(
      requestId,
      () => change,
      () => sendInTurn(attempt.uid, create),
    );
    const { data, error } = await readVerdict<CreateEventAnswer>(creating);
    if (newer) {
      // Unless it was sent before, nobody has heard of this one.
      record(repeated);
      return make(newer);
    }
    // A refusal is an answer; but with an event beside the errors, that event exists.
    if (!data?.createEvent && getRefusalType(error)) record([]);
    // A draft knows of it until it is dropped, which the page may not live to do.
    if (data?.createEvent && !error) setUnanswered([]);
    if (error) throw error;
    if (!data?.createEvent) throw new Error('The answer holds no event');
    return data.createEvent;
  }

  /** Nothing when another form has gone on with the event: that one makes it, and says how it ends. */
  const send: typeof make = async (...change) => {
    const made = await make(...change).catch((error: unknown) => {
      if (!isTakenOver()) throw error;
      return undefined;
    });
    return isTakenOver() ? undefined : made;
  };

  return { send, keep };
}
