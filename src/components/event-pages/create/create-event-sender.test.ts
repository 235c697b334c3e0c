import { expect, it, vi } from 'vitest';
import { createEventSender } from './create-event-sender';

const event = { title: 'Обед', description: '', from: 'noon', to: 'one', calendar: 'HOME' };
const created = { data: { createEvent: { uid: 'any' } } };

function setUp(...answers: (object | Error)[]) {
  const mutate = vi.fn();
  for (const answer of answers) {
    if (answer instanceof Error) mutate.mockRejectedValueOnce(answer);
    else mutate.mockResolvedValueOnce(answer);
  }
  const getRequests = () => mutate.mock.calls.map(([{ variables }]) => variables);
  return { send: createEventSender({ mutate }), getRequests };
}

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
  await send({ ...event });
  const [first, second, ...more] = getRequests();
  expect(first.input.uid).toMatch(/^[\dA-F-]{36}$/);
  expect([second, more]).toEqual([first, []]);
});

it('sends an event that was edited since as a new one, and takes the unanswered one back', async () => {
  const { send, getRequests } = setUp(new Error('lost'), created, new Error('no network'));
  await expect(send(event)).rejects.toThrow();
  await expect(send({ ...event, title: 'Ужин' })).resolves.toBe(created.data.createEvent);
  const [first, second, third] = getRequests();
  expect(second.input.uid).not.toBe(first.input.uid);
  expect(third).toEqual({ event: { uid: first.input.uid, calendar: 'HOME' } });
});
