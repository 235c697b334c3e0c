/*
 * Checks that screens stay usable on a phone that lies on its side, where height is scarce. All
 * tests start from the lying viewport; some shrink it further and enlarge the letters before the
 * screen opens, so that the first layout already has to cope. What counts is geometry: whole
 * elements in view, measured boxes, and trial clicks that fail if something lies on top. Fingers
 * are placed by measured boxes or fixed points inside the viewport, so a changed size may need
 * other coordinates.
 */
import type { Locator, Page } from '@playwright/test';
import { createElsewhere, openEvent } from '../event-pages/server-events';
import { goTo } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { DateStrip } from '../screens/date-strip';
import { DayScreen } from '../screens/day-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { WeekScreen } from '../screens/week-screen';
import { expect, test } from '../support/calendar-test';
import { drag } from '../support/gestures';
import { enlargeLetters } from '../support/letters';

/** What the app leaves of a phone of 740 × 360 that lies on its side, and of one that stands. */
const lying = { width: 740, height: 304 };
const standing = { width: 360, height: 684 };

test.use({ viewport: lying });

test('the open month leaves room for the day beside it', async ({ page }) => {
  const day = new DayScreen(page);
  await day.open('2027/3/17');
  await page.getByRole('button', { name: 'Показать месяц' }).click();
  // With weeks from Monday, March 2027 fills five rows, from 1 March to 4 April. If this last day
  // is wholly in view, so is the end of the month.
  await expect(page.getByRole('button', { name: /4 апреля 2027/ })).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('button', { name: 'Показать неделю' })).toBeInViewport({ ratio: 1 });

  const before = await day.scroller.evaluate((scroller) => scroller.scrollTop);
  const { x = 0, y = 0, width = 0, height = 0 } = (await day.scroller.boundingBox()) ?? {};
  // More than 152 of the 304 pixels must be left to the day.
  expect(height).toBeGreaterThan(lying.height / 2);
  const finger = { x: x + width / 2, y: y + height - 20 };
  // The second y is the top of the box, not the finger's: the finger goes up, from 20 above the
  // lower edge to 60 below the upper one. With a height over 152 that is at least 72 pixels.
  await drag(page, finger, { ...finger, y: y + 60 }, { stepMs: 16 });
  await expect.poll(() => day.scroller.evaluate((scroller) => scroller.scrollTop)).toBeGreaterThan(before);
  // The drag must have scrolled the day and not folded the month.
  await expect(page.getByRole('button', { name: 'Показать неделю' })).toBeVisible();
});

test('with large letters a month beside the day scrolls, and the chosen number fits its mark', async ({
  page,
  host,
}) => {
  await enlargeLetters(page, 1.5);
  await page.setViewportSize({ width: 568, height: 170 });
  await new DayScreen(page).open('2027/3/17');
  const strip = new DateStrip(page, host);
  await strip.toggle();
  const fold = page.getByRole('button', { name: 'Показать неделю' });
  // First the button must not fit, or the drag below would prove nothing.
  await expect(fold).not.toBeInViewport({ ratio: 1 });
  const isWhole = await strip.chosenDay.evaluate((day) => {
    const digits = document.createRange();
    digits.selectNodeContents(day);
    // A range measures the digits themselves, while the element's own box could hide that they run
    // over.
    return digits.getBoundingClientRect().width < day.clientWidth;
  });
  expect(isWhole).toBe(true);

  await drag(page, { x: 140, y: 140 }, { x: 140, y: 40 }, { stepMs: 16 });
  await expect(fold).toBeInViewport({ ratio: 1 });
});

test('beside each other, cards of a week show whole lines of their titles', async ({ page, host }) => {
  await host.change({ features: { 'enabled-touch-view-modes': 'week' } });
  await enlargeLetters(page, 1.5);
  // Both take the same hour, so their cards have to share the width of the day.
  for (const title of ['Занятие живописью', 'Обед с преподавателем'])
    await createElsewhere(host, title, '2027-06-16T12:00Z', '2027-06-16T13:00Z');
  const week = new WeekScreen(page);
  await week.open('2027/6/16');
  const title = week.getCard('Занятие').locator('[data-role="event-summary"]');
  const countLines = () =>
    title.evaluate((text) => text.clientWidth / Number.parseFloat(getComputedStyle(text).lineHeight));
  // The width is divided by the line height, which counts lines standing side by side: 40 pixels
  // at 20 a line make 2. One digit of precision allows less than 0.05 of a line, so a cut line
  // fails.
  await expect.poll(countLines).toBeCloseTo(2, 1);
});

test('with large letters the list can be read below what it says of its loading', async ({ page, host }) => {
  await enlargeLetters(page, 2);
  await page.setViewportSize({ width: 568, height: 146 });
  await createElsewhere(host, 'Поход', '2027-03-17T00:00Z', '2027-04-20T00:00Z', { fullDay: true });
  await page.goto('/');
  const agenda = new AgendaScreen(page);
  await expect(agenda.row('Поход').first()).toBeAttached();
  // Set only after the list has drawn its first events, so that the failure meets the later jump
  // to April.
  await host.fail({ request: 'FetchEvents', kind: 'status', value: 502 });
  await goTo(page, '/agenda/2027-04-14');

  const retry = agenda.loadNotice.getByRole('button', { name: 'Повторить' });
  const wayBack = page.getByRole('button', { name: 'Сегодня 17 марта' });
  // None of them lies over another.
  for (const part of [retry, wayBack, agenda.day('14 апреля').getByText('14 апреля')])
    await part.click({ trial: true });

  // A finger on the notice scrolls the list, too.
  const { x = 0, y = 0 } = (await agenda.loadNotice.boundingBox()) ?? {};
  await drag(page, { x: x + 40, y: y + 20 }, { x: x + 40, y: 10 }, { stepMs: 16 });
  await expect(agenda.loadNotice).toBeHidden();
  expect(await agenda.getScrollTop()).toBeGreaterThan(0);
  // The notice went out of sight by scrolling, not for good: 40 pixels back bring it into view
  // again.
  await agenda.scrollBy(-40);
  await expect(agenda.loadNotice).toBeVisible();
});

test('with large letters nothing lies over today in the year, and a week shows most of an hour', async ({
  page,
  host,
}) => {
  await host.change({ profile: 'full' });
  await enlargeLetters(page, 2);
  await page.setViewportSize({ width: 568, height: 146 });
  await page.goto('/#/year/2027/3/17');
  await page.getByRole('button', { name: '17 марта', exact: true }).click({ trial: true });

  const week = new WeekScreen(page);
  await week.open('2027/3/17');
  const allDay = await week.getFullDayCard('Дежурит Олег').first().boundingBox();
  // A missing box counts as 146, the full height, and so fails. Ending above 90 leaves at least 56
  // pixels for the hours.
  expect((allDay?.y ?? 146) + (allDay?.height ?? 0)).toBeLessThan(90);
});

test('the rows of an event take the place of its title', async ({ page, host }) => {
  await openEvent(page, host, 'Обед с Олегом');
  const { title, form } = new EventPageScreen(page);
  await expect(title).toBeInViewport({ ratio: 1 });
  const { x = 0, y = 0 } = (await form.getByText('Конец', { exact: true }).boundingBox()) ?? {};
  await drag(page, { x, y }, { x, y: y - 100 }, { stepMs: 16 });
  await expect(title).not.toBeInViewport();
});

test('what is looked at in a year stays in sight when the phone turns', async ({ page, host }) => {
  await host.change({ profile: 'full' });
  async function turn(seen: Locator): Promise<void> {
    // The first test of a turn starts lying, so standing is already a change. Going there and back
    // shows that the place is not lost on the way.
    for (const size of [standing, lying, standing]) {
      await page.setViewportSize(size);
      await expect(seen).toBeInViewport({ ratio: 1 });
      // Turning again before the page has settled could make it remember a place in the middle of
      // a movement.
      await settle(page);
    }
  }

  await page.goto('/#/year/2027/3/17');
  const august = page.getByRole('heading', { name: 'Август' });
  await august.evaluate((month) => month.scrollIntoView());
  await settle(page);
  await turn(august);

  await page.goto('/#/selectVacationDate');
  const day = page.getByRole('button', { name: /^20 сентября/ });
  // Further down than the phone is high once it lies, and in a month that then begins a row.
  await day.evaluate((element) => {
    element.scrollIntoView();
    // Scrolling back by 450 moves the day down by as much: below the 304 pixels of the lying
    // phone, yet within the 684 of the standing one.
    element.closest('[data-month]')?.parentElement?.parentElement?.scrollBy(0, -450);
  });
  await day.click();
  await settle(page);
  await turn(day);
});

/** The page knows what is looked at once nothing moves. */
const settle = (page: Page) => page.waitForTimeout(400);
