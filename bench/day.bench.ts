import type { Browser } from '@playwright/test';
import { swipe } from '../tests/support/gestures';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { findLongestTask, openOurs, slowDown, timeShowing } from './views/phones';
import { dayOf, MONDAY, ROUNDS, race, weeksOf, withBrowser } from './views/race';

async function measureGestures(browser: Browser, url: string): Promise<BenchResult[]> {
  const page = await openOurs(browser, url, weeksOf(60).meetings);
  await timeShowing(page, 'day', MONDAY);
  await slowDown(page);

  const gestures = {
    'a swipe to the next or the previous day': (round: number) =>
      swipe(page, round % 6 < 3 ? 'left' : 'right'),
    'folding or unfolding the strip': () => page.getByLabel(/^Показать /).click(),
  };
  const results: BenchResult[] = [];
  for (const [name, act] of Object.entries(gestures)) {
    const longest: number[] = [];
    for (let round = 0; round < ROUNDS; round++) longest.push(await findLongestTask(page, () => act(round)));
    const note = `limit 50 ms; 0 is under 50; worst ${Math.max(...longest)} ms`;
    results.push({ group: 'the longest task, 60 events a week', name, medianMs: getMedian(longest), note });
  }
  await page.context().close();
  return results;
}

async function measureTyping(browser: Browser, url: string): Promise<BenchResult> {
  const page = await openOurs(browser, url, []);
  await page.goto(`${url}/#/create`);
  await page.getByRole('textbox').first().click();
  await slowDown(page);
  const times = await page.evaluateHandle(() => {
    const tookMs: number[] = [];
    addEventListener('keydown', ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => tookMs.push(performance.now() - timeStamp))),
    );
    return tookMs;
  });
  await page.keyboard.type('Planning of the spring release with the team', { delay: 150 });
  const medianMs = getMedian(await times.jsonValue());
  return {
    group: 'the event form',
    name: 'from a key in the title to its paint',
    medianMs,
    note: 'limit 32 ms',
  };
}

export function run(): Promise<BenchResult[]> {
  return withBrowser(async (browser, url) => [
    ...(await race(browser, url, dayOf(20))),
    ...(await race(browser, url, dayOf(200))),
    ...(await measureGestures(browser, url)),
    await measureTyping(browser, url),
  ]);
}
