import { type Browser, chromium, type Page } from '@playwright/test';
import type { BenchResult } from '../bench-result';
import { getMedian } from '../median';
import { withStandIn } from '../support/stand-in';
import { type Meeting, spreadMeetings } from './crowd';
import { openOurs, openRival, RIVALS, slowDown, timeShowing } from './phones';

export const ROUNDS = Number(process.env.BENCH_ROUNDS ?? 15);
export const [MONDAY, NEXT_MONDAY, EMPTY_DAY] = ['2030-03-04', '2030-03-11', '2030-06-05'];

interface Race {
  meetings: Meeting[];
  /** Taken in this order in each round, from an empty day. */
  steps: { group: string; view: 'day' | 'week'; day: string; goal: string }[];
}

/** Every calendar has the events already: ours in its cache, from the first round, which does not count. */
export async function race(browser: Browser, url: string, { meetings, steps }: Race): Promise<BenchResult[]> {
  const runners: { name: string; page: Page; times: number[][] }[] = [];
  for (const name of ['ours', ...RIVALS]) {
    const page = await (name === 'ours'
      ? openOurs(browser, url, meetings)
      : openRival(browser, name, meetings));
    await slowDown(page);
    runners.push({ name, page, times: steps.map(() => []) });
  }
  for (let round = 0; round <= ROUNDS; round++) {
    for (const { page, times } of runners) {
      await timeShowing(page, 'day', EMPTY_DAY, false);
      for (const [index, { view, day }] of steps.entries()) {
        const tookMs = await timeShowing(page, view, day);
        if (round > 0) times[index]?.push(tookMs);
      }
    }
  }
  for (const { page } of runners) await page.context().close();
  return steps.flatMap(({ group, goal }, index) => {
    const [ours = 0, ...others] = runners.map(({ times }) => getMedian(times[index] ?? []));
    return [
      {
        group,
        name: 'ours',
        medianMs: ours,
        ratio: ours / Math.min(...others),
        note: `of the best other; ${goal}`,
      },
      ...RIVALS.map((name, place) => ({ group, name, medianMs: others[place] ?? 0 })),
    ];
  });
}

export const dayOf = (count: number): Race => ({
  meetings: spreadMeetings(MONDAY, 1, count),
  steps: [
    {
      group: `a day of ${count} events`,
      view: 'day',
      day: MONDAY,
      goal: count < 200 ? 'for scale' : 'goal 0.5 ×',
    },
  ],
});

export const weeksOf = (count: number): Race => ({
  meetings: [MONDAY, NEXT_MONDAY].flatMap((day) => spreadMeetings(day, 7, count)),
  steps: [
    { group: `opening a week of ${count} events`, view: 'week', day: MONDAY, goal: 'goal under 1 ×' },
    { group: `on to the next week of ${count}`, view: 'week', day: NEXT_MONDAY, goal: 'goal 0.33 ×' },
  ],
});

export function withBrowser<T>(measure: (browser: Browser, url: string) => Promise<T>): Promise<T> {
  return withStandIn(async (url) => {
    const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });
    try {
      return await measure(browser, url);
    } finally {
      await browser.close();
    }
  });
}
