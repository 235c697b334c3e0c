import { type Browser, devices, type Page } from '@playwright/test';
import { build, type Rolldown } from 'vite';
import { type Meeting, toServerEvent } from './crowd';

export type View = 'day' | 'week';

declare global {
  function show(view: View, day: string): void;
  function startRival(name: string, meetings: Meeting[]): void;
}

export const RIVALS = ['FullCalendar', 'schedule-x', 'react-big-calendar'];

async function openPhone(browser: Browser): Promise<Page> {
  const context = await browser.newContext({ ...devices['Pixel 7'], locale: 'ru-RU', timezoneId: 'UTC' });
  return context.newPage();
}

export async function slowDown(page: Page): Promise<void> {
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

/** Not `page.route`: it would hold up every request of the page, the bridge's megabytes too. */
async function answerEvents(page: Page, meetings: Meeting[]): Promise<void> {
  const session = await page.context().newCDPSession(page);
  // The page may be closed with a question under way.
  const ignore = () => {};
  session.on('Fetch.requestPaused', ({ requestId, request }) => {
    const { operationName, variables } = JSON.parse(request.postData ?? '{}');
    if (!/^FetchEvents(Lite)?$/.test(operationName))
      return void session.send('Fetch.continueRequest', { requestId }).catch(ignore);
    const events = meetings
      .filter(({ start, end }) => end > Date.parse(variables.from) && start < Date.parse(variables.to))
      .map((meeting) => toServerEvent(meeting, variables.calendars?.[0] ?? 'bench'));
    const body = Buffer.from(JSON.stringify({ data: { events } })).toString('base64');
    const responseHeaders = [{ name: 'content-type', value: 'application/json' }];
    session
      .send('Fetch.fulfillRequest', { requestId, responseCode: 200, responseHeaders, body })
      .catch(ignore);
  });
  await session.send('Fetch.enable', { patterns: [{ urlPattern: '*/calendar/graphql' }] });
}

/** The real page, whose questions for events are answered with these. */
export async function openOurs(browser: Browser, url: string, meetings: Meeting[]): Promise<Page> {
  const page = await openPhone(browser);
  // A session of its own: what an earlier page has stored must not come back.
  await page.context().addCookies([{ name: 'host-session', value: `bench-${Date.now()}`, url }]);
  const features = { 'enabled-touch-view-modes': 'week,yearView' };
  await page.request.patch(`${url}/host/control/settings`, { data: { features } });
  await answerEvents(page, meetings);
  await page.addInitScript(() => {
    window.show = (view, day) => {
      location.hash = `/${view}/${day.split('-').map(Number).join('/')}`;
    };
  });
  await page.goto(`${url}/#/day/2030/6/5`);
  await page.locator('[data-role="column"]').waitFor();
  return page;
}

let bundle: ReturnType<typeof build> | undefined;

export async function openRival(browser: Browser, name: string, meetings: Meeting[]): Promise<Page> {
  bundle ??= build({
    configFile: false,
    logLevel: 'silent',
    publicDir: false,
    define: { 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      rolldownOptions: { input: 'bench/views/rivals.tsx', output: { codeSplitting: false } },
    },
  });
  const page = await openPhone(browser);
  await page.setContent('<meta name="viewport" content="width=device-width"><body style="margin: 0">');
  for (const file of ((await bundle) as Rolldown.RolldownOutput).output) {
    if (file.type === 'chunk') await page.addScriptTag({ content: file.code, type: 'module' });
    else await page.addStyleTag({ content: String(file.source) });
  }
  await page.waitForFunction(() => 'startRival' in window);
  await page.evaluate(([rival, events]) => startRival(rival, events), [name, meetings] as const);
  return page;
}

/** Goes there, and answers the time until a frame with the meetings that begin on that day has been painted. */
export function timeFirstFrame(page: Page, view: View, day: string, hasMeetings = true): Promise<number> {
  return page.evaluate(
    async ([kind, date, mustShow]) => {
      const title = `Встреча ${date} №`;
      function isShown(): boolean {
        // A card that is too narrow for its title still has it as its name.
        const card = document.querySelector(`[aria-label*="${title}"]`);
        if (!card) return Boolean(document.body.textContent?.includes(title));
        // Ours draws days beside the screen ahead of time.
        const { left, right } = card.getBoundingClientRect();
        return right > 0 && left < innerWidth;
      }

      const start = performance.now();
      show(kind, date);
      do {
        if (performance.now() - start > 60_000) throw new Error(`The meetings of ${date} never came`);
        await new Promise(requestAnimationFrame);
      } while (mustShow && !isShown());
      await new Promise((done) => setTimeout(done));
      return performance.now() - start;
    },
    [view, day, hasMeetings] as const,
  );
}

/** What follows a frame must not fall into the next measurement. */
export function waitForRest(page: Page): Promise<void> {
  return page.evaluate(async () => {
    const start = performance.now();
    let restsAt = start + 250;
    for (let now = start; now < restsAt && now < start + 15_000; ) {
      const before = now;
      await new Promise((done) => setTimeout(done, 20));
      now = performance.now();
      // Heavy work brings more: a second after a large answer, the cache is stored.
      if (now - before > 50) restsAt = Math.max(restsAt, now + (now - before > 200 ? 1200 : 250));
    }
  });
}

export async function timeShowing(page: Page, view: View, day: string, hasMeetings = true): Promise<number> {
  const tookMs = await timeFirstFrame(page, view, day, hasMeetings);
  await waitForRest(page);
  return tookMs;
}

/** The longest task while something is done; 0 when none reached 50 ms. */
export async function findLongestTask(page: Page, act: () => Promise<void>): Promise<number> {
  const observer = await page.evaluateHandle(() => {
    const durations: number[] = [];
    const watcher = new PerformanceObserver((list) =>
      durations.push(...list.getEntries().map(({ duration }) => duration)),
    );
    watcher.observe({ entryTypes: ['longtask'] });
    return { durations, watcher };
  });
  await act();
  await page.waitForTimeout(600);
  return observer.evaluate(({ durations, watcher }) => {
    watcher.disconnect();
    return Math.max(0, ...durations);
  });
}
