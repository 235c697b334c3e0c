/*
 * Measures the day view: how it compares in `race` with 20 and with 200 events, and how long the
 * page's thread is blocked by its gestures. The parts run one after another in the same browser,
 * so they don't compete for the processor.
 */
import type { Browser } from '@playwright/test';
import { swipe } from '../tests/support/gestures';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { findLongestTask, openOurs, slowDown, timeShowing } from './views/phones';
import { dayOf, MONDAY, ROUNDS, race, weeksOf, withBrowser } from './views/race';

async function measureGestures(browser: Browser, url: string): Promise<BenchResult[]> {
  const page = await openOurs(browser, url, weeksOf(60).meetings);
  // Brings up the day view before the slowdown, so that loading it is not slowed.
  await timeShowing(page, 'day', MONDAY);
  await slowDown(page);

  // Each is made ready first: the search for a button runs in the page, and would count as a task of ours.
  const gestures = {
    'a swipe to the next or the previous day': async (round: number) => () =>
      swipe(page, round % 6 < 3 ? 'left' : 'right'),
    'folding or unfolding the strip': async () => {
      // Looked up anew in each round, because folding can move the handle. The tap goes to its
      // middle.
      const box = await page.getByLabel(/^Показать /).boundingBox();
      if (!box) throw new Error('The strip has no handle');
      return () => page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2);
    },
  };
  const results: BenchResult[] = [];
  for (const [name, prepare] of Object.entries(gestures)) {
    const longest: number[] = [];
    // `prepare` is awaited before `findLongestTask` is called, so its search stays outside the
    // measurement. Swipes go left in rounds 0 to 2 and right in rounds 3 to 5, so six rounds lead
    // back to the first day.
    for (let round = 0; round < ROUNDS; round++)
      longest.push(await findLongestTask(page, await prepare(round)));
    const note = `limit 50 ms; 0 is under 50; worst ${Math.max(...longest)} ms`;
    results.push({ group: 'the longest task, 60 events a week', name, medianMs: getMedian(longest), note });
  }
  await page.context().close();
  return results;
}

export function run(): Promise<BenchResult[]> {
  return withBrowser(async (browser, url) => [
    ...(await race(browser, url, dayOf(20))),
    ...(await race(browser, url, dayOf(200))),
    ...(await measureGestures(browser, url)),
  ]);
}
