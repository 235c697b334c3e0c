/*
 * Plays the ways in which a creation can fail or be overtaken, and checks that the event is not
 * made twice. The mocked mutate gives prepared answers in order, and the recorded variables show
 * what was sent: input marks a creation, event a withdrawal. Two senders stand for a form that was
 * left and one that goes on with its draft. They are tied by the attempts handed over and by the
 * module's map of owners, which outlives a single case.
 */
import { ApolloError } from '@apollo/client/core';
import { expect, it, vi } from 'vitest';
import type { CreateAttempt } from '@/components/form-model';
import { sleep } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { createEventSender } from './create-event-sender';

/**
 * The times can be plain words, because the sender compares the event as JSON and reads only its
 * calendar by name.
 */
const event = { title: 'Обед', description: '', from: 'noon', to: 'one', calendar: 'HOME' };
/**
 * The uid differs from the one sent, which does not matter: the sender only looks whether there is
 * an event.
 */
const created = { data: { createEvent: { uid: 'any' } } };
const deleted = { data: { deleteEvent: { uid: 'any' } } };

/** The server has nothing of an event whose request was lost. */
const query = vi.fn(async () => ({ data: { event: null } })) as never;

/**
 * An Error becomes a rejected request, anything else a resolved one. When the answers are used up,
 * mutate returns undefined.
 */
function setUp(...answers: (object | Error)[]) {
  const mutate = vi.fn();
  for (const answer of answers) {
    if (answer instanceof Error) mutate.mockRejectedValueOnce(answer);
    else mutate.mockResolvedValueOnce(answer);
  }
  const getRequests = () => mutate.mock.calls.map(([{ variables }]) => variables);
  return { ...createEventSender({ mutate, query }), mutate, getRequests };
}

// These requests resolve. With errorPolicy 'all' Apollo hands errors over in the result, so the
// sender has to throw by itself.
it.each([
  ['errors', { data: null, errors: [{ message: 'refused' }] }],
  ['no event', { data: { createEvent: null } }],
  ['nothing at all', {}],
])('an answer with %s is a failure', async (_name, answer) => {
  await expect(setUp(answer).send(event)).rejects.toThrow();
});

it('repeats an unanswered request under its uid', async () => {
  const { send, getRequests } = setUp(new Error('lost'), created);
  await expect(send(event)).rejects.toThrow('lost');
  // A new object with the same content: attempts are matched by their JSON, not by identity, so
  // the uid is used again.
  await send({ ...event });
  const [first, second, ...more] = getRequests();
  expect(first.input.uid).toMatch(/^[\dA-F-]{36}$/);
  expect([second, more]).toEqual([first, []]);
});

it('takes an unanswered event back before it sends the edited one, or sends nothing', async () => {
  // In order: the creation is lost, the first withdrawal fails, the second names no event. Only
  // after the third, which succeeds, may the edited event go out.
  const failures = [new Error('lost'), new Error('no network'), { data: { deleteEvent: null } }];
  const { send, getRequests } = setUp(...failures, deleted, created);
  await expect(send(event)).rejects.toThrow('lost');
  const edited = { ...event, title: 'Ужин' };
  await expect(send(edited)).rejects.toThrow('no network');
  await expect(send(edited)).rejects.toThrow('names no event');
  await expect(send(edited)).resolves.toBe(created.data.createEvent);
  const [first, ...others] = getRequests();
  const withdrawal = { event: { uid: first.input.uid, calendar: 'HOME' } };
  expect(others).toEqual([
    withdrawal,
    withdrawal,
    withdrawal,
    { input: { ...edited, uid: expect.any(String) } },
  ]);
  // Under the old uid the server would take the edited event for a repeat.
  expect(others[3].input.uid).not.toBe(first.input.uid);
});

it('sends an event as it reads by then, and takes back only what was sent before', async () => {
  const { send, getRequests } = setUp(new Error('lost'), deleted, created);
  const readAs = (from: string) => async () => ({ ...event, from });
  // The event says noon but reads as ten by the time of sending, so noon is dropped unsent and
  // only ten goes out.
  await expect(send(event, readAs('ten'))).rejects.toThrow('lost');
  // Here ten is the unanswered attempt and six the newer reading. Ten is not repeated but
  // withdrawn, hence the undefined between the two creations.
  await send({ ...event, from: 'ten' }, readAs('six'));
  expect(getRequests().map(({ input }) => input?.from)).toEqual(['ten', undefined, 'six']);
});

it('sends the edited event at once where the server has refused the first, however that is told', async () => {
  // This refusal comes as a rejection, not within a result. It still settles the attempt, so
  // nothing is left to withdraw and two requests are enough.
  const graphQLErrors = [{ message: 'no_access', extensions: { type: 'forbidden' } }];
  const refusal = new ApolloError({ graphQLErrors: graphQLErrors as never });
  const { send, getRequests } = setUp(refusal, created);
  await expect(send(event)).rejects.toThrow('no_access');
  await send({ ...event, calendar: 'WORK' });
  expect(getRequests()).toHaveLength(2);
});

it.each([
  ['is answered', () => created],
  ['fails', () => Promise.reject(new Error('lost'))],
])('takes the event of a request on its way back when that %s, and alone tells of it', async (_name, end) => {
  let answer = noop;
  const late = new Promise<void>((resolve) => {
    answer = resolve;
  }).then(end);
  const mutate = vi.fn().mockReturnValueOnce(late).mockResolvedValueOnce(deleted).mockResolvedValue(created);
  let initial: readonly CreateAttempt[] = [];
  const onAttempts = (attempts: readonly CreateAttempt[]) => {
    initial = attempts;
  };
  const left = createEventSender({ mutate, query }, { onAttempts }).send(event);
  // Lets the first sender get as far as its request, which then hangs until answer is called.
  await sleep(0);
  const fromDraft = createEventSender({ mutate, query }, { initial }).send({ ...event, title: 'Ужин' });
  await sleep(0);
  // The withdrawal has to wait. If it overtook the creation, the event could still appear
  // afterwards.
  expect(mutate).toHaveBeenCalledTimes(1);
  answer();
  // The form that was left resolves to undefined even when its request fails, since the other one
  // now reports the outcome.
  await expect(Promise.all([left, fromDraft])).resolves.toEqual([undefined, created.data.createEvent]);
  expect(mutate).toHaveBeenCalledTimes(3);
});

it('is known to a draft that is kept while an earlier event is being taken back', async () => {
  let answer = noop;
  const late = new Promise<object>((resolve) => {
    answer = () => resolve(deleted);
  });
  const { mutate, getRequests } = setUp(new Error('lost'));
  // One answer that fits a withdrawal as well as a creation, so the order of the later calls does
  // not matter.
  mutate.mockReturnValueOnce(late).mockResolvedValue({ data: { ...created.data, ...deleted.data } });
  let initial: readonly CreateAttempt[] = [];
  const onAttempts = (attempts: readonly CreateAttempt[]) => {
    initial = attempts;
  };
  const { send } = createEventSender({ mutate, query }, { onAttempts });
  await expect(send(event)).rejects.toThrow('lost');
  const edited = { ...event, title: 'Ужин' };
  // Not awaited: send records its attempts before it first waits, so initial already holds both
  // the lost event and the edited one.
  const left = send(edited);
  const fromDraft = createEventSender({ mutate, query }, { initial }).send({
    ...edited,
    title: 'Поздний ужин',
  });
  answer();
  await Promise.all([left, fromDraft]);
  // The middle title is missing because its sender, once the withdrawal is through, finds the
  // event taken over and stops.
  const made = getRequests().filter(({ input }) => input);
  expect(made.map(({ input }) => input.title)).toEqual(['Обед', 'Поздний ужин']);
});

it('makes nothing when another form has gone on with the event as a draft, and hears of that', async () => {
  const { mutate, getRequests } = setUp(new Error('lost'), deleted, created, created);
  const onTakenOver = vi.fn();
  const { send } = createEventSender({ mutate, query }, { onTakenOver });
  await expect(send(event)).rejects.toThrow('lost');
  const [{ input }] = getRequests();
  // Written by hand as the draft would hold it. The uid is what leads the second sender to the
  // first form.
  const initial = [{ uid: input.uid, calendar: 'HOME', content: JSON.stringify(event) }];
  await createEventSender({ mutate, query }, { initial }).send({ ...event, title: 'Ужин' });
  expect(onTakenOver).toHaveBeenCalledOnce();
  // The uid belongs to the second form now, so make returns before it sends anything. The count
  // stays at the lost creation, its withdrawal and the new creation.
  await expect(send(event)).resolves.toBeUndefined();
  expect(mutate).toHaveBeenCalledTimes(3);
});
