/*
 * Drives the calendar's week view, a strip of day columns, and checks which day stands first after
 * it has been moved. A test opens a date through `WeekScreen`, moves the strip by touch, mouse,
 * keyboard, host message or clock, and then polls `readFirstDay`, since the strip takes time to
 * come to rest. The address is checked beside it, because the two can differ: after a swipe the
 * route may still name the day that was opened. Events that a test needs of its own are made with
 * `createElsewhere` before the week is opened.
 */
import { createElsewhere } from '../event-pages/server-events';
import { EventFormScreen } from '../screens/event-form-screen';
import { WeekScreen } from '../screens/week-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { drag } from '../support/gestures';
import { shiftClock } from '../support/shift-clock.mjs';

/**
 * The page's clock has to stand on this day too: the toast back to today leads to 2027-03-17.
 * Routes spell dates without leading zeros, while `readFirstDay` gives them with zeros.
 */
const TODAY = '2027/3/17';
/**
 * The speed for `week.drag` at which distance alone decides where the strip rests. At 1, a drag of
 * 100 pixels carries it three days.
 */
const SLOW = 0.08;

test.beforeEach(({ host }) =>
  host.change({ features: { 'enabled-touch-view-modes': 'week', 'open-in-new-webview-enabled': false } }),
);

test('a slow drag snaps to the nearest day, a flick goes further, a scroll moves nothing', async ({
  page,
}) => {
  const week = new WeekScreen(page);
  await week.open(TODAY);
  await expect(week.getCard('Обед с Олегом')).toBeInViewport();
  await expect(week.getColumn('2027-03-31')).toHaveCount(0);
  await expectAccessible(page);

  // Columns are about 124 pixels wide here, the figure the all-day test divides by. So 50 pixels,
  // less than half a column, fall back to the 17th, while the 80 below are more than half and
  // reach the 18th.
  await week.drag(-50, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');
  await week.drag(-80, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-18');
  await week.drag(-100, 1);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-21');
  // Seventy pixels sideways would be enough for a day in a slow drag, but with 250 upwards the
  // gesture counts as a vertical scroll.
  await drag(page, { x: 200, y: 500 }, { x: 130, y: 250 });
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-21');
  await expect(page).toHaveURL(/#\/week\/2027\/3\/17/);
});

test('of two side by side a card says when it begins and when it ends', async ({ page, host }) => {
  for (const title of ['Смена', 'Уборка'])
    await createElsewhere(host, title, '2027-06-16T12:00Z', '2027-06-16T14:00Z');
  const week = new WeekScreen(page);
  await week.open('2027/6/16');
  const card = week.getCard('Смена');
  const { y = 0, height = 0 } = (await card.boundingBox()) ?? {};
  for (const clock of ['15:00', '17:00']) {
    const time = await card.getByText(clock).last().boundingBox();
    // The lower edge of the text has to stay within the card, or the time would be cut off. A text
    // without a box gives null, which the matcher rejects.
    expect(time && time.y + time.height).toBeLessThanOrEqual(y + height);
  }
});

test('an interrupted touch snaps and leaves taps alive; the toast leads back to today', async ({ page }) => {
  const week = new WeekScreen(page);
  await week.open(TODAY);
  await week.getCard('Обед с Олегом').waitFor();
  // 240 pixels are nearly two columns of 124, so the strip settles two days on, although the touch
  // ends in a cancel and not in a release.
  await week.drag(-240, SLOW, 'cancel');
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
  await week.todayToast.tap();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');
  await expect(week.todayToast).toBeHidden();
  await week.getCaption('2027-03-18').tap();
  await expect(page).toHaveURL(/#\/create\?fullDay=true&from=2027-03-18T00/);
});

test('the add button means a day that is on the screen', async ({ page, host }) => {
  await host.change({
    features: {
      'enabled-touch-view-modes': 'week',
      'open-in-new-webview-enabled': false,
      'touch-header-enabled': true,
    },
  });
  const week = new WeekScreen(page);
  const add = page.getByRole('button', { name: 'Создать событие', exact: true });
  await week.open(TODAY);
  await week.drag(80, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-16');
  // The strip begins at the 16th, but the 17th is in sight and is the day of the route, so the new
  // event gets that day and not the first column's.
  await add.tap();
  await expect(page).toHaveURL(/#\/create\?from=2027-03-17T/);

  await page.goBack();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');
  await week.drag(-240, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
  // Now the 17th has been swiped out of sight, so the first day on the screen is taken instead.
  await add.tap();
  await expect(page).toHaveURL(/#\/create\?from=2027-03-19T/);
  await page.goBack();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
});

test('the native menu changes from a swiped week to a day of it', async ({ page, host }) => {
  const week = new WeekScreen(page);
  await week.open(TODAY);
  await week.drag(-240, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
  // The last `onLayoutChange` is the one that holds after the swipe. Its first argument is JSON
  // text and has to be parsed before the menu can be read.
  const layouts = (await host.getMessages('out')).filter(({ name }) => name === 'onLayoutChange');
  const { navigation_menu } = JSON.parse(String(layouts.pop()?.args[0])).layout;
  const [views] = navigation_menu.sections;
  // The entry is tapped with the value that the page itself has sent. It has to lead to the 19th,
  // where the strip stands, and not to the 17th, where the week was opened.
  await host.tap(views.items.find(({ title }: { title: string }) => title === 'День').action.value);
  await expect(page).toHaveURL(/#\/day\/2027\/3\/19/);
});

test('a day picked in the native bar comes back into sight, also the one that was picked last', async ({
  page,
  host,
}) => {
  const week = new WeekScreen(page);
  // `Date.parse` gives milliseconds, and the host sends seconds.
  const pick = (moment: string) => host.tap('SetSelectedDate', Date.parse(moment) / 1000);
  await week.open(TODAY);
  await pick('2027-03-18T12:00+03:00');
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-18');
  await week.drag(-240, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-20');
  // The same value as in the pick before: a page that reacted only to a changed date would leave
  // the strip at the 20th.
  await pick('2027-03-18T12:00+03:00');
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-18');
});

test('a step back from an event leads to the week, and the next one out of it', async ({ page }) => {
  const week = new WeekScreen(page);
  // This first week gives the history an entry beneath the one under test. One step back has to
  // leave the form and the next has to reach the 10th, so neither the week nor the form may add an
  // entry of its own.
  await week.open('2027/3/10');
  await week.open(TODAY);
  await week.getCard('Обед с Олегом').tap();
  await expect(page).toHaveURL(/#\/edit/);
  await page.goBack();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');
  await page.goBack();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-10');
});

test('the way back to today is there also when that has moved out of sight overnight', async ({ page }) => {
  const week = new WeekScreen(page);
  await week.open('2027/3/16');
  await week.getCard('Обед с Олегом').waitFor();
  await expect(week.todayToast).toBeHidden();
  await page.evaluate(() => window.hostView?.setHidden(true));
  // The shift is counted from the clock of the test process. It is applied while the view is
  // hidden, so that the page meets the new date when it is shown again, as after a night.
  await page.evaluate(shiftClock, Date.parse('2027-03-19T08:00+03:00') - Date.now());
  await page.evaluate(() => window.hostView?.setHidden(false));
  await week.todayToast.tap();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
});

test('a calendar left open at the next days of the week is still at them in the morning', async ({
  page,
}) => {
  const week = new WeekScreen(page);
  const sleepUntil = async (morning: string) => {
    await page.evaluate(() => window.hostView?.setHidden(true));
    await page.evaluate(shiftClock, Date.parse(morning) - Date.now());
    await page.evaluate(() => window.hostView?.setHidden(false));
  };
  await week.open(TODAY);
  // This address names no date, unlike the one in the test above, so here the strip may move along
  // with today.
  await page.goto('/');
  await week.getCard('Обед с Олегом').waitFor();
  await week.drag(-240, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
  await sleepUntil('2027-03-18T08:00+03:00');
  // The mark on the 18th shows that the page has taken in the new date. Without this wait, the
  // single read below could find the 19th merely because nothing had happened yet.
  await expect(week.getCaption('2027-03-18')).toHaveAttribute('aria-current', 'date');
  expect(await week.readFirstDay()).toBe('2027-03-19');

  await week.drag(240, SLOW);
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');
  await sleepUntil('2027-03-19T08:00+03:00');
  // The evening before, today (the 18th) was in sight, so the strip follows to the new day. In the
  // first night today (the 17th) had already been swiped away, and the strip stayed where it was.
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
});

test('a screen reader meets the days in sight and two beside them, wherever the strip stands', async ({
  page,
}) => {
  const week = new WeekScreen(page);
  await week.open(TODAY);
  await week.getCard('Обед с Олегом').waitFor();
  const readDays = () =>
    page
      .locator('[data-role="week-caption-day"]:not([inert]), [data-role="column"]:not([inert])')
      .evaluateAll((parts) => parts.map((part) => part.getAttribute('data-day')?.slice(-2)).join(' '));
  // The 17th to the 19th are in sight, with two days on either side. The list runs twice because
  // the captions come before the columns.
  await expect.poll(readDays).toBe('15 16 17 18 19 20 21 15 16 17 18 19 20 21');
  await week.drag(-240, SLOW);
  await expect.poll(readDays).toBe('17 18 19 20 21 22 23 17 18 19 20 21 22 23');
});

test('the keyboard brings a day that is cut at the edge into sight, a tap on it moves nothing', async ({
  page,
}) => {
  const week = new WeekScreen(page);
  await week.open(TODAY);
  const cut = week.getCard('Выпуск версии', '2027-03-19');
  await cut.scrollIntoViewIfNeeded();
  // The tap goes near the left edge because the rest of the card may lie beyond the screen. Aimed
  // at the centre, it could make Playwright scroll the strip first.
  await cut.tap({ position: { x: 10, y: 10 } });
  await expect(page).toHaveURL(/#\/edit/);
  await page.goBack();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');

  await week.getCaption('2027-03-18').press('Tab');
  await expect(week.getCaption('2027-03-19')).toBeFocused();
  await expect.poll(() => week.readFirstDay()).toBe('2027-03-19');
});

test.describe('with a mouse', () => {
  test.use({ hasTouch: false, isMobile: false });

  test('a card is lifted, the strip follows it sideways, and the release opens nothing', async ({ page }) => {
    const week = new WeekScreen(page);
    await week.open(TODAY);
    const card = week.getCard('Обед с Олегом');
    await expect(page.locator('[data-role="resize-handle"]').first()).toBeAttached();
    const { x = 0, y = 0 } = (await card.boundingBox()) ?? {};
    await page.mouse.move(x + 100, y + 40);
    await page.mouse.down();
    // Ninety pixels to the left in five moves, so that the page sees a drag under way and not a
    // single jump.
    await page.mouse.move(x + 10, y + 40, { steps: 5 });
    await expect(page.locator('[data-role="drag-preview"]')).toBeVisible();
    await page.mouse.up();
    await expect(page.locator('[data-role="drag-preview"]')).toBeHidden();
    await expect.poll(() => week.readFirstDay()).not.toBe('2027-03-17');
    await expect(page).toHaveURL(/#\/week\/2027\/3\/17/);
  });
});

test('after a step of a week the far end of the strip has its events too', async ({ page, host }) => {
  await createElsewhere(host, 'Близкая', '2027-06-21T09:00:00Z', '2027-06-21T10:00:00Z');
  await createElsewhere(host, 'Далёкая', '2027-06-30T09:00:00Z', '2027-06-30T10:00:00Z');
  const week = new WeekScreen(page);
  await week.open('2027/6/14');
  await expect(week.getCard('Близкая')).toBeAttached();
  // A new hash does not reload the page, so the open strip has to get the missing events itself.
  // The far one lies 16 days after the first date and 9 after this one.
  await page.evaluate(() => location.assign('#/week/2027/6/21'));
  await expect.poll(() => week.readFirstDay()).toBe('2027-06-21');
  await expect(week.getCard('Далёкая')).toBeAttached();
});

test('all-day events take rows at the top and become a count below it', async ({ page, host }) => {
  await createElsewhere(host, 'Выставка', '2027-06-14T00:00:00Z', '2027-06-17T00:00:00Z', { fullDay: true });
  await createElsewhere(host, 'Ремонт', '2027-06-14T00:00:00Z', '2027-06-15T00:00:00Z', { fullDay: true });
  // A timed event, but longer than a day: it gets a card in the rows at the top as well, across
  // the 15th and the 16th.
  await createElsewhere(host, 'Поход', '2027-06-15T09:00:00Z', '2027-06-16T12:00:00Z');
  const week = new WeekScreen(page);
  await week.open('2027/6/14');
  await page.locator('[data-role="day"][data-day="2027-06-14"]').getByText('+1').tap();
  await expect(week.getFullDayCard('Выставка')).toHaveCount(1);

  const [show, repair, hike] = await Promise.all(
    ['Выставка', 'Ремонт', 'Поход'].map((title) => week.getFullDayCard(title).boundingBox()),
  );
  // Widths in columns: the end of an all-day event is exclusive, so the 14th to the 17th makes
  // three. A missing box counts as 0 and fails.
  expect([show, repair, hike].map((box) => Math.round((box?.width ?? 0) / 124))).toEqual([3, 1, 2]);
  expect(repair?.y).toBeGreaterThan(show?.y ?? 0);
  // The hike begins on the day after the repair, so both fit into the second row.
  expect(hike?.y).toBe(repair?.y);
});

test('of a crowd of long events, only the rows near the screen are drawn', async ({ page, host }) => {
  // Numbers of three digits sort alike as text and as numbers, and no title is the beginning of
  // another.
  for (let index = 100; index < 300; index++)
    await createElsewhere(host, `Век ${index}`, '2027-03-01T10:00:00Z', '2126-03-01T10:00:00Z');
  const week = new WeekScreen(page);
  await week.open(TODAY);
  await page.locator('[data-role="day"][data-day="2027-03-17"]').getByText(/^\+\d/).tap();
  await expect(week.getFullDayCard('Век 100')).toBeInViewport();
  await expect(week.getFullDayCard('Век 299')).toHaveCount(0);
  await page.locator('[data-role="week-all-day"]').evaluate((area) => area.scrollTo(0, area.scrollHeight));
  await expect(week.getFullDayCard('Век 299')).toBeInViewport();
  await expect(week.getFullDayCard('Век 100')).toHaveCount(0);
});

test('beside a crowd of all-day events one can still be added, also after a scroll', async ({
  page,
  host,
}) => {
  for (let index = 100; index < 120; index++)
    await createElsewhere(host, `Смена ${index}`, '2027-03-17T00:00:00Z', '2027-03-18T00:00:00Z', {
      fullDay: true,
    });
  const week = new WeekScreen(page);
  await week.open(TODAY);
  await page.locator('[data-role="day"][data-day="2027-03-17"]').getByText(/^\+\d/).tap();
  const last = week.getFullDayCard('Смена 119');
  await last.scrollIntoViewIfNeeded();
  const box = await last.boundingBox();
  // Sixty pixels to the right of a card that fills the 17th is the column of the 18th, at the
  // height of the same row. Without a box nothing is tapped, and the check of the address fails.
  if (box) await page.touchscreen.tap(box.x + box.width + 60, box.y + 8);
  await expect(page).toHaveURL(/#\/create\?fullDay=true&from=2027-03-18T00/);
});

test('an event over midnight is in two columns, one that ends at midnight in one', async ({ page, host }) => {
  await createElsewhere(host, 'Смена', '2027-06-14T22:00:00+03:00', '2027-06-15T02:00:00+03:00');
  // An end at midnight is exclusive: this one stays within the 14th, while the event before it
  // reaches into the 15th.
  await createElsewhere(host, 'Кино', '2027-06-14T23:00:00+03:00', '2027-06-15T00:00:00+03:00');
  const week = new WeekScreen(page);
  await week.open('2027/6/14');
  await expect(week.getCard('Смена', '2027-06-14')).toBeVisible();
  await expect(week.getCard('Смена', '2027-06-15')).toBeVisible();
  await expect(week.getCard('Кино')).toHaveCount(1);
});

test.describe('on a tablet west of Greenwich', () => {
  // Midnight UTC is 17:00 of the day before in this zone in late March, so a date that took a way
  // through UTC would show up one day off.
  test.use({ timezoneId: 'America/Los_Angeles', viewport: { width: 1024, height: 768 } });

  test('captions and columns stay in line, and the way back leads to the same days', async ({
    page,
    host,
    now,
  }) => {
    await host.seed({ now, timezone: 'America/Los_Angeles' });
    const week = new WeekScreen(page);
    await week.open(TODAY);
    await expect.poll(() => week.readFirstDay()).toBe('2027-03-17');
    await week.drag(-150, SLOW);
    await expect.poll(() => week.readFirstDay()).toBe('2027-03-18');
    const [caption, column] = [
      await week.getCaption('2027-03-23').boundingBox(),
      await week.getColumn('2027-03-23').boundingBox(),
    ];
    // If neither has a box, the unequal defaults 0 and 99 keep the check from passing.
    expect(Math.abs((caption?.x ?? 0) - (column?.x ?? 99))).toBeLessThan(4);

    await week.todayToast.waitFor();
    await week.getCaption('2027-03-20').tap();
    await expect(new EventFormScreen(page).startDate).toHaveValue('2027-03-20');
    await page.goBack();
    await expect(page).toHaveURL(/#\/week\/2027\/3\/18/);
    await expect.poll(() => week.readFirstDay()).toBe('2027-03-18');
  });
});
