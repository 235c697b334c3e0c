/*
 * Checks that the calendar stays readable and usable on a narrow screen once its letters are
 * enlarged. The hooks set up the host and the letters before a test opens its first page. A test
 * then prepares what it needs on the host, opens a screen through the screen objects and measures
 * the laid-out result inside the page, by width, hidden height, lines or visible share. Most
 * layout checks are polled, since data, fonts and animations can still move things after a page
 * has opened. The last group takes its route from the gallery's table of dialogs and looks for
 * unreadable text at each stop.
 */
import type { Locator, Page } from '@playwright/test';
import { openNewEvent } from '../event-form/open-new-event';
import { createElsewhere, openEvent } from '../event-pages/server-events';
import { openGallery } from '../kit/gallery';
import { openSynced, SYNC_FAILURE, switchOnOfflineMode } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { AttendeesRow } from '../screens/attendees-row';
import { CalendarFormScreen } from '../screens/calendar-form-screen';
import { DayScreen } from '../screens/day-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { PlannerScreen } from '../screens/planner-screen';
import { expect, test } from '../support/calendar-test';
import { drag } from '../support/gestures';
import { enlargeLetters } from '../support/letters';
import type { TestHost } from '../support/native-host';
import { findUnreadableTexts } from '../support/unreadable-texts';
import { galleryDialogStops } from './dialog-stops';
import type { Stop } from './tour';

// The default for the tests below. A group with its own `test.use` replaces it before the page
// exists, while a single test calls `setViewportSize` and so can also change the size halfway.
test.use({ viewport: { width: 320, height: 620 } });

// Both steps come before a test's own navigation, so the first screen it opens already has the
// setting and the larger letters. A test that needs other settings calls `host.change` again
// before it opens its page.
test.beforeEach(async ({ page, host }) => {
  await host.change({ appConfig: { 'qa-enabled': false } });
  await enlargeLetters(page, 2);
});

// Requests can still be on their way when a test ends. With `ignoreErrors` the routes are removed
// without waiting for running handlers, and what those throw afterwards does not fail a test that
// has passed.
test.afterEach(({ context }) => context.unrouteAll({ behavior: 'ignoreErrors' }));

/** Text in a line has no width of its own: its box tells. */
const isWhole = (text: Locator) =>
  text.evaluate((element) => {
    // `clientWidth` is 0 for an inline element, so the climb goes on to the nearest ancestor that
    // has a width. If there is none, `box` ends as null and the answer is false, not a pass by
    // default.
    let box: Element | null = element;
    while (box?.clientWidth === 0) box = box.parentElement;
    // `scrollWidth` exceeds `clientWidth` when content sticks out sideways: a word of 150 pixels
    // in a box of 120 gives 150 <= 120, so false. Height plays no part here; `countHiddenPixels`
    // measures that.
    return box !== null && box.scrollWidth <= box.clientWidth;
  });

/** What only shows once it is scrolled. */
const countHiddenPixels = (text: Locator) =>
  text.evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight);

/** Line by line, with soft hyphens where they show. */
const readLines = (text: Locator) =>
  text.evaluate((element) => {
    // Keyed by the top edge of the letters, in pixels. A Map keeps the order of insertion and the
    // walker goes in document order, so the values come out as the lines are read.
    const lines = new Map<number, string>();
    const range = document.createRange();
    const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
    while (walker.nextNode()) {
      const node = walker.currentNode as Text;
      // The index serves as an offset in the text node, which suits letters that take one UTF-16
      // unit each, as Cyrillic ones do.
      for (const [index, letter] of [...node.data].entries()) {
        range.setStart(node, index);
        range.setEnd(node, index + 1);
        // A letter can have several boxes or none. The last box counts; without any, the width
        // falls back to 0 and the next line leaves the letter out.
        const { top = 0, width = 0 } = [...range.getClientRects()].pop() ?? {};
        // A soft hyphen has a width only where the word really breaks, so an unused one disappears
        // and a used one is read as "-". That is how one long word becomes "робототех-" and
        // "ники".
        if (width > 0) lines.set(top, (lines.get(top) ?? '') + letter.replace('\u00AD', '-'));
      }
    }
    // The space at which a line wraps may still be counted to that line, so the ends are trimmed
    // before the comparison.
    return [...lines.values()].map((line) => line.trim());
  });

// The two titles cover both sides of the rule: in the first, the short word stays whole and only
// the long one is divided; the second fits in its line and must come back as a single entry.
test('in the list of days only a word that is longer than its line breaks, between syllables', async ({
  page,
}) => {
  await page.goto(AgendaScreen.getAddress('2027-03-17T12:00+03:00'));
  const day = new AgendaScreen(page).day('17 марта');
  const read = (title: string) => readLines(day.getByText(title).first());
  await expect.poll(() => read('Кружок робототехники')).toEqual(['Кружок', 'робототех-', 'ники']);
  await expect.poll(() => read('Английский')).toEqual(['Английский']);
});

test('an event says who invites and in which calendar it is', async ({ page, host }) => {
  await openEvent(page, host, 'Показ новой версии');
  const form = new EventPageScreen(page).form;
  await expect.poll(() => isWhole(new AttendeesRow(page).chips.getByText('Олег Белов'))).toBe(true);
  await expect.poll(() => isWhole(form.getByText('Мой календарь', { exact: true }))).toBe(true);
});

// The same address is checked in two roles. The first event is created under another account with
// the host among its attendees, so the host opens it as a guest; the second goes through
// `createElsewhere`, without attendees.
test('a guest can read the whole address, and so can its author', async ({ page, host }) => {
  const event = {
    uid: 'FAR-AWAY',
    title: 'Юбилей',
    description: '',
    from: '2027-03-18T15:00:00+03:00',
    to: '2027-03-18T18:00:00+03:00',
    location: { description: 'Кафе «Мельница», ул. Большая Садовая, дом 12, корпус 3, 2-й этаж' },
    attendees: [{ email: host.email, role: 'REQUIRED' }],
  };
  const creation = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }';
  await host.runElsewhere(creation, { event }, 'darya.zimina@korvalo.example');
  const { location } = event;
  await createElsewhere(host, 'Новоселье', event.from, event.to, { location });
  for (const title of [event.title, 'Новоселье']) {
    await openEvent(page, host, title);
    const form = new EventPageScreen(page);
    await expect(form.title).toHaveValue(title);
    // Waiting for the value has to come first: a field that is still empty has nothing to overflow
    // and would count as whole.
    await expect(form.place).toHaveValue(location.description);
    await expect.poll(() => isWhole(form.place)).toBe(true);
  }
});

test('the title of an event can be read to its end', async ({ page, host }) => {
  const title = 'Ольга ведёт внуков в бассейн и на кружок';
  await createElsewhere(host, title, '2027-03-17T15:00+03:00', '2027-03-17T16:00+03:00');
  await openEvent(page, host, title);
  await expect.poll(() => countHiddenPixels(new EventPageScreen(page).title)).toBe(0);
});

test('beside the month, all answers to an invitation are on the screen', async ({ page }) => {
  await page.setViewportSize({ width: 640, height: 320 });
  await page.goto(AgendaScreen.getAddress('2027-03-18T12:00+03:00'));
  const answer = page.getByRole('button', { name: 'Может быть' }).first();
  await answer.scrollIntoViewIfNeeded();
  const { x = 640, width = 0 } = (await answer.boundingBox()) ?? {};
  // The right edge may lie at most on the edge of the viewport: x 500 and width 130 give 630 and
  // pass, while width 150 gives 650 and fails.
  expect(x + width).toBeLessThanOrEqual(640);
});

test('on the smallest phone, held sideways, an event can be read beside the week', async ({ page }) => {
  await page.setViewportSize({ width: 480, height: 145 });
  await page.goto(AgendaScreen.getAddress('2027-04-14T12:00+03:00'));
  const title = new AgendaScreen(page).day('14 апреля').getByText('Зарядка');
  await expect(title).toBeInViewport({ ratio: 1 });
  // Read once, without polling, because the expectation above has already waited for the title to
  // be fully in view. A single entry means that the word was not divided even in this narrow
  // column.
  expect(await readLines(title)).toEqual(['Зарядка']);
  expect(await page.evaluate(findUnreadableTexts)).toEqual([]);
});

test('the day and the hour of an event stand nearest to what they are', async ({ page, host }) => {
  await openEvent(page, host, 'Обед с Олегом');
  const { form } = new EventPageScreen(page);
  const getBox = async (part: Locator) => (await part.boundingBox()) ?? { y: 0, height: 0 };
  const start = await getBox(form.getByText('Начало', { exact: true }));
  const day = await getBox(form.getByText('ср, 17 мар.').first());
  const hour = await getBox(form.getByText('13:00', { exact: true }));
  const end = await getBox(form.getByText('Конец', { exact: true }));
  // Compares two vertical gaps: from the bottom of "Начало" to its day, and from the hour down to
  // "Конец". With the label at 100, 40 high, and the day at 150, the first is 10; with the hour at
  // 200, 40 high, and "Конец" at 270, the second is 30, and 10 < 30 passes.
  expect(day.y - start.y - start.height).toBeLessThan(end.y - hour.y - hour.height);
});

test('start and end stand alike, though one word is longer', async ({ page, host }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await openEvent(page, host, 'Показ новой версии');
  const days = new EventPageScreen(page).form.getByText('чт, 18 мар.');
  await expect(days).toHaveCount(2);
  // Measured only after both dates are known to be there, since `boundingBox` is a single reading
  // and would not wait for the second one to be drawn in its final place.
  const [start, end] = [await days.first().boundingBox(), await days.last().boundingBox()];
  expect(start?.x).toBe(end?.x);
});

test('calendars can be told by their names', async ({ page }) => {
  await page.goto('/#/calendars');
  for (const name of ['Мой календарь', 'События из писем'])
    await expect.poll(() => isWhole(page.getByText(name, { exact: true }))).toBe(true);
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 320, height: 418 } });

  test('a question about a series can be answered at once', async ({ page, host }) => {
    await openEvent(page, host, 'Английский');
    const form = new EventPageScreen(page);
    await form.chooseFromMenu('Удалить');
    await expect(form.rangeDialog.getByRole('button', { name: 'Удалить' })).toBeInViewport({ ratio: 1 });
    // With nothing hidden in the dialog's content, the whole question and its choices show without
    // scrolling, and the button checked above is not bought at their expense.
    await expect.poll(() => countHiddenPixels(form.rangeDialog.locator('.kestoModalFrame__content'))).toBe(0);
    await form.rangeDialog.getByText('Все события').click();
    await expect(form.rangeDialog.getByRole('radio', { name: 'Все события' })).toBeChecked();
  });

  test('a question shows its answers', async ({ page, host }) => {
    await openEvent(page, host, 'Обед с Олегом');
    const form = new EventPageScreen(page);
    // The changed title is what gives the back button something to ask about; the question then
    // stays open while the screen is turned from upright to sideways.
    await form.title.fill('Поздний обед');
    await host.deliver('BackPressed');
    for (const size of [
      { width: 320, height: 418 },
      { width: 600, height: 231 },
    ]) {
      await page.setViewportSize(size);
      for (const name of ['Уйти', 'Остаться'])
        await expect(form.getButton(name)).toBeInViewport({ ratio: 1 });
    }
  });

  test('the title of an invitation leaves its place to the rows', async ({ page, host }) => {
    await openEvent(page, host, 'Показ новой версии');
    const { title } = new EventPageScreen(page);
    // Makes sure that the title starts in view. Otherwise the last expectation could hold without
    // the drag having moved anything.
    await expect(title).toBeInViewport();
    await drag(page, { x: 160, y: 250 }, { x: 160, y: 10 }, { stepMs: 16 });
    await expect(title).not.toBeInViewport();
  });

  test('an invitation can be read and answered, though it overlaps another event', async ({ page, host }) => {
    await createElsewhere(host, 'Общее собрание', '2027-03-18T12:30+03:00', '2027-03-18T13:30+03:00');
    await openEvent(page, host, 'Показ новой версии');
    const { title, form } = new EventPageScreen(page);
    const [start, warning] = [form.getByText('Начало', { exact: true }), form.getByText('В это время')];
    const answer = form.getByRole('button', { name: 'Может быть' });
    // The warning takes up room of its own, so the other parts are judged only once it is in the
    // document. The overlapping event has to exist before the invitation is opened.
    await expect(warning).toBeAttached();
    for (const part of [title, start, answer]) await expect(part).toBeInViewport({ ratio: 1 });

    await warning.scrollIntoViewIfNeeded();
    await expect.poll(() => page.evaluate(findUnreadableTexts)).toEqual([]);

    // On its side there is no room for the answers beside anything else.
    await page.setViewportSize({ width: 568, height: 160 });
    await title.scrollIntoViewIfNeeded();
    for (const part of [title, start]) await expect(part).toBeInViewport({ ratio: 1 });
    // One drag moves the finger by 120 pixels, which may not be enough. `toPass` repeats drag and
    // check together until the answer is wholly in view, and the short inner timeout keeps each
    // attempt brief.
    await expect(async () => {
      await drag(page, { x: 280, y: 140 }, { x: 280, y: 20 }, { stepMs: 16 });
      await expect(answer).toBeInViewport({ ratio: 1, timeout: 500 });
    }).toPass();
    expect(await page.evaluate(findUnreadableTexts)).toEqual([]);
  });

  test('the year opens with today in sight', async ({ page, host }) => {
    await host.change({ profile: 'full' });
    await page.goto('/#/year/2027/3/17');
    const today = page.getByRole('button', { name: '17 марта', exact: true });
    const button = page.getByRole('button', { name: 'Рассчитать отпускные' });
    await expect(today).toBeVisible();
    const measureGap = async () => {
      const [above, below] = [await today.boundingBox(), await button.boundingBox()];
      // A missing box gives -1, which the poll below treats as not there yet. With today at 300,
      // 40 high, and the button at 350, the gap is 10; a button that covers part of the day gives
      // a negative number.
      return above && below ? below.y - above.y - above.height : -1;
    };
    // The button slides in.
    await expect.poll(measureGap).toBeGreaterThanOrEqual(0);
  });
});

test('held sideways, titles leave their place to what is set or chosen', async ({ page, host }) => {
  await host.change({ profile: 'full' });
  await page.setViewportSize({ width: 568, height: 162 });
  await page.goto('/#/calendar/edit/WORK');
  const calendar = new CalendarFormScreen(page);
  await calendar.title.fill('Дни рождения внуков и именины');
  // Each part is scrolled to and must then be in full view together with the save button, so
  // neither the title nor the button may take the room that the setting needs.
  for (const part of [calendar.color(1), page.getByText('Описание', { exact: true })]) {
    await part.scrollIntoViewIfNeeded();
    for (const shown of [part, page.getByRole('button', { name: 'Сохранить' })])
      await expect(shown).toBeInViewport({ ratio: 1 });
  }
  await calendar.title.fill('Работа');

  await page.goto('/#/create');
  const planner = new PlannerScreen(page);
  await planner.prompt.click();
  const room = planner.getChip('Ладога');
  await room.click();
  for (const shown of [room, planner.done]) await expect(shown).toBeInViewport({ ratio: 1 });
});

test.describe('abroad', () => {
  // The events of these tests are written with +03:00; a browser in another zone is what gives the
  // app a reason to ask. The feature has to be switched on before the page opens.
  test.use({ timezoneId: 'America/New_York' });

  test('the question about the time zone shows where one is, and its answers', async ({ page, host }) => {
    await host.change({ features: { 'use-user-timezone-modal-sugest': true } });
    await page.goto('/');
    const card = page.getByRole('dialog', { name: 'Обновить часовой пояс?' });
    for (const size of [
      { width: 320, height: 410 },
      { width: 568, height: 145 },
    ]) {
      await page.setViewportSize(size);
      for (const name of ['Обновить', 'Отмена'])
        await expect(card.getByRole('button', { name })).toBeInViewport({ ratio: 1 });
      // The last line may touch the edge.
      await expect.poll(() => countHiddenPixels(card.locator('.kestoModalFrame__content'))).toBeLessThan(4);
    }
  });
});

test('over the keyboard there is room to choose a guest', async ({ page }) => {
  const form = await openNewEvent(page);
  await form.title.fill('Встреча со старыми друзьями у реки');
  const guests = new AttendeesRow(page);
  await guests.input.click();
  // Halves the height, from 620 to 310, as an open keyboard would. It comes after the tap on the
  // field and before typing, the order in which a person would meet it.
  await page.setViewportSize({ width: 320, height: 310 });
  await guests.input.pressSequentially('Дар');
  await expect(guests.options.first()).toContainText('Дарья');
  // Half a pixel may be left over.
  for (const part of [guests.input, guests.options.nth(1), form.save])
    await expect(part).toBeInViewport({ ratio: 0.98 });
  const { y = 0 } = (await form.save.boundingBox()) ?? {};
  // The bottom of the second suggestion may not pass the top of the save button: 180 + 50 = 230
  // fits above a button at 240. That both are in view was settled before, so the fallbacks hardly
  // matter here.
  const second = await guests.options.nth(1).boundingBox();
  expect((second?.y ?? y) + (second?.height ?? 0)).toBeLessThanOrEqual(y);
});

test('the buttons of a draft can be read', async ({ page, host }) => {
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  // The times are in UTC, unlike those of the other events: 07:00 to 08:00 is 10:00 to 11:00 at
  // +03:00.
  const draft = {
    title: 'Чай с соседями',
    from: '2027-03-18T07:00:00.000Z',
    to: '2027-03-18T08:00:00.000Z',
    attendees: [],
    attaches: [],
    calendar: { uid: '', color: '#4c84f0', type: 'PERSONAL' },
  };
  // The draft is stored as JSON under a key that begins with the host's own email, and before the
  // page of drafts is opened, so that the page finds it on loading.
  await host.store({ [`${host.email}__draft`]: JSON.stringify({ one: draft }) });
  await page.goto('/#/draft');
  await page.getByRole('button', { name: draft.title }).click();
  for (const name of ['Сохранить', 'Удалить'])
    await expect
      .poll(() => isWhole(page.getByRole('button', { name, exact: true }).getByText(name)))
      .toBe(true);
});

test('a reminder says how and when it comes', async ({ page }) => {
  const form = await openNewEvent(page);
  for (const text of ['Приложение', 'за 10 мин.'])
    await expect.poll(() => isWhole(form.reminders.getByText(text, { exact: true }).first())).toBe(true);
});

test('where a tap asks to delete a calendar, a second one would keep it', async ({ page }) => {
  await page.goto('/#/calendar/edit/WORK');
  await page.getByRole('button', { name: 'Другие действия' }).click();
  const choice = page.getByRole('button', { name: 'Удалить', exact: true });
  // A trial click waits until the button can be clicked and has stopped moving, but does not press
  // it. The box taken next is therefore the place where the finger will really land.
  await choice.click({ trial: true });
  const place = await choice.boundingBox();
  if (!place) throw new Error('The menu is not open');
  await choice.click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  // Looks up what now lies under the middle of the old button: a box at 40, 500 of 240 by 60 gives
  // the point 160, 530. `closest` climbs from an inner label to its button, and polling allows for
  // a dialog that is still moving in.
  const readTapped = () =>
    page.evaluate(
      ({ x, y, width, height }) =>
        document.elementFromPoint(x + width / 2, y + height / 2)?.closest('button')?.textContent,
      place,
    );
  await expect.poll(readTapped).toBe('Отменить');
});

test('the open month says of which year it is', async ({ page }) => {
  await new DayScreen(page).open('2027/3/17');
  await page.getByRole('button', { name: 'Показать месяц' }).click();
  await expect.poll(() => isWhole(page.getByText('2027', { exact: true }))).toBe(true);
});

test('one can read which day it is, and go back to today', async ({ page }) => {
  // A day in another year than the rest of the tests use, so its heading has to carry the year as
  // well as the weekday.
  await page.goto(AgendaScreen.getAddress('2028-03-18T12:00+03:00'));
  const agenda = new AgendaScreen(page);
  await expect(agenda.day('18 марта 2028').getByText('суббота')).toBeInViewport({ ratio: 1 });
  await new DayScreen(page).open('2027/3/24');
  const wayBack = page.getByRole('button', { name: 'Сегодня 17 марта' });
  await expect(wayBack).toBeInViewport({ ratio: 1 });
  // Much of the day lies below it.
  expect((await wayBack.boundingBox())?.width).toBeLessThan(240);
});

test('a card of half an hour shows whole lines of its title', async ({ page, host }) => {
  const creation = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }';
  const event = {
    uid: 'LONG-NAME',
    title: 'Согласование макетов новой страницы',
    description: '',
    from: '2027-03-17T14:00:00+03:00',
    to: '2027-03-17T14:30:00+03:00',
    attendees: [{ email: host.email, role: 'REQUIRED' }],
  };
  await host.runElsewhere(creation, { event }, 'darya.zimina@korvalo.example');
  const day = new DayScreen(page);
  await day.open('2027/3/17');
  const card = day.getCard('Согласование');
  // Gives the bottom edge of a part. A title that starts at 304 and is 48 high ends at 352, inside
  // a card that ends at 360; a title box reaching past the card would have a line cut through.
  const getEnd = async (part: Locator) => {
    const { y = 0, height = 0 } = (await part.boundingBox()) ?? {};
    return y + height;
  };
  expect(await getEnd(card.locator('[data-role="event-summary"]'))).toBeLessThanOrEqual(await getEnd(card));
});

test('the card of a whole day is as high as its letters', async ({ page }) => {
  const day = new DayScreen(page);
  await day.open('2027/3/17');
  const title = day.getFullDayCard('Дежурит Олег').getByText('Дежурит Олег');
  await expect
    .poll(() => title.evaluate(({ clientHeight, scrollHeight }) => scrollHeight - clientHeight))
    .toBe(0);
  // The title hiding nothing is only half of it: its box must also be lower than the card, so that
  // the card encloses the letters and does not cut them.
  const card = await day.getFullDayCard('Дежурит Олег').boundingBox();
  expect((await title.boundingBox())?.height).toBeLessThan(card?.height ?? 0);
});

test('no two days of a vacation run their costs into each other', async ({ page, host }) => {
  await host.change({ profile: 'full' });
  await page.goto('/#/selectVacationDate');
  const getBox = async (day: string) => {
    const cost = page.getByRole('button', { name: new RegExp(`^${day} марта`) }).locator('[data-cost]');
    return (await cost.boundingBox()) ?? { x: 0, width: 0 };
  };
  const [saturday, sunday] = [await getBox('20'), await getBox('21')];
  // A cost without a box is reported as zeros, and 0 would pass the comparison below. A real width
  // shows that there is something to compare; then 200 + 38 = 238 leaves a gap before a neighbour
  // at 242.
  expect(saturday.width).toBeGreaterThan(0);
  expect(saturday.x + saturday.width).toBeLessThan(sunday.x);
});

test('buttons that do not fit beside each other stand one above the other', async ({ page }) => {
  await openGallery(page, 'calendar-dialogs');
  await page.getByRole('button', { name: 'Подписка', exact: true }).click();
  const dialog = page.getByRole('dialog');
  for (const name of ['Сохранить', 'Отменить'])
    await expect.poll(() => isWhole(dialog.getByText(name, { exact: true }))).toBe(true);
});

test('the mark of the current time shows its first digit', async ({ page }) => {
  await new DayScreen(page).open('2027/3/17');
  // Accepts 12:10 to 12:19, so the minutes that pass while the test runs do not matter.
  await expect(page.getByText(/^12:1\d$/)).toBeInViewport({ ratio: 1 });
});

test('the longest message, that a change has to wait, shows what one can do', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'foundation-back-sync-m-rtrs': 1, 'offline-first': true });
  await openSynced(page);
  // Set only after the first sync has gone through, and before saving, so that it is the sending
  // of this one change that fails. The message may take long to come, hence the longer timeout
  // further down.
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 404 });
  await openEvent(page, host, 'Обед с Олегом');
  const form = new EventPageScreen(page);
  await form.title.fill('Поздний обед');
  await form.save.click();
  const message = page.getByRole('alert').filter({ hasText: SYNC_FAILURE });
  await expect(message).toBeVisible({ timeout: 40_000 });
  // Its end says that nothing is lost.
  await expect.poll(() => countHiddenPixels(message.locator('[data-test-id="message-text"]'))).toBe(0);
  for (const size of [
    { width: 320, height: 620 },
    { width: 568, height: 170 },
  ]) {
    await page.setViewportSize(size);
    for (const name of ['Закрыть', 'Повторить', 'Не сохранять'])
      await expect(message.getByRole('button', { name })).toBeInViewport({ ratio: 1 });
  }
  expect(await page.evaluate(findUnreadableTexts)).toEqual([]);
});

test.describe('no text is broken, covered or cut off', () => {
  // One page walks through many screens.
  test.describe.configure({ timeout: 300_000 });
  // Asks the app to do without animations, so that a text is less likely to be judged while it is
  // still sliding or fading.
  test.use({ contextOptions: { reducedMotion: 'reduce' } });

  // Lets the stop bring the page to its place and return a sign of arrival, waits for that sign,
  // and then polls until no unreadable text is left. The expectation is soft: a failure is noted
  // under the stop's name and the walk goes on, whereas a stop that throws, or a sign that never
  // shows, ends the test.
  async function read(page: Page, host: TestHost, name: string, stop: Stop): Promise<void> {
    // Changes only the hash, so the page goes to another route without being loaded anew.
    const goTo = (route: string) => page.evaluate((hash) => void location.assign(`#${hash}`), route);
    const sign = await stop({ root: page, host, goTo });
    // A sign may match hidden elements too, so the visible ones are picked out before the first is
    // taken.
    await sign.filter({ visible: true }).first().waitFor();
    const look = () => page.evaluate(findUnreadableTexts);
    await expect.configure({ soft: true }).poll(look, { message: name, timeout: 5000 }).toEqual([]);
  }

  test('in any dialog of the gallery', async ({ page, host }) => {
    // Each entry pairs the gallery section to open with the stop that brings up the dialog; its
    // key becomes the name in a failure. A new entry in that table is covered here without any
    // change.
    for (const [id, [section, stop]] of Object.entries(galleryDialogStops)) {
      await openGallery(page, section);
      await read(page, host, id, stop);
    }
  });
});
