/*
 * Checks, on fake timers, that a query marked as asked once is asked again after a failure, and
 * that the late answer reaches the cache only while the failed query is still there.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ASKED_ONCE, bookingQueryClient } from './booking-query-client';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  bookingQueryClient.clear();
  vi.useRealTimers();
});

it.each([
  ['reaches the form that waits for it', true],
  ['leaves nothing for the next form when its own was closed', false],
])('an answer after an outage %s', async (_what, isOpen) => {
  const queryKey = ['bookings', 'meeting'];
  let answer: ((room: string) => void) | undefined;
  // The first call fails; the second stays pending until the test calls `answer`.
  const queryFn = vi
    .fn(() => new Promise<string>((resolve) => (answer = resolve)))
    .mockRejectedValueOnce(new Error('outage'));
  await expect(
    bookingQueryClient.fetchQuery({ queryKey, queryFn, retry: false, ...ASKED_ONCE }),
  ).rejects.toThrow();

  await vi.advanceTimersByTimeAsync(10_000);
  expect(queryFn).toHaveBeenCalledTimes(2);
  // Removed while the second request is under way, so the check after the answer is what counts.
  if (!isOpen) bookingQueryClient.removeQueries({ queryKey });
  answer?.('Baikal');
  // Advancing by nothing still lets the pending promise callbacks run.
  await vi.advanceTimersByTimeAsync(0);
  expect(bookingQueryClient.getQueryData(queryKey)).toBe(isOpen ? 'Baikal' : undefined);
});
