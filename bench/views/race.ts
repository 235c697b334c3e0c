import { setTimeout } from 'node:timers/promises';
import { type Browser, chromium, type Page } from '@playwright/test';
import type { BenchResult } from '../bench-result';
import { getMedian } from '../median';
import { withStandIn } from '../support/stand-in';
import { type Meeting, spreadMeetings } from './crowd';
import {
  openOurs,
  openRival,
  RIVALS,
  slowDown,
  timeFirstFrame,
  timeShowing,
  type View,
  waitForRest,
} from './phones';

export const ROUNDS = Number(process.env.BENCH_ROUNDS ?? 15);
export const MONDAY = '2030-03-04';
const NEXT_MONDAY = '2030-03-11';
export const EMPTY_DAY = '2030-06-05';

interface Race {
  meetings: Meeting[];
  /** Taken in this order in each round, from an empty day. */
  steps: { group: string; view: View; day: string; goal: string }[];
}

/** A calendar that takes longer over a step is given up: that step stands with this time, one never timed with none. */
const PATIENCE_MS = 8000;
/** No further round is begun after this, once there are three. */
const BUDGET_MS = 10_000;

async function timePatiently(page: Page, view: View, day: string): Promise<number> {
  const showing = timeFirstFrame(page, view, day);
  // The page of one that was given up is closed under it.
  showing.catch(() => {});
  return Promise.race([showing, setTimeout(PATIENCE_MS, PATIENCE_MS, { ref: false })]);
}

/** The median of each step. The first round does not count: it gives ours the events that the others were handed. */
async function runRounds(page: Page, steps: Race['steps']): Promise<number[]> {
  const times = steps.map((): number[] => []);
  let deadline = Number.POSITIVE_INFINITY;
  for (let round = 0; round <= ROUNDS && (round <= 3 || Date.now() < deadline); round++) {
    if (round === 1) {
      await slowDown(page);
      deadline = Date.now() + BUDGET_MS;
    }
    await timeShowing(page, 'day', EMPTY_DAY, false);
    for (const [index, { view, day }] of steps.entries()) {
      const tookMs = await timePatiently(page, view, day);
      const isGivenUp = tookMs >= PATIENCE_MS;
      if (round > 0 || isGivenUp) times[index]?.push(Math.min(tookMs, PATIENCE_MS));
      if (isGivenUp) return times.map(getMedian);
      await waitForRest(page);
    }
  }
  return times.map(getMedian);
}

/** One after the other: a slowed page keeps a processor busy even while it waits. */
export async function race(browser: Browser, url: string, { meetings, steps }: Race): Promise<BenchResult[]> {
  const medians: number[][] = [];
  for (const name of ['ours', ...RIVALS]) {
    const page = await (name === 'ours'
      ? openOurs(browser, url, meetings)
      : openRival(browser, name, meetings));
    medians.push(await runRounds(page, steps));
    await page.context().close();
  }
  return steps.flatMap(({ group, goal }, index) => {
    const [ours = 0, ...others] = medians.map((times) => times[index] ?? 0);
    return [
      {
        group,
        name: 'ours',
        medianMs: ours,
        ratio: ours / Math.min(...others.filter(Number.isFinite)),
        note: ours === PATIENCE_MS ? 'given up' : `of the best other; ${goal}`,
      },
      ...RIVALS.map((name, place) => ({
        group,
        name,
        medianMs: others[place] ?? 0,
        note: (others[place] ?? 0) < PATIENCE_MS ? undefined : 'given up',
      })),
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
