import { type Browser, devices, type Page } from '@playwright/test';
import { build, type Rolldown } from 'vite';
import { type Meeting, toServerEvent } from './crowd';

declare global {
  function show(view: 'day' | 'week', day: string): void;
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

/** The real page, whose questions for events are answered with these. */
export async function openOurs(browser: Browser, url: string, meetings: Meeting[]): Promise<Page> {
  const page = await openPhone(browser);
  // A session of its own: what an earlier page has stored must not come back.
  await page.context().addCookies([{ name: 'host-session', value: `bench-${Date.now()}`, url }]);
  const features = { 'enabled-touch-view-modes': 'week' };
  await page.request.patch(`${url}/host/control/settings`, { data: { features } });
  await page.route('**/calendar/graphql', (route) => {
    const { operationName, variables } = route.request().postDataJSON();
    if (!/^FetchEvents(Lite)?$/.test(operationName)) return route.continue();
    const asked = meetings.filter(
      ({ start, end }) => end > Date.parse(variables.from) && start < Date.parse(variables.to),
    );
    const events = asked.map((meeting) => toServerEvent(meeting, variables.calendars?.[0] ?? 'bench'));
    return route.fulfill({ json: { data: { events } } });
  });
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
export function timeShowing(
  page: Page,
  view: 'day' | 'week',
  day: string,
  hasMeetings = true,
): Promise<number> {
  return page.evaluate(
    async ([kind, date, mustShow]) => {
      const paint = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
      const start = performance.now();
      show(kind, date);
      let isShown = false;
      while (!isShown) {
        if (performance.now() - start > 60_000) throw new Error(`The meetings of ${date} never came`);
        await new Promise(requestAnimationFrame);
        // A card that is too narrow for its title still has it as its name.
        const title = `Встреча ${date} №`;
        isShown =
          !mustShow ||
          Boolean(
            document.querySelector(`[aria-label*="${title}"]`) ?? document.body.textContent?.includes(title),
          );
      }
      await new Promise((done) => setTimeout(done));
      const tookMs = performance.now() - start;
      // What follows the frame must not fall into the next measurement.
      await paint();
      await new Promise((done) => setTimeout(done, 200));
      await new Promise((done) => requestIdleCallback(done, { timeout: 3000 }));
      return tookMs;
    },
    [view, day, hasMeetings] as const,
  );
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
