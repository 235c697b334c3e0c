/*
 * Takes the query hook through loads, failures and a return of the network, against a fake client
 * that can be switched to fail. The steps build on one another, so their order matters.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useFreeBusyQuery } from './use-free-busy-query';

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs this object.
 */
const server = vi.hoisted(() => ({ isWell: true, asked: [] as string[][] }));
vi.mock('@/client/graphql', async (original) => ({
  ...(await original<object>()),
  getApolloClient: async () => ({
    query: async ({ variables: { forUsers, from } }: { variables: { forUsers: string[]; from: string } }) => {
      // Recorded before the failure is thrown, so failed requests are counted too.
      server.asked.push(forUsers);
      if (!server.isWell) throw new Error('internal');
      return { data: { freebusy: forUsers.map((user) => ({ user, freebusy: [{ from, to: from }] })) } };
    },
  }),
}));

it('keeps what is known of a time after a failure, takes it for no other time, and asks again', async () => {
  const { result } = renderHook(() => useFreeBusyQuery());
  // The async `act` lets the request started by a step settle before the result is read.
  const after = (step: () => void) => act(async () => step());
  const read = () => result.current.data.map(({ email }) => email);
  const [tuesday, friday] = [new Date(2027, 2, 16), new Date(2027, 2, 19)];
  const emails = ['me@x.ru', 'Ivan@x.ru'];

  await after(() => result.current.loadAll({ emails, from: tuesday }));
  server.isWell = false;
  await after(() => result.current.loadAll({ emails, from: tuesday }));
  await after(() => result.current.loadOne({ email: 'olga@x.ru', from: tuesday }));
  // Two failures have left Tuesday's answers in place. Olga was asked for but never answered, so
  // she is absent.
  expect(read()).toEqual(['me@x.ru', 'ivan@x.ru']);
  await after(() => result.current.loadAll({ emails, from: friday }));
  expect(read()).toEqual([]);
  await after(() => result.current.loadOne({ email: 'olga@x.ru', from: friday }));
  await after(() => result.current.removeOne('ivan@x.ru'));

  server.isWell = true;
  await after(() => void window.dispatchEvent(new Event('online')));
  // The retry covers all who are still asked for on Friday: Olga, whose own request failed, but
  // not Ivan, who was removed.
  expect(read()).toEqual(['me@x.ru', 'olga@x.ru']);
  const count = server.asked.length;
  await after(() => void window.dispatchEvent(new Event('online')));
  expect(server.asked).toHaveLength(count);
});
