/*
 * Times the week and year views in a slowed phone page. run keeps one browser for everything and
 * measures strictly in turn: first the races against the other calendars with 60 and with 1000
 * events a week, then the drags with the same counts, last the year. measureDrag and measureYear
 * each open a page of their own, slow it down before the first timed round, wait for rest between
 * rounds and close its context.
 */
import type { Browser, Page } from '@playwright/test';
import { drag } from '../tests/support/gestures';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { traceLongestTask } from './views/longest-task';
import { openOurs, slowDown, timeShowing, waitForRest } from './views/phones';
import { EMPTY_DAY, MONDAY, ROUNDS, race, weeksOf, withBrowser } from './views/race';

const SNAP_MS = 300;
/** These are slow, and vary little. */
const FEW_ROUNDS = Math.min(ROUNDS, 5);

/** Two days on or back, from the touch to the end of the snap. */
async function dragStrip(page: Page, isOnward: boolean): Promise<void> {
  // A finger moving 250 px to the left brings later days, the same way back earlier ones.
  const [from, to] = isOnward ? [360, 110] : [110, 360];
  await drag(page, { x: from, y: 500 }, { x: to, y: 500 }, { steps: 20, stepMs: 16, clockStepMs: 150 });
  await page.waitForTimeout(SNAP_MS);
}

async function measureDrag(browser: Browser, url: string, count: number): Promise<BenchResult> {
  const page = await openOurs(browser, url, weeksOf(count).meetings);
  await timeShowing(page, 'week', MONDAY);
  // The days beside the screen are drawn, and the cache is stored.
  await page.waitForTimeout(1500);
  await slowDown(page);
  const longest: number[] = [];
  for (let round = 0; round < FEW_ROUNDS; round++) {
    await waitForRest(page);
    // Even rounds go on and odd ones back, so the strip stays within one drag of where it began.
    longest.push(await traceLongestTask(browser, page, () => dragStrip(page, round % 2 === 0)));
  }
  await page.context().close();
  return {
    group: 'the longest task of a drag',
    name: `${count} events a week`,
    medianMs: getMedian(longest),
    note: `limit 16 ms; worst ${Math.max(...longest).toFixed(0)} ms`,
  };
}

/** Until a frame with the days of a month has been painted. */
function timeYear(page: Page): Promise<number> {
  return page.evaluate(async () => {
    const start = performance.now();
    location.hash = '/year/2030/6/5';
    do await new Promise(requestAnimationFrame);
    while (!document.querySelector('[data-month] button'));
    // A frame callback runs before its frame is painted; the timeout lets the painting in before
    // the clock is read.
    await new Promise((done) => setTimeout(done));
    return performance.now() - start;
  });
}

async function measureYear(browser: Browser, url: string): Promise<BenchResult[]> {
  const page = await openOurs(browser, url, []);
  await slowDown(page);
  const times: number[] = [];
  // One round more than FEW_ROUNDS, since the first is reported apart from the median of the
  // others.
  for (let round = 0; round <= FEW_ROUNDS; round++) {
    // Leaves the year first: setting the hash that the page already has would navigate nowhere.
    await timeShowing(page, 'day', EMPTY_DAY, false);
    times.push(await timeYear(page));
    await waitForRest(page);
  }
  await page.context().close();
  const [first = 0, ...later] = times;
  const group = 'opening the year';
  return [
    { group, name: 'the first time, with loading its code', medianMs: first },
    { group, name: 'again', medianMs: getMedian(later), note: 'under 100 ms feels instant' },
  ];
}

export function run(): Promise<BenchResult[]> {
  return withBrowser(async (browser, url) => [
    ...(await race(browser, url, weeksOf(60))),
    ...(await race(browser, url, weeksOf(1000))),
    await measureDrag(browser, url, 60),
    await measureDrag(browser, url, 1000),
    ...(await measureYear(browser, url)),
  ]);
}
