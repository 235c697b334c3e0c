/*
 * Compares how soon the calendar and a plain React page show their first event, first with nothing
 * cached and then with caches filled. `run` nests the built page, the server and the browser, so
 * that each outlasts what depends on it. `compare` lets the two runners take turns and reduces
 * their times to medians, while `visit` makes one timing in a tab of its own. Cold timings use a
 * new person for each visit; warm ones share a person whose caches were filled by rehearsals.
 */
import { setTimeout } from 'node:timers/promises';
import type { BenchResult } from './bench-result';
import { timeFirstEvent } from './cold-start/first-paint';
import { control, createPerson, type Person } from './cold-start/person';
import { PLAIN_PAGE, withPlainPage } from './cold-start/with-plain-page';
import { getMedian } from './median';
import { type BareBrowser, withBareBrowser } from './support/bare-browser';
import { withStandIn } from './support/stand-in';

const ROUNDS = Number(process.env.BENCH_ROUNDS ?? 5);
const RUNNERS = ['ours', 'plain'] as const;
/** The calendar stores its cache a second after the last answer. */
const STAY_MS = 2500;
const SLOW_ANSWER_MS = 1000;

type Runner = (typeof RUNNERS)[number];

interface Visit {
  runner: Runner;
  person: Person;
  isFresh?: boolean;
  slowdown?: number;
  /** Not timed: it only leaves behind what a visit leaves. */
  isRehearsal?: boolean;
}

async function visit(
  browser: BareBrowser,
  url: string,
  { runner, person, isFresh = false, slowdown = 4, isRehearsal }: Visit,
) {
  const tab = await browser.openTab({ isFresh });
  // Has to precede the navigation inside `timeFirstEvent`. The plain page takes its token from the
  // address instead.
  await tab.send('Network.setCookie', { name: 'host-session', value: person.session, url });
  if (!isRehearsal) await tab.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  const address = runner === 'ours' ? url : `${url}${PLAIN_PAGE}?token=${person.token}`;
  const tookMs = await timeFirstEvent(tab, address, person.titles);
  // Closing the tab at once would cut off the delayed store, and the warm visits would find no
  // cache.
  if (isRehearsal) await setTimeout(STAY_MS);
  await tab.close();
  return tookMs;
}

async function compare(
  group: string,
  goal: string,
  time: (runner: Runner, round: number) => Promise<number>,
): Promise<BenchResult[]> {
  const times: Record<Runner, number[]> = { ours: [], plain: [] };
  for (let round = 0; round < ROUNDS; round++) {
    // Even rounds begin with `ours`, odd ones with `plain`. The list is copied because `reverse`
    // works in place and would change the order for later rounds.
    for (const runner of round % 2 ? [...RUNNERS].reverse() : RUNNERS)
      times[runner].push(await time(runner, round));
  }
  const [ours, plain] = [getMedian(times.ours), getMedian(times.plain)];
  // Medians of 600 ms and 400 ms give a ratio of 1.5; below 1, the calendar is the faster.
  return [
    { group, name: 'ours', medianMs: ours, ratio: ours / plain, note: goal },
    { group, name: 'React with FullCalendar', medianMs: plain },
  ];
}

async function measureCold(browser: BareBrowser, url: string): Promise<BenchResult[]> {
  const timeSlowed = (slowdown: number) => async (runner: Runner, round: number) => {
    // Runner, slowdown and round make up the session, such as `ours-4-0`, so no timing meets a
    // person that an earlier one used.
    const person = await createPerson(url, `${runner}-${slowdown}-${round}`);
    return visit(browser, url, { runner, person, isFresh: true, slowdown });
  };
  const group = 'the first events: nothing stored, no file cached';
  return [
    ...(await compare(group, 'goal 1.5 ×', timeSlowed(4))),
    // Only the page's own thread is slowed, which flatters whoever has the others compile for it.
    ...(await compare(`${group}, not slowed`, 'for scale', timeSlowed(1))),
  ];
}

async function measureWarm(browser: BareBrowser, url: string): Promise<BenchResult[]> {
  const person = await createPerson(url, 'regular');
  // The browser keeps what it made of the scripts from the second visit on.
  for (const runner of [...RUNNERS, ...RUNNERS])
    await visit(browser, url, { runner, person, isRehearsal: true });
  const time = (runner: Runner) => visit(browser, url, { runner, person });
  const group = 'the first events: cache persisted, files cached';
  // Must finish before the delay below is set, which then applies to the second comparison.
  const results = await compare(group, 'goal under 1 ×', time);
  // A server on the same machine answers at once, and so hides what the cache is for.
  await control(url, person.session, 'faults', {
    kind: 'delay',
    request: '*/graphql',
    value: SLOW_ANSWER_MS,
  });
  return [
    ...results,
    ...(await compare(`${group}, the server takes ${SLOW_ANSWER_MS} ms`, 'for scale', time)),
  ];
}

export function run(): Promise<BenchResult[]> {
  return withPlainPage(() =>
    withStandIn((url) =>
      withBareBrowser(async (browser) => [
        ...(await measureCold(browser, url)),
        ...(await measureWarm(browser, url)),
      ]),
    ),
  );
}
