import { setTimeout } from 'node:timers/promises';
import { startOfDay } from 'date-fns';
import { createOpenPromise } from '@/foundation/async';
import { MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import type { BenchResult } from '../bench-result';
import { getMedian } from '../median';
import { type BareBrowser, type Tab, withBareBrowser } from '../support/bare-browser';
import { withStandIn } from '../support/stand-in';

const ROUNDS = 3;
const EVENTS = 5000;
const EVENTS_PER_REQUEST = 100;
/** What a sync covers on both sides of today, with a day to spare. */
const REACH_MS = 89 * MS_IN_DAY;
const WAIT_LIMIT_MS = 180_000;

const features = {
  'foundation-enabled': true,
  'foundation-exec': 'ww',
  'ww-enabled': true,
  'expose-app-devtools': true,
};

declare const __APP_DEVTOOLS: { isOfflineDataReady?(): boolean; runCaldavSync(): Promise<void> };
declare const longTasks: number[];

interface PausedRequest {
  requestId: string;
  request: { postData?: string };
}

async function post(url: string, path: string, body: object, method = 'POST') {
  const response = await fetch(`${url}/host/control/${path}`, { method, body: JSON.stringify(body) });
  return response.json();
}

async function fillServer(url: string): Promise<void> {
  const { email } = await post(url, 'token', {});
  // The events are spread from 89 days before the start of today to 89 days after it.
  const first = startOfDay(Date.now()).getTime() - REACH_MS;
  const toField = (index: number) => {
    // 5,000 events share 4,272 hours, and each start is rounded down to a full hour. Index 0 and 1
    // both fall into hour 0, index 2 into hour 1, and index 2,500 into hour 2,136, which is 89
    // days on.
    const start = first + Math.floor((index / EVENTS) * ((2 * REACH_MS) / MS_IN_HOUR)) * MS_IN_HOUR;
    const [from, to] = [start, start + MS_IN_HOUR].map((time) => new Date(time).toISOString());
    const event = `{uid: "BENCH-${index}", title: "Встреча ${index}", description: "Обсудить план", from: "${from}", to: "${to}"}`;
    // Each field needs an alias of its own, since GraphQL refuses the same field with different
    // arguments in one selection.
    return `e${index}: createEvent(event: ${event}) { uid }`;
  };
  // Makes 50 requests of 100 events. The total must be a multiple of the batch, or the last batch
  // would go past it.
  for (let made = 0; made < EVENTS; made += EVENTS_PER_REQUEST) {
    const fields = Array.from({ length: EVENTS_PER_REQUEST }, (_, index) => toField(made + index));
    const { errors } = await post(url, `calendar/as/${email}`, { query: `mutation { ${fields.join(' ')} }` });
    // GraphQL reports failures in the body, so a refused event would otherwise go unnoticed and
    // the load would be too small.
    if (errors) throw new Error(errors[0].message);
  }
}

/**
 * Asks the page every half second, for up to three minutes. The error prints the source of the
 * condition.
 */
async function waitUntil(tab: Tab, isTrue: () => unknown): Promise<void> {
  const deadline = Date.now() + WAIT_LIMIT_MS;
  while (!(await tab.evaluate(isTrue))) {
    if (Date.now() > deadline) throw new Error(`It never came true: ${isTrue}`);
    await setTimeout(500);
  }
}

/** Each request goes on when the listener is through with it. The page takes no part in this. */
async function interceptOperations(tab: Tab, listener: (name: string) => Promise<void>): Promise<void> {
  tab.on<PausedRequest>('Fetch.requestPaused', ({ requestId, request }) => {
    // A request without a body or an operation name is passed to the listener as an empty name.
    listener(JSON.parse(request.postData ?? '{}').operationName ?? '')
      .then(() => tab.send('Fetch.continueRequest', { requestId }))
      // The tab may be closed with a question under way.
      .catch(() => {});
  });
  // Switched on only after the handler is in place, so that no paused request is missed and left
  // hanging.
  await tab.send('Fetch.enable', { patterns: [{ urlPattern: '*/graphql*' }] });
}

function collectLongTasks(): void {
  Object.assign(window, { longTasks: [] });
  // The observer reports only tasks from now on, so it must be running before the sync is let go.
  new PerformanceObserver((list) =>
    longTasks.push(...list.getEntries().map(({ duration }) => duration)),
  ).observe({
    entryTypes: ['longtask'],
  });
}

/** On a phone that has never seen the calendar: the long tasks of the first sync, and the requests of the next. */
async function measureRound(browser: BareBrowser, url: string) {
  const tab = await browser.openTab({ isFresh: true });
  await tab.send('Emulation.setDeviceMetricsOverride', {
    width: 360,
    height: 640,
    deviceScaleFactor: 1,
    mobile: false,
  });
  // The gate holds back FetchCalendarsEtags until it is opened. It then stays open, so the second
  // sync passes without waiting.
  const maySync = createOpenPromise();
  const names: string[] = [];
  await interceptOperations(tab, async (name) => {
    names.push(name);
    if (name === 'FetchCalendarsEtags') await maySync.promise;
  });

  // The first screen is drawn before the sync may begin, so that its own work is not counted.
  await tab.send('Page.navigate', { url });
  await waitUntil(tab, () => /Встреча \d/.test(document.body?.textContent ?? ''));
  // The text is there, but work of the first screen may still be going on, so it gets three more
  // seconds.
  await setTimeout(3000);
  await tab.evaluate(collectLongTasks);
  maySync.resolve();
  await waitUntil(tab, () => __APP_DEVTOOLS.isOfflineDataReady?.());
  const tasks = await tab.evaluate(() => longTasks);

  // Emptied in place, because the listener goes on pushing into this same array. What follows
  // belongs to the second sync alone.
  names.length = 0;
  await tab.evaluate(() => __APP_DEVTOOLS.runCaldavSync());
  await tab.close();
  return { longTasks: tasks, requests: names };
}

export function measureFirstSync(): Promise<BenchResult[]> {
  return withStandIn(async (url) => {
    await post(url, 'settings', { features }, 'PATCH');
    await fillServer(url);
    const rounds = await withBareBrowser(async (browser) => {
      const measured = [];
      for (let round = 0; round < ROUNDS; round += 1) measured.push(await measureRound(browser, url));
      return measured;
    });
    // The 0 stands in for a round without long tasks, where the maximum would be -Infinity. A
    // median of 0 is then reported as NaN.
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
