/*
 * Throws random stories of two or three edits to a weekly series and checks that haste does not
 * change their outcome. Each story is lived twice: once with the list reloaded and the server read
 * before each step, which gives the expected lessons, and once from the events as they were at the
 * start, either saving step by step or leaving forms while saves are held. The seed fixes both the
 * story and the way, so a failure can be played again.
 */
import type { Page } from '@playwright/test';
import { Dice } from '../../host/offline/random/dice';
import { AgendaScreen } from '../screens/agenda-screen';
import { ALL, EventPageScreen, LATER, ONE } from '../screens/event-page-screen';
import type { TestHost } from '../support/native-host';
import { leaveWhileSaving } from './leave-failing-save';
import { expect, test } from './pages-test';
import { createElsewhere, getEditRoute, readEvents } from './server-events';

const firstSeed = Number(process.env.HASTE_SEED ?? 0);
/**
 * HASTE_SEED=7 alone plays seed 7 once; with neither variable set, seeds 0, 1 and 2 are played.
 */
const runs = Number(process.env.HASTE_RUNS ?? (process.env.HASTE_SEED ? 1 : 3));

const LESSON = 'Скрипка';
const TITLES = ['Альт', 'Флейта', 'Гобой'] as const;
/** The series has three times, a week apart. */
const DAYS = [17, 24, 31] as const;

const edits = {
  title: (form: EventPageScreen, { position }: Step) => form.title.fill(TITLES[position] ?? LESSON),
  place: (form: EventPageScreen, { position }: Step) => form.place.fill(`Зал ${position}`),
  hour: (form: EventPageScreen, { position }: Step) => form.startTime.fill(`1${position}:00`),
  day: (form: EventPageScreen, { position, index }: Step) => {
    // UTC keeps the date from slipping by a day in the ISO text, and March runs over into April:
    // index 2 at position 2 gives 31 + 3, which is 3 April. A shift of one to three days also
    // keeps times that are a week apart in their order.
    const date = new Date(Date.UTC(2027, 2, (DAYS[index] ?? 0) + position + 1));
    return form.startDate.fill(date.toISOString().slice(0, 10));
  },
};

interface Step {
  position: number;
  /** Which of the three times is open. */
  index: number;
  edit: keyof typeof edits;
  range: string;
}

/** Never for times that an earlier step has made two series of: whoever waits is asked about one of these only. */
function throwStory(dice: Dice): Step[] {
  // The first time of the latest split, or 0 while the series is whole. After LATER at index 1,
  // ALL is no longer offered, and LATER only at 1 or 2.
  let split = 0;
  return Array.from({ length: 2 + dice.below(2) }, (_, position) => {
    const index = dice.below(DAYS.length);
    const ranges = [ONE, ...(index > 0 && index >= split ? [LATER] : []), ...(split === 0 ? [ALL] : [])];
    const range = dice.pick(ranges);
    if (range === LATER) split = index;
    return { position, index, edit: dice.pick(Object.keys(edits) as Step['edit'][]), range };
  });
}

const readLessons = async (host: TestHost) =>
  (await readEvents(host)).filter(({ title }) => [LESSON, ...TITLES].some((word) => word === title));

/** Gives what the server has in the end. Whoever `waits` sees the list anew before each change. */
async function live(page: Page, host: TestHost, story: readonly Step[], way: 'waits' | 'goes on' | 'leaves') {
  await host.seed({});
  const times = ['2027-03-17T18:00:00+03:00', '2027-03-17T19:00:00+03:00'] as const;
  const recurrence = { freq: 'WEEKLY', interval: 1, count: DAYS.length };
  await createElsewhere(host, LESSON, ...times, { uid: `SERIES ${way}`, recurrence });
  const openList = async () => {
    await page.goto('/#/agenda');
    await page.reload();
    await new AgendaScreen(page).rows.first().waitFor();
  };
  await openList();
  const before = await readLessons(host);
  const form = new EventPageScreen(page);
  const answer = way === 'leaves' ? await host.hold('UpdateEvent') : undefined;
  for (const step of story) {
    if (way === 'waits') await openList();
    // Whoever does not wait takes the route from the events as they were before the first change,
    // so it may name a time that has moved or been split off since.
    const event = (way === 'waits' ? await readLessons(host) : before)[step.index];
    if (!event) throw new Error('The series has lost a time');
    await page.goto(`/#${getEditRoute(event)}`);
    await edits[step.edit](form, step);
    if (answer && step !== story.at(-1)) {
      await leaveWhileSaving(form, host, step.range);
      continue;
    }
    await form.saveFor(step.range);
    // The held answers are let go only after the last save has been asked for, so that one starts
    // while the earlier ones are still open.
    answer?.();
    await expect(page).toHaveURL(/#\/agenda/);
  }
  await expect(page.getByText(/изменили/)).toHaveCount(0);
  const toMoscow = (time: string) => new Date(Date.parse(time) + 3 * 3_600_000).toISOString().slice(5, 16);
  // Given back as a function so that the caller can poll: after forms were left, the agenda may
  // show before all saves have arrived.
  return async () =>
    (await readLessons(host)).map(
      ({ from, title, location }) => `${toMoscow(from)} ${title} ${location?.description ?? ''}`,
    );
}

test.beforeEach(({ host }) => host.change({ features: { 'foundation-enabled': false } }));

for (let seed = firstSeed; seed < firstSeed + runs; seed++)
  test(`a series is the same whether its changes are waited for or not: seed ${seed}`, async ({
    page,
    host,
  }) => {
    test.slow();
    const dice = new Dice(seed);
    const story = throwStory(dice);
    const way = dice.pick(['goes on', 'leaves'] as const);
    const expected = await (await live(page, host, story, 'waits'))();
    const read = await live(page, host, story, way);
    const told = story.map(({ edit, index, range }) => `${edit} of time ${index + 1} for "${range}"`);
    await expect.poll(read, `${told.join(', ')}; the person ${way}`).toEqual(expected);
  });
