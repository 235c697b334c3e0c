/*
 * Checks two background jobs of the start: the prefetching of events, under fake time and a
 * stubbed PerformanceObserver, and the update of promotions, whose module is made to arrive late.
 * Flags are given through loadWithFlags before the tested modules are imported.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['a second after the last request', 2000, 3000],
  ['after ten seconds, however busy the network is', 20_000, 10_000],
])('events are prefetched once, %s', async (_name, busyMs, expectedMs) => {
  let report: (() => void) | undefined;
  vi.stubGlobal(
    'PerformanceObserver',
    class {
      constructor(listener: (list: unknown) => void) {
        // Each call plays one finished request to the service's listener.
        report = () => listener({ getEntries: () => [{ initiatorType: 'xmlhttprequest' }] });
      }
      observe() {}
      disconnect() {
        // Once the service disconnects, the reports still scheduled do nothing.
        report = undefined;
      }
    },
  );
  const flags = { 'events-prefetching-config': { enabled: true, weeksBeforeCount: 1, weeksAfterCount: 2 } };
  const { PrefetchingService } = await loadWithFlags(flags, () => import('./prefetching-service'));
  (await import('@/config/date-texts')).setDateLibraryDefaults();
  const start = new Date(2027, 2, 17).getTime();
  // Time is faked only after the modules have been imported, and starts at local midnight of
  // Wednesday 17 March 2027.
  vi.useFakeTimers({ now: start });
  const asked: unknown[] = [];
  const query = vi
    .fn()
    .mockImplementation(async ({ variables }) => asked.push([Date.now() - start, variables]));
  PrefetchingService.setup({ client: { query } });
  // In the first case the last report comes at 2000 ms, so the query is due at 3000. In the
  // second, reports go on until 20 000 ms and the ten-second limit decides.
  for (let time = 500; time <= busyMs; time += 500) setTimeout(() => report?.(), time);
  await vi.advanceTimersByTimeAsync(60_000);

  // The week of the 17th runs from Monday 15 to Sunday 21 March; one week before and two after
  // give 8 March to the end of 4 April.
  const [from, to] = [new Date(2027, 2, 8), new Date(2027, 3, 4, 23, 59, 59, 999)].map((date) =>
    date.toISOString(),
  );
  expect(asked).toEqual([[expectedMs, { from, to }]]);
});

it.each([
  [true, 1],
  [false, 0],
])(
  'promotions switched on (%s) are updated though their module comes after the call',
  async (isOn, count) => {
    const update = vi.fn();
    await loadWithFlags(isOn ? { 'enable-3promo': true } : {}, async () => {
      const { engagementRegistry } = await import('./engagement/engagement-registry');
      // Replaced before the holder is constructed, because its field initialiser already calls the
      // loader.
      engagementRegistry.loadPromoModule = () =>
        new Promise((resolve) => setTimeout(resolve, 5, { initPromoManager: () => ({ update }) }));
      await new (await import('./engagement/promo-manager-holder')).PromoManagerHolder().update();
    });
    expect(update).toHaveBeenCalledTimes(count);
  },
);
