import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, type BrowserContext, chromium, devices } from '@playwright/test';
import type { BenchResult } from './bench-result';
import { timeFirstEvent } from './cold-start/first-paint';
import { control, createPerson, type Person } from './cold-start/person';
import { PLAIN_PAGE, withPlainPage } from './cold-start/with-plain-page';
import { getMedian } from './median';
import { slowDown } from './views/phones';
import { withBrowser } from './views/race';

const ROUNDS = Number(process.env.BENCH_ROUNDS ?? 7);
const RUNNERS = ['ours', 'plain'] as const;
/** In the zone of the sample data. */
const PHONE = { ...devices['Pixel 7'], locale: 'ru-RU', timezoneId: 'Europe/Moscow' };
/** The calendar stores its cache a second after the last answer. */
const STAY_MS = 2000;
const SLOW_ANSWER_MS = 500;

type Runner = (typeof RUNNERS)[number];

/** In a new tab, which has a new process, as a web view that has just been opened. */
async function start(phone: BrowserContext, url: string, runner: Runner, person: Person, stayMs = 0) {
  await phone.addCookies([{ name: 'host-session', value: person.session, url }]);
  const page = await phone.newPage();
  if (!stayMs) await slowDown(page);
  const address = runner === 'ours' ? url : `${url}${PLAIN_PAGE}?token=${person.token}`;
  const tookMs = await timeFirstEvent(page, address, person.titles);
  await page.waitForTimeout(stayMs);
  await page.close();
  return tookMs;
}

async function compare(
  group: string,
  goal: string,
  time: (runner: Runner, round: number) => Promise<number>,
): Promise<BenchResult[]> {
  const times: Record<Runner, number[]> = { ours: [], plain: [] };
  for (let round = 0; round < ROUNDS; round++) {
    for (const runner of round % 2 ? [...RUNNERS].reverse() : RUNNERS)
      times[runner].push(await time(runner, round));
  }
  const [ours, plain] = [getMedian(times.ours), getMedian(times.plain)];
  return [
    { group, name: 'ours', medianMs: ours, ratio: ours / plain, note: goal },
    { group, name: 'React with FullCalendar', medianMs: plain },
  ];
}

function measureCold(browser: Browser, url: string): Promise<BenchResult[]> {
  return compare('the first events: nothing stored, no file cached', 'goal 1.5 ×', async (runner, round) => {
    const person = await createPerson(url, `${runner}-${round}`);
    const phone = await browser.newContext(PHONE);
    const tookMs = await start(phone, url, runner, person);
    await phone.close();
    return tookMs;
  });
}

/** With a profile on disk: only there does the browser keep what it made of the scripts, as a web view does. */
async function measureWarm(url: string): Promise<BenchResult[]> {
  const profile = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  const executablePath = process.env.CHROMIUM || undefined;
  const phone = await chromium.launchPersistentContext(profile, { ...PHONE, executablePath });
  try {
    const person = await createPerson(url, 'regular');
    // Compiled code is kept from the second visit on.
    for (const runner of [...RUNNERS, ...RUNNERS]) await start(phone, url, runner, person, STAY_MS);
    const time = (runner: Runner) => start(phone, url, runner, person);
    const group = 'the first events: cache persisted, files cached';
    const results = await compare(group, 'goal under 1 ×', time);
    await control(url, person.session, 'faults', { kind: 'delay', request: '*/graphql', value: SLOW_ANSWER_MS });
    const slow = await compare(`${group}, answers take ${SLOW_ANSWER_MS} ms`, 'for scale', time);
    return [...results, ...slow];
  } finally {
    await phone.close();
    rmSync(profile, { recursive: true });
  }
}

export function run(): Promise<BenchResult[]> {
  return withPlainPage(() =>
    withBrowser(async (browser, url) => [...(await measureCold(browser, url)), ...(await measureWarm(url))]),
  );
}
