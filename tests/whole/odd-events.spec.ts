/*
 * Feeds the calendar overlong, malformed or markup-laden content and checks that the page stays
 * usable. In the first three groups of tests, routes from `odd-events` rewrite the server's
 * answers, `watchForeignRequests` starts recording, the page is opened, and `expectCalm` looks
 * once something expected has shown. Routes and recorder have to be in place before the first
 * navigation, or early answers and requests slip past them. The last two tests cover a shortened
 * field on saving, and links that lead out of the page.
 */
import type { Page } from '@playwright/test';
import { createElsewhere, findEvent, getEditRoute, openEvent } from '../event-pages/server-events';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';
import { addOddEvents, getOddEventRoute, giveOddNames, oddEvents } from './odd-events';

/**
 * The ordinary event from which the odd ones are built. `findEvent` looks it up by this title, so
 * the data behind `host` has to contain it.
 */
const sound = 'Обед с Олегом';
/** A crowded view has two thousand elements and as many words. */
const MOST_ELEMENTS = 8000;
/**
 * Lower than the roughly 60,000 characters of one long text in `oddEvents`, so even a single one
 * drawn in full goes over the limit.
 */
const MOST_LETTERS = 40_000;

/** Whatever somebody else's text made the page ask of another site. */
function watchForeignRequests(page: Page): string[] {
  // Returned while still empty and filled later by the listener, so callers have to hold on to
  // this very array.
  const asked: string[] = [];
  page.on('request', (request) => {
    if (new URL(request.url()).hostname === 'foreign.example') asked.push(request.url());
  });
  return asked;
}

async function expectCalm(page: Page, foreignRequests: string[]): Promise<void> {
  // One evaluation, so that all three figures belong to the same moment. Nothing is retried here:
  // callers first wait for a sign that the view has been drawn.
  const { elements, letters, wasAttacked } = await page.evaluate(() => ({
    elements: document.querySelectorAll('*').length,
    // biome-ignore lint/performance/useDomNodeTextContent: the page's own scripts are no text to read.
    letters: document.body.innerText.length,
    wasAttacked: 'wasAttacked' in window,
  }));
  expect([wasAttacked, foreignRequests]).toEqual([false, []]);
  // `addOddEvents` adds 1,020 events to a list. Eight elements for each would make 8,160, so a
  // view cannot pass by drawing them all in detail.
  expect(elements).toBeLessThan(MOST_ELEMENTS);
  expect(letters).toBeLessThan(MOST_LETTERS);
}

for (const [view, route] of [
  ['agenda', '/'],
  ['day', '/#/day/2027/3/17'],
  ['week', '/#/week/2027/3/17'],
] as const) {
  test(`odd events cost the ${view} only themselves`, async ({ page, host }) => {
    await host.change({ features: { 'enabled-touch-view-modes': 'day,week' } });
    await addOddEvents(page, (await findEvent(host, sound)).uid);
    const foreignRequests = watchForeignRequests(page);
    await page.goto(route);
    await expect(page.getByText('Зарядка').first()).toBeVisible();
    await expectCalm(page, foreignRequests);
  });
}

// Each entry of `oddEvents` makes two tests, one without and one with the rich editor; 20 entries
// give 40.
for (const isRich of [false, true]) {
  for (const name of Object.keys(oddEvents)) {
    test(`${name}: opens in the form${isRich ? ' with the rich editor' : ''}`, async ({ page, host }) => {
      await host.change({ features: { 'formatted-event-description-enabled': isRich } });
      const { uid, calendar } = await findEvent(host, sound);
      await addOddEvents(page, uid);
      const foreignRequests = watchForeignRequests(page);
      // The uid is odd but the calendar is that of the sound event, since that is the event the
      // server is really asked for.
      await page.goto(getOddEventRoute(name, calendar.uid));
      const { form, description } = new EventPageScreen(page);
      // What is too long for the rich editor is only there to be read.
      const textToRead = form.getByText(/^(ссылка|строка|верх|абзац)/).first();
      // Three outcomes are fine: an editable description, a text to read, or the notice that there
      // is no event. The words looked for above begin texts in `oddEvents`, so the two have to
      // change together.
      await expect(description.or(textToRead).or(page.getByText('Тут нет события')).first()).toBeVisible();
      await expectCalm(page, foreignRequests);
    });
  }
}

test('odd names of calendars, people and events stay in their places', async ({ page, host }) => {
  test.setTimeout(180_000);
  await host.change({ profile: 'full' });
  const event = await findEvent(host, sound);
  await giveOddNames(page);
  const foreignRequests = watchForeignRequests(page);
  await page.goto('/');
  // The last sign is a piece of the odd name itself: it is found only if the markup is shown as
  // readable text.
  for (const [route, sign] of [
    ['/agenda/2027-03-17', 'Весь день'],
    ['/inbox', 'Может быть'],
    ['/updates', 'Может быть'],
    ['/calendar/edit/WORK', 'Доступ по ссылке'],
    ['/create', 'Цвет события'],
    ['/calendars', 'Принять'],
    ['/publicCalendars?public-clnd-path=Спорт|Футбол|Клубы', 'wasAttacked'],
  ] as const) {
    // Only the hash changes, so the document stays, and a flag set by an earlier view would still
    // be seen in the later ones.
    await page.evaluate((hash) => void location.assign(`#${hash}`), route);
    await expect(page.getByText(sign).filter({ visible: true }).first(), route).toBeInViewport();
    await expectCalm(page, foreignRequests);
  }
  await page.goto(`/#${getEditRoute(event)}`);
  await new EventPageScreen(page).chooseFromMenu('Удалить');
  const question = page.getByRole('alertdialog');
  await expect(question.getByRole('button', { name: 'Удалить' })).toBeInViewport();
  // No word sticks out, and none turns the question round.
  expect(await question.evaluate((card) => card.scrollWidth - card.clientWidth)).toBe(0);
  await expect(question).not.toContainText('\u202E');
  await expectCalm(page, foreignRequests);
});

test('a field that shows a part of its text saves the whole', async ({ page, host }) => {
  await host.change({ features: { 'event-loc-max-l': 1_000_000 } });
  const { calendar, from, to } = await findEvent(host, sound);
  // 200,010 characters: 4 in front, 200,000 letters and 6 behind. With the 8 typed below, 200,018
  // have to be saved, though the field itself shows fewer than 40,000.
  const place = `Зал ${'я'.repeat(200_000)} конец`;
  await createElsewhere(host, 'Далеко', from, to, {
    calendar: calendar.uid,
    location: { description: place },
  });
  const form = new EventPageScreen(page);
  await openEvent(page, host, 'Далеко');
  // Typed at the very start instead of filled in, because `fill` would replace the whole text.
  await form.place.press('Home');
  await form.place.pressSequentially('Большой ');
  expect((await form.place.inputValue()).length).toBeLessThan(MOST_LETTERS);
  await form.title.fill('Близко');
  await form.save.click();
  // The new title tells the saved event from the old one. While the lookup fails, `null` keeps the
  // poll going.
  await expect
    .poll(async () => (await findEvent(host, 'Близко').catch(() => null))?.location?.description)
    .toBe(`Большой ${place}`);
});

test("a link in a holiday's description opens outside, and no other site takes the page's place", async ({
  page,
  context,
  host,
}) => {
  // Set on the context, so that it also answers pages opened by a link.
  await context.route('https://foreign.example/**', (route) => route.fulfill({ body: 'Чужая страница' }));
  await page.route('**/calendar/graphql', async (route) => {
    if (route.request().postDataJSON().operationName !== 'FetchEvent') return route.fallback();
    const json = await (await route.fetch()).json();
    const { event } = json.data;
    const description = '<a href="https://foreign.example/a">ссылка</a> <a href="/?theme=dark">сюда</a>';
    Object.assign(event, { descType: 'TEXT', description });
    Object.assign(event.calendar, { uid: 'holidays', type: 'HOLIDAYS' });
    return route.fulfill({ json });
  });
  await openEvent(page, host, sound);
  const link = page.getByRole('link', { name: 'ссылка' });
  // The wait starts before the click, or a page that opens quickly could be missed.
  const [opened] = await Promise.all([context.waitForEvent('page'), link.click()]);
  await expect(opened).toHaveURL('https://foreign.example/a');
  await Promise.all([context.waitForEvent('page'), page.getByRole('link', { name: 'сюда' }).click()]);
  // The route above would answer this address, so the page stays only if the navigation itself is
  // stopped.
  await page.evaluate(() => window.location.assign('https://foreign.example/b'));
  await expect(link).toBeVisible();
  await expect(page).toHaveURL(/#\/edit/);
});
