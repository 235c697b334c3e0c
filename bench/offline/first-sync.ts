import { type Browser, chromium, type Page } from '@playwright/test';
import { currentMonthStartTimestamp, MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import type { BenchResult } from '../bench-result';
import { getMedian } from '../median';
import { withStandIn } from '../support/stand-in';

const ROUNDS = 3;
const EVENTS = 5000;
const EVENTS_PER_REQUEST = 100;
/** What a sync covers on both sides of the start of the month, with a day to spare. */
const REACH_MS = 89 * MS_IN_DAY;
const SYNC_LIMIT_MS = 180_000;

const features = {
  'foundation-enabled': true,
  'foundation-exec': 'ww',
  'ww-enabled': true,
  'expose-app-devtools': true,
};

declare const __APP_DEVTOOLS: { isOfflineDataReady?(): boolean; runCaldavSync(): Promise<void> };

async function post(url: string, path: string, body: object, method = 'POST') {
  const response = await fetch(`${url}/host/control/${path}`, { method, body: JSON.stringify(body) });
  return response.json();
}

async function fillServer(url: string): Promise<void> {
  const { email } = await post(url, 'token', {});
  const first = currentMonthStartTimestamp(new Date()) - REACH_MS;
  const toField = (index: number) => {
    const start = first + Math.floor((index / EVENTS) * ((2 * REACH_MS) / MS_IN_HOUR)) * MS_IN_HOUR;
    const [from, to] = [start, start + MS_IN_HOUR].map((time) => new Date(time).toISOString());
    const event = `{uid: "BENCH-${index}", title: "Встреча ${index}", description: "Обсудить план", from: "${from}", to: "${to}"}`;
    return `e${index}: createEvent(event: ${event}) { uid }`;
  };
  for (let made = 0; made < EVENTS; made += EVENTS_PER_REQUEST) {
    const fields = Array.from({ length: EVENTS_PER_REQUEST }, (_, index) => toField(made + index));
    const { errors } = await post(url, `calendar/as/${email}`, { query: `mutation { ${fields.join(' ')} }` });
    if (errors) throw new Error(errors[0].message);
  }
}

/** The first screen is drawn before the sync may begin, so that its own work is not counted. */
async function syncForTheFirstTime(page: Page, url: string): Promise<number[]> {
  let release = (): void => undefined;
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/graphql*', async (route) => {
    if (route.request().postData()?.includes('FetchCalendarsEtags')) await released;
    await route.continue();
  });
  await page.goto(url);
  await page
    .getByText(/Встреча \d/)
    .first()
    .waitFor();
  await page.waitForTimeout(3000);
  const tasks = await page.evaluateHandle(() => {
    const durations: number[] = [];
    const observer = new PerformanceObserver((list) =>
      durations.push(...list.getEntries().map(({ duration }) => duration)),
    );
    observer.observe({ entryTypes: ['longtask'] });
    return durations;
  });
  release();
  // Intercepted requests cost the page time of their own.
  await page.unrouteAll({ behavior: 'wait' });
  await page.waitForFunction(() => __APP_DEVTOOLS.isOfflineDataReady?.(), null, {
    timeout: SYNC_LIMIT_MS,
    polling: 500,
  });
  return tasks.jsonValue();
}

/** Gives the names of the requests that it took. */
async function syncAgain(page: Page): Promise<string[]> {
  const names: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/graphql')) names.push(request.postDataJSON().operationName);
  });
  await page.evaluate(() => __APP_DEVTOOLS.runCaldavSync());
  return names;
}

/** On a phone that has never seen the calendar. */
async function measureRound(browser: Browser, url: string) {
  const page = await browser.newPage({ viewport: { width: 360, height: 640 } });
  try {
    return { longTasks: await syncForTheFirstTime(page, url), requests: await syncAgain(page) };
  } finally {
    await page.close();
  }
}

export function measureFirstSync(): Promise<BenchResult[]> {
  return withStandIn(async (url) => {
    await post(url, 'settings', { features }, 'PATCH');
    await fillServer(url);
    const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });
    const rounds = [];
    try {
      for (let round = 0; round < ROUNDS; round += 1) rounds.push(await measureRound(browser, url));
    } finally {
      await browser.close();
    }
    const longest = getMedian(rounds.map(({ longTasks }) => Math.max(0, ...longTasks)));
    const counts = rounds.map(({ longTasks }) => longTasks.length).join(', ');
    const requests = rounds[0]?.requests ?? [];
    const fetches = requests.filter((name) => name.startsWith('FetchEvents')).length;
    const group = 'a sync of 5,000 events, with the worker';
    return [
      {
        group,
        name: 'the first: longest task in the page',
        medianMs: longest || Number.NaN,
        note: `tasks over 50 ms in each round: ${counts}; limit 0`,
      },
      {
        group,
        name: 'the next, when nothing has changed',
        medianMs: Number.NaN,
        note: `${fetches} requests for events, limit 0; asked: ${requests.join(', ')}`,
      },
    ];
  });
}
