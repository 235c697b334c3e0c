/*
 * Checks that no document is requested while the helper flags are outstanding, and that a later
 * update requests it once they have come. Both updates use the same manager; between them the test
 * swaps the promise in `arrival`.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before the test's time runs: it loads the modules afresh.
import './init-promo-manager';

const flag = { getCount: () => 0, getTime: () => 0, isActive: () => false };
const arrival = vi.hoisted(() => ({ promise: new Promise(() => undefined) }));
vi.mock('@/config/helper-flags', () => ({
  mailFlags: { get: () => flag },
  // Reads the property at each call, so the swapped promise is seen.
  getMailFlags: () => arrival.promise,
}));

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it('does not consider a promo until the counters of its helper flag have come', async () => {
  const { initPromoManager } = await loadWithFlags(
    { '3promo-enable-one': true, 'nocode-cfg-one': '{"storage": "helper", "name": "one.json"}' },
    () => import('./init-promo-manager'),
  );
  const fetchDocument = vi.fn(async () => new Response('', { status: 404 }));
  vi.stubGlobal('fetch', fetchDocument);
  Object.assign(document.body, { getClientRects: () => [{}] });
  vi.useFakeTimers();
  // The clock must move while the update is pending, as the update waits on timers; 11 seconds
  // outlast the 10 that the flags are given.
  const update = () => Promise.all([initPromoManager().update(), vi.advanceTimersByTimeAsync(11_000)]);

  await update();
  expect(fetchDocument).not.toHaveBeenCalled();
  arrival.promise = Promise.resolve({});
  await update();
  expect(fetchDocument).toHaveBeenCalledWith(expect.stringMatching(/\/one\.json$/), expect.anything());
});
