/*
 * Times the event form as its list of attendees grows: opening it, scrolling the list, and pasting
 * addresses or awkward text. `run` launches a browser against the server from `withStandIn` and
 * hands a single page to `measure`, which creates a small and a large meeting, slows the processor
 * and then works through the steps on that page. Openings and pastes both go through `openForm`,
 * which first leaves the form that is showing. The order matters, because the scrolling uses the
 * large form that the timing before it left open.
 */
import { chromium, type Page } from '@playwright/test';
import { ATTENDEE_FEATURES, createMeeting, findMeeting } from '../tests/attendees/server-attendees';
import { AttendeesRow } from '../tests/screens/attendees-row';
import { TestHost } from '../tests/support/native-host';
import { spacePresses } from '../tests/support/space-presses';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { withStandIn } from './support/stand-in';

/**
 * The rounds that count. `repeat` makes one more and drops it.
 */
const ROUNDS = 7;
const group = 'attendees, processor slowed four times';
/**
 * Also the value of the attribute by which `scrollList` finds the list, so the meeting and the
 * selector must agree.
 */
const CROWD = 2500;

const makeEmails = (count: number) =>
  Array.from({ length: count }, (_, index) => `person-${index}@far.example`);

/** Leaves the open form, and gives the milliseconds until the next one shows its attendees. */
async function openForm(page: Page, route: string): Promise<number> {
  // Changing the hash keeps the document loaded, so a later opening measures the form and not the
  // start of the whole app.
  await page.evaluate(() => location.assign('#/404'));
  // A form with pasted people asks first.
  const gone = page.locator('#event-form').waitFor({ state: 'detached' });
  const leaving = page.getByRole('button', { name: 'Уйти' }).click({ timeout: 30_000 });
  // The first to succeed decides. Where no question is asked the click finds no button, and its
  // late failure is absorbed here instead of failing the round.
  await Promise.any([gone, leaving]);
  // If the click won, the form may still be there. Its attendees would satisfy the search below at
  // once, and the time would come out near zero.
  await gone;
  // The clock runs inside the page, so the messages between this process and the browser are not
  // counted.
  return page.evaluate(async (hash) => {
    const start = performance.now();
    location.assign(hash);
    // Looks once a frame, so the result is no finer than the length of a frame.
    while (!document.querySelector('[aria-label="Участники"]')) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, `#${route}`);
}

/** Until the frame after the paste has been drawn. */
async function paste(page: Page, text: string): Promise<number> {
  await openForm(page, '/create');
  const { input } = new AttendeesRow(page);
  await input.focus();
  // Lets work left over from opening the form finish, which would otherwise fall into the measured
  // time.
  await page.waitForTimeout(500);
  return input.evaluate(async (element, pasted) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', pasted);
    const start = performance.now();
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
    // The callback runs before its frame is painted. The timer set after it fires as a later task,
    // which is why both waits are needed.
    await new Promise(requestAnimationFrame);
    await new Promise((resolve) => setTimeout(resolve));
    return performance.now() - start;
  }, text);
}

/** The tasks of over 50 ms while the whole list is flung by, three rows a frame. */
async function scrollList(page: Page): Promise<number[]> {
  await new AttendeesRow(page).more.click();
  const list = page.locator(`[data-show-attendees-count="${CROWD}"]`);
  await list.waitFor();
  await page.waitForTimeout(2000);
  return list.evaluate(async (element) => {
    const durations: number[] = [];
    const observer = new PerformanceObserver((tasks) =>
      durations.push(...tasks.getEntries().map((task) => task.duration)),
    );
    observer.observe({ type: 'longtask' });
    for (let frame = 0; frame < 200; frame++) {
      // One step a frame makes the list draw at each position, where a single jump would skip the
      // rows between.
      element.scrollTop += 108;
      await new Promise(requestAnimationFrame);
    }
    observer.disconnect();
    return durations;
  });
}

async function repeat(measure: () => Promise<number>): Promise<number> {
  const durations: number[] = [];
  // With `<=`, seven rounds mean eight runs. The first, which also pays for warming up, is cut off
  // before the median is taken.
  for (let round = 0; round <= ROUNDS; round++) durations.push(await measure());
  return getMedian(durations.slice(1));
}

async function measure(page: Page): Promise<BenchResult[]> {
  const host = new TestHost(page, 'bench');
  await host.change({ features: ATTENDEE_FEATURES });
  const addMeeting = async (people: number) => {
    // The number of people serves as the title too, by which the meeting is found again. One
    // address fewer is invited than people are counted: 4 for the meeting of 5, 2,499 for the list
    // of 2,500.
    await createMeeting(host, String(people), makeEmails(people - 1));
    const meeting = await findMeeting(host, String(people));
    return `/edit?${new URLSearchParams({ uid: meeting?.uid ?? '', calendar: meeting?.calendar.uid ?? '' })}`;
  };
  // Both are made before the processor is slowed, so the preparation doesn't take four times as
  // long.
  const [small, large] = [await addMeeting(5), await addMeeting(CROWD)];
  await page.goto('/#/404');
  await page.getByRole('main').waitFor();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const openSmall = await repeat(() => openForm(page, small));
  const openLarge = await repeat(() => openForm(page, large));
  // Needs the large form open, as the last round of `openLarge` leaves it. The next step opens the
  // creation form instead.
  const longTasks = await scrollList(page);
  const pasteFew = await repeat(() => paste(page, makeEmails(100).join(', ')));
  const pasteMany = await repeat(() => paste(page, makeEmails(1000).join(', ')));
  const odd: number[] = [];
  for (const piece of ['a', 'a ', 'a@', '"', '<a@a.', 'a@a.a) ']) {
    // Repeats are rounded down: the piece of one character is repeated 50,000 times, the one of
    // seven 7,142 times, for 49,994 characters. These run once each, and the largest time is
    // reported, not the median.
    odd.push(await paste(page, `@${piece.repeat(50_000 / piece.length)}`));
  }

  return [
    { group, name: 'open an event of 5', medianMs: openSmall },
    {
      group,
      name: 'open an event of 2,500',
      medianMs: openLarge,
      ratio: openLarge / openSmall,
      note: 'at most 1.5',
    },
    {
      group,
      name: 'scroll its list',
      medianMs: Number.NaN,
      note: `tasks over 50 ms: ${longTasks.map(Math.round).join(', ') || 'none'}`,
    },
    { group, name: 'paste 100 addresses', medianMs: pasteFew },
    {
      group,
      name: 'paste 1,000 addresses',
      medianMs: pasteMany,
      ratio: pasteMany / pasteFew,
      note: 'at most 12',
    },
    { group, name: 'paste 50 kB of odd text, the worst', medianMs: Math.max(...odd), note: 'at most 100 ms' },
  ];
}

export function run(): Promise<BenchResult[]> {
  return withStandIn(async (url) => {
    // With `||` an empty variable counts as unset too, and Playwright then chooses its own
    // browser.
    const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });
    try {
      const page = await browser.newPage({
        baseURL: url,
        viewport: { width: 360, height: 720 },
        hasTouch: true,
      });
      // The cookie and the script belong to the context and have to be there before `measure`
      // loads the page. The value is the same word that `measure` gives to `TestHost`.
      await page.context().addCookies([{ name: 'host-session', value: 'bench', url }]);
      // It answers the question in the form that it leaves more quickly than anybody could read it.
      await page.context().addInitScript(spacePresses);
      return await measure(page);
    } finally {
      await browser.close();
    }
  });
}
