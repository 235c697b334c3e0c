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

it('takes an unanswered event back before it sends the edited one, or sends nothing', async () => {
  const { send, getRequests } = setUp(new Error('lost'), new Error('no network'), {}, created);
  await expect(send(event)).rejects.toThrow('lost');
  const edited = { ...event, title: 'Ужин' };
  await expect(send(edited)).rejects.toThrow('no network');
  await expect(send(edited)).resolves.toBe(created.data.createEvent);
  const [first, ...others] = getRequests();
  const withdrawal = { event: { uid: first.input.uid, calendar: 'HOME' } };
  expect(others).toEqual([withdrawal, withdrawal, { input: { ...edited, uid: expect.any(String) } }]);
  expect(others[2].input.uid).not.toBe(first.input.uid);
});
