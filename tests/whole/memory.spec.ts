import type { CDPSession, Locator, Page } from '@playwright/test';
import { expect, TEST_NOW, test } from '../support/calendar-test';

const FIRST_CHANGES = 50;
const allChanges = Number(process.env.MEMORY_CHANGES ?? 150);
/**
 * What may be added without a leak. On the heap, about 20 MB: compiled code, and the logs in memory, which fill up to
 * their limits. Of the rest: what happens to be under way.
 */
const tolerances = { heapKb: 3000, nodes: 50, listeners: 6, timers: 3 };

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

test.use({ deviceScaleFactor: 1 });

test('changes of view leave no memory, nodes, listeners or timers behind', async ({ page, host }) => {
  test.setTimeout(60_000 + allChanges * 4000);
  await host.change({ profile: 'full' });
  await page.addInitScript(countTimers);
  await page.goto('/');
  await page.getByRole('listitem').first().waitFor();
  const devtools = await page.context().newCDPSession(page);

  await changeViews(page, FIRST_CHANGES);
  const early = await measure(page, devtools);
  await changeViews(page, allChanges - FIRST_CHANGES);
  // What is only under way ends in time; a leak does not.
  await expect(async () => {
    const late = await measure(page, devtools);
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

/** The least of several looks: requests and their time-outs come and go. */
async function measure(page: Page, devtools: CDPSession) {
  const least = { heapKb: Infinity, nodes: Infinity, listeners: Infinity, timers: Infinity };
  for (let look = 0; look < 6; look++) {
    await page.waitForTimeout(700);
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
