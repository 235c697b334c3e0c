import type { CDPSession, Locator, Page } from '@playwright/test';
import { expect, TEST_NOW, test } from '../support/calendar-test';
import { forgetCensus, takeCensus } from './heap-census';

const FIRST_CHANGES = 50;
const allChanges = Number(process.env.MEMORY_CHANGES ?? 150);
/** The rounds after the first changes whose objects are followed to the end. */
const WATCHED_ROUNDS = 6;
/**
 * What may be added without a leak. On the heap, about 19 MB: the logs, which fill up to their limits, and what
 * the first sync brings into the cache. Of the rest: what happens to be under way.
 */
const tolerances = { heapKb: 400, nodes: 50, listeners: 6, timers: 3 };
/** Fewer than one for each change of view. */
const MOST_SURVIVORS = 9;

const views: [route: string, find: (page: Page) => Locator][] = [
  ['/day/2027/3/17', (page) => page.locator('#scrollElement_Id [data-role="event"]')],
  ['/year/2027/3/17', (page) => page.getByText('Декабрь')],
  ['/week/2027/3/17', (page) => page.locator('#containerGridTouchWeek [data-role="event"]')],
  ['/create', (page) => page.locator('#event-form [contenteditable]')],
  ['/inbox', (page) => page.getByText('Может быть')],
  ['/day/2027/3/18', (page) => page.locator('#scrollElement_Id [data-role="event"]')],
  ['/create?title=Обед', (page) => page.locator('#event-form [contenteditable]')],
  ['/week/2027/3/24', (page) => page.locator('#containerGridTouchWeek [data-role="event"]')],
  ['/year/2027/3/17', (page) => page.getByText('Декабрь')],
  [`/agenda/${TEST_NOW}`, (page) => page.locator('#scrollElement_Id section li')],
];

test.use({
  deviceScaleFactor: 1,
  // Each function is compiled once, at its first call. Otherwise the engine's code grows by megabytes as it gets hot.
  launchOptions: [
    ({ launchOptions }, use) =>
      use({ ...launchOptions, args: ['--js-flags=--always-sparkplug --max-opt=1 --no-flush-bytecode'] }),
    { scope: 'worker' },
  ],
});

test('changes of view leave no memory, nodes, listeners or timers behind', async ({ page, host }) => {
  test.setTimeout(60_000 + allChanges * 4000);
  // A short log lets go of its entries within the test.
  await host.change({ profile: 'full', features: { 'plexologger-store-last': 100 } });
  await page.addInitScript(countTimers);
  await page.addInitScript(disarmAbortedRequests);
  await page.goto('/');
  await page.getByRole('listitem').first().waitFor();
  const devtools = await page.context().newCDPSession(page);

  await changeViews(page, FIRST_CHANGES);
  const early = await measure(page, devtools, 6);
  await takeCensus(devtools);
  for (let round = 0; round < WATCHED_ROUNDS; round++) {
    await changeViews(page, views.length);
    await takeCensus(devtools);
  }
  await changeViews(page, allChanges - FIRST_CHANGES - (WATCHED_ROUNDS + 1) * views.length);

  // What is only under way ends in time; a leak does not.
  await expect(async () => {
    await changeViews(page, views.length);
    await expectNoSurvivors(page, devtools);
  }).toPass({ timeout: 90_000 });
  await forgetCensus(devtools);
  await expect(async () => {
    const late = await measure(page, devtools, 2);
    console.log(`After ${FIRST_CHANGES} changes of view`, early, `and after ${allChanges}`, late);
    for (const figure of ['heapKb', 'nodes', 'listeners', 'timers'] as const) {
      expect(late[figure], figure).toBeLessThanOrEqual(early[figure] + tolerances[figure]);
    }
  }).toPass({ timeout: 40_000 });
});

/** Whole rounds, so that both measurements see the agenda. */
async function changeViews(page: Page, count: number): Promise<void> {
  for (let round = 0; round < count / views.length; round++) {
    for (const [route, find] of views) {
      await page.evaluate((hash) => {
        location.hash = hash;
      }, route);
      // Not `waitFor`, whose handle of the element would keep the whole view alive.
      await expect
        .poll(() => find(page).count(), { intervals: [30], timeout: 60_000, message: route })
        .toBeGreaterThan(0);
    }
  }
}

/** Work for idle moments piles up while the views change. */
async function waitForIdle(page: Page): Promise<void> {
  await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)));
}

/** A leak leaves something of every round; what is made once, such as an entry of the cache, of some only. */
async function expectNoSurvivors(page: Page, devtools: CDPSession): Promise<void> {
  await waitForIdle(page);
  // Its last 500 records reach back further than the test runs.
  await page.evaluate(() => Object(window).vexor.logger.clear());
  await devtools.send('Runtime.discardConsoleEntries');
  const rounds = await takeCensus(devtools);
  const counts = rounds.map((kinds) => kinds.length);
  console.log('Objects that are left of each watched round', counts);
  const fewest = rounds[counts.indexOf(Math.min(...counts))] ?? [];
  expect(fewest.length, `left behind: ${[...new Set(fewest)].join('; ')}`).toBeLessThanOrEqual(
    MOST_SURVIVORS,
  );
}

/** The least of several looks: requests and their time-outs come and go. */
async function measure(page: Page, devtools: CDPSession, looks: number) {
  const least = { heapKb: Infinity, nodes: Infinity, listeners: Infinity, timers: Infinity };
  for (let look = 0; look < looks; look++) {
    await page.waitForTimeout(700);
    await waitForIdle(page);
    // The console keeps what was logged only because a test is listening.
    await devtools.send('Runtime.discardConsoleEntries');
    await devtools.send('HeapProfiler.collectGarbage');
    const { usedSize } = await devtools.send('Runtime.getHeapUsage');
    const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters');
    least.heapKb = Math.min(least.heapKb, Math.round(usedSize / 1024));
    least.nodes = Math.min(least.nodes, nodes);
    least.listeners = Math.min(least.listeners, jsEventListeners);
    least.timers = Math.min(least.timers, await page.evaluate(() => Object(window).liveTimers.size));
  }
  return least;
}

/** Keeps the ids of the timers that are yet to fire in `liveTimers`. */
function countTimers(): void {
  const liveTimers = new Set<unknown>();
  const { setTimeout, setInterval, clearTimeout } = window;
  const start =
    (isOnce: boolean) =>
    (run: (...args: unknown[]) => void, delayMs?: number, ...args: unknown[]) => {
      const id: unknown = (isOnce ? setTimeout : setInterval)(() => {
        if (isOnce) liveTimers.delete(id);
        run(...args);
      }, delayMs);
      liveTimers.add(id);
      return id;
    };
  const end = (id?: number) => {
    liveTimers.delete(id);
    clearTimeout(id);
  };
  Object.assign(window, {
    liveTimers,
    setTimeout: start(true),
    setInterval: start(false),
    clearTimeout: end,
    clearInterval: end,
  });
}

/**
 * The offline log keeps the errors of the last few aborted requests, and with each a request and its four handlers.
 * They can never fire, and would count as listeners that come and go by chance.
 */
function disarmAbortedRequests(): void {
  const { abort } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.abort = function () {
    abort.call(this);
    Object.assign(this, { onabort: null, onerror: null, onloadend: null, ontimeout: null });
  };
}
