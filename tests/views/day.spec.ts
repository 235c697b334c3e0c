/*
 * Drives the day view with taps, swipes and drags and checks what the screen, the address and the
 * messages to the native host then say. A test shapes the host first, with features, events made
 * elsewhere or requests that are held or fail, then opens a day and acts on it. Screen objects
 * find the cards and turn places on the grid into times. Unless a group sets its own `now`, the
 * clock shows 12:10 on 17 March 2027 in Moscow, so an hour given in UTC stands three hours later
 * on the grid.
 */
import type { Page } from '@playwright/test';
import { createElsewhere } from '../event-pages/server-events';
import { DateStrip } from '../screens/date-strip';
import { DayScreen } from '../screens/day-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { WeekScreen } from '../screens/week-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { drag, swipe } from '../support/gestures';
import type { TestHost } from '../support/native-host';

const TODAY = '2027/3/17';
const LUNCH = 'Обед с Олегом';

/**
 * Keeps the first argument of each message with this name, in the order of the list. The list is
 * read once, without waiting, so a test that expects a message has to poll this; an empty array
 * means that none has been sent so far.
 */
async function readMessages(host: TestHost, name: string): Promise<unknown[]> {
  return (await host.getMessages('out'))
    .filter((message) => message.name === name)
    .map(({ args }) => args[0]);
}

function readQuery(page: Page): Record<string, string> {
  // The query stands behind the hash, where `URL.searchParams` does not see it, so the part after
  // the question mark is cut out by hand. An address without one gives an empty object, and a
  // repeated name keeps its last value.
  return Object.fromEntries(new URLSearchParams(new URL(page.url()).hash.split('?')[1]));
}

test('opens at the current time, with overlapping events side by side', async ({ page, host }) => {
  await host.change({ appConfig: { 'qa-enabled': false } });
  const day = new DayScreen(page);
  await day.open(TODAY);
  await expect(page.getByRole('button', { name: `${LUNCH}, 13:00 – 14:00` })).toBeInViewport();
  await expect(day.timeLine).toBeInViewport();
  expect(await day.readTimeAt(day.timeLine)).toBe('12:10');

  const titles = ['Созвон с подрядчиком', 'Обсуждение макетов', 'Проверить смету'];
  expect(await Promise.all(titles.map((title) => day.readTimeAt(day.getCard(title))))).toEqual([
    '10:45',
    '10:15',
    '11:00',
  ]);
  let taken = 0;
  for (const title of titles) {
    // The titles are listed by column from left to right, not by time, and a card must begin
    // strictly to the right of where the one before it ended. A card without a box counts as x = 0
    // and fails at once, since 0 is not greater than the first `taken`.
    const { x = 0, width = 0 } = (await day.getCard(title).boundingBox()) ?? {};
    expect(x, title).toBeGreaterThan(taken);
    taken = x + width;
  }
  await expectAccessible(page);
});

test('a card shows its times only while the title leaves room', async ({ page, host }) => {
  // Fourteen times 16 characters make a title of 224, on a card that stands at 15:00 – 16:00 in
  // Moscow. So 15:00, looked for below, is the start that the title has to push out, while the
  // short lunch keeps even its end, 14:00.
  await createElsewhere(host, 'Долгое название '.repeat(14), '2027-03-17T12:00:00Z', '2027-03-17T13:00:00Z');
  const day = new DayScreen(page);
  await day.open(TODAY);
  await expect(day.getCard(LUNCH).getByText('14:00')).toBeInViewport();
  await expect(day.getCard('Долгое название')).toBeInViewport({ ratio: 1 });
  await expect(day.getCard('Долгое название').getByText('15:00')).not.toBeInViewport();
});

test('of a long event the name stays in sight, below the events of the whole day', async ({ page, host }) => {
  await host.change({ features: { 'enabled-touch-view-modes': 'day,week' } });
  // On 17 March this event runs from midnight to 19:00. Its upper edge lies twelve hours above the
  // time line, so a name that stayed at that edge would be scrolled away.
  await createElsewhere(host, 'Дежурство', '2027-03-16T20:00+03:00', '2027-03-17T19:00+03:00');
  for (const view of [new DayScreen(page), new WeekScreen(page)]) {
    await view.open(TODAY);
    await expect(page.locator('#today-current-time')).toBeInViewport();
    const name = view.getCard('Дежурство').getByText('Дежурство').last();
    await expect(name).toBeInViewport({ ratio: 1 });
    // Being in the viewport does not show that nothing lies on top. The name must therefore also
    // begin below the lower edge of a full-day card.
    const { y = 0, height = 0 } = (await view.getFullDayCard('Дежурит Олег').first().boundingBox()) ?? {};
    expect((await name.boundingBox())?.y).toBeGreaterThan(y + height);
  }
});

test('a crowded hour keeps its words whole: narrow cards have their titles run down them', async ({
  page,
  host,
}) => {
  for (let index = 0; index < 9; index++)
    await createElsewhere(host, `Созвон с подрядчиком ${index}`, '2027-06-16T12:00Z', '2027-06-16T14:00Z');
  const day = new DayScreen(page);
  await day.open('2027/6/16');
  const title = day.getCard('Созвон с подрядчиком 5').locator('[data-role="event-summary"]');
  const { width = 0, height = 0 } = (await title.boundingBox()) ?? {};
  expect(height).toBeGreaterThan(100);
  expect(width).toBeLessThan(30);
  await expectAccessible(page);
});

test('another day opens at the start of work, also when the user is known late', async ({ page, host }) => {
  const release = await host.hold('UserQuery');
  await new DayScreen(page).open('2027/3/24');
  release();
  await expect(page.getByText('13:00', { exact: true }).first()).toBeInViewport();
  // That was no scrolling by the user, at which the way back would hide.
  await page.waitForTimeout(600);
  await expect(page.getByRole('button', { name: 'Сегодня 17 марта' })).toBeInViewport();
});

test('a tap on free time starts an event there', async ({ page, host }) => {
  // With this feature off, the form for a new event opens in the same page and its values can be
  // read from the address. Tests below that leave it alone wait for an `OpenPopup` message
  // instead.
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  const day = new DayScreen(page);
  await day.open(TODAY);
  await day.getCard(LUNCH).waitFor();
  await day.tapTime('15:40');
  await expect(page).toHaveURL(/#\/create/);
  const { from = '', to = '', createContent } = readQuery(page);
  // 15:40 falls into the half hour from 15:30 to 16:00, and that half hour becomes the event. Both
  // ends are compared as dates, so the offset in which the address writes them does not matter.
  expect([new Date(from), new Date(to), createContent]).toEqual([
    new Date('2027-03-17T15:30+03:00'),
    new Date('2027-03-17T16:00+03:00'),
    'android_free_space_click',
  ]);
});

test('a tap on a card opens its event, and the way back leads to the same hour', async ({ page, host }) => {
  const day = new DayScreen(page);
  await day.open(TODAY);
  await day.getCard(LUNCH).waitFor();
  await day.scrollTo('09:00');
  // Taken after the scrolling and in pixels, because a view that came back at some other hour
  // might still have the card in sight.
  const position = await day.scroller.evaluate((scroller) => scroller.scrollTop);

  await day.getCard('Планёрка').tap();
  await expect(day.column).toBeHidden();
  expect(readQuery(page)).toMatchObject({
    from: '2027-03-17',
    recurrenceId: expect.any(String),
  });
  expect(await readMessages(host, 'OpenPopup')).toEqual([]);

  await page.goBack();
  await expect(day.getCard('Планёрка')).toBeInViewport();
  expect(await day.scroller.evaluate((scroller) => scroller.scrollTop)).toBe(position);
});

test('a finger that scrolls, or swipes too little, neither taps nor changes the day', async ({
  page,
  host,
}) => {
  const day = new DayScreen(page);
  await day.open(TODAY);
  const { x = 0, y = 0 } = (await day.getCard(LUNCH).boundingBox()) ?? {};
  // The drags start on the lunch card itself, where a lifted finger could be taken for a tap. The
  // first goes 100 pixels sideways, too little to turn the day, and the second 200 down. `y` stays
  // the place of the card before any of them, against which the scrolling is measured.
  const start = { x: x + 200, y: y + 40 };
  await drag(page, start, { ...start, x: start.x - 100 });
  await drag(page, start, { ...start, y: start.y + 200 });
  await swipe(page, 'down');

  // How far it glides on depends on the machine.
  await expect.poll(async () => (await day.getCard(LUNCH).boundingBox())?.y).toBeGreaterThan(y + 200);
  await expect(page).toHaveURL(/#\/day\/2027\/3\/17/);
  await expect(day.column).toHaveCSS('transform', 'none');
  expect(await readMessages(host, 'OpenPopup')).toEqual([]);
});

test('a tap right after a quick swipe counts, on the strip and on a card', async ({ page, host }) => {
  const [day, strip] = [new DayScreen(page), new DateStrip(page, host)];
  await day.open(TODAY);
  await strip.swipe('left');
  await expect(strip.day('2027-03-25')).toBeInViewport();
  await strip.day('2027-03-25').tap();
  await expect(page).toHaveURL(/#\/day\/2027\/3\/25/);

  await day.swipeToNextDay();
  await expect(page).toHaveURL(/#\/day\/2027\/3\/26/);
  await day.getCard('Планёрка').tap();
  await expect(day.column).toBeHidden();
});

test('a swipe that begins on the way back to today turns the day', async ({ page }) => {
  const day = new DayScreen(page);
  await day.open('2027/3/18');
  const button = page.getByRole('button', { name: 'Сегодня 17 марта' });
  // A trial click makes the checks of a click without clicking, among them that the button has
  // stopped moving, so the box measured next can be relied on. A real click would lead back to 17
  // March, while the swipe has to lead from the 18th to the 19th.
  await button.click({ trial: true });
  const { x = 0, y = 0, width = 0, height = 0 } = (await button.boundingBox()) ?? {};
  const finger = { x: x + width * 0.9, y: y + height / 2 };
  await drag(page, finger, { ...finger, x: finger.x - 200 }, { clockStepMs: 16 });
  await expect.poll(() => day.readDay()).toBe('2027-03-19');
});

test('one that begins there upwards scrolls the hours', async ({ page }) => {
  const day = new DayScreen(page);
  await day.open('2027/3/18');
  const button = page.getByRole('button', { name: 'Сегодня 17 марта' });
  await button.click({ trial: true });
  const { x = 0, y = 0, width = 0, height = 0 } = (await button.boundingBox()) ?? {};
  const finger = { x: x + width / 2, y: y + height / 2 };
  const readTop = async () => (await day.getCard('Планёрка').boundingBox())?.y ?? 0;
  const top = await readTop();
  await drag(page, finger, { ...finger, y: finger.y - 200 }, { clockStepMs: 16 });
  // The grid has to follow the 200 pixels of the finger and stop there: a precision of -1 allows a
  // difference of less than 5.
  await expect.poll(readTop).toBeCloseTo(top - 200, -1);
  await expect(button).toBeHidden();
});

test('the way back to today hides while somebody scrolls down, and is there again on the next day', async ({
  page,
}) => {
  const day = new DayScreen(page);
  await day.open('2027/3/18');
  const button = page.getByRole('button', { name: 'Сегодня 17 марта' });
  await expect(button).toBeVisible();
  await swipe(page, 'up');
  await expect(button).toBeHidden();
  await day.swipeToNextDay();
  await expect.poll(() => day.readDay()).toBe('2027-03-19');
  await expect(button).toBeVisible();
});

test('fast swipes through ten days end on the right day with its events', async ({ page, host }) => {
  // Both events stand at 13:00 – 14:00, on the ninth and the tenth day after today. Events shown
  // on the wrong day would thus appear in the very place that is looked at.
  await createElsewhere(host, 'Девятый день', '2027-03-26T10:00:00Z', '2027-03-26T11:00:00Z');
  await createElsewhere(host, 'Десятый день', '2027-03-27T10:00:00Z', '2027-03-27T11:00:00Z');
  const day = new DayScreen(page);
  await day.open(TODAY);
  await day.getCard(LUNCH).waitFor();
  // Set only once the first day has loaded, so that the delay strikes while the days are being
  // swiped through. Answers for days already passed can then arrive late. Ten swipes lead from the
  // 17th to the 27th.
  await host.fail({ request: 'FetchEvents', kind: 'delay', value: 700, times: 4 });

  for (let step = 0; step < 10; step++) await day.swipeToNextDay();
  await expect(day.getCard('Десятый день')).toBeInViewport();
  expect(await day.readDay()).toBe('2027-03-27');
  await expect(day.getCard('Девятый день')).toBeHidden();
  await expect(day.timeLine).toBeHidden();

  await day.swipeToPreviousDay();
  await expect(day.getCard('Девятый день')).toBeInViewport();
});

test('without the date strip the arrows move the day, and the header changes the view', async ({
  page,
  host,
}) => {
  await host.change({
    features: { 'hide-date-picker-in-touch-views': true, 'touch-header-enabled': true },
    // The controls are found by their test ids, which this puts in the place of their names.
    appConfig: { 'qa-enabled': true },
  });
  const day = new DayScreen(page);
  await day.open(TODAY);
  await page.getByLabel('next-day-button').tap();
  await expect(day.getCard('Разбор договора')).toBeVisible();

  await page.getByLabel('new-event-button').tap();
  await expect.poll(() => readMessages(host, 'OpenPopup')).toHaveLength(1);
  const [address] = await readMessages(host, 'OpenPopup');
  // The arrow has moved the view to the 18th, and at 12:10 the next full hour is 13:00: the day
  // comes from the view and the hour from the clock. An address without `from` becomes an invalid
  // date and fails.
  expect(new Date(new URL(String(address)).searchParams.get('from') ?? '')).toEqual(
    new Date('2027-03-18T13:00+03:00'),
  );

  await page.getByLabel('view-mode-select').tap();
  await page.getByLabel('view-header-option-agenda').tap();
  await expect(page).toHaveURL(/#\/agenda\//);
});

test.describe('in the last hour of a day', () => {
  // At 23:30 the next full hour is midnight, which belongs to tomorrow. From today that gives 18
  // March 00:00, but from 26 March it would leave the day that is shown, so 23:00 is expected
  // there.
  test.use({ now: Date.parse('2027-03-17T23:30+03:00') });

  test('a new event is proposed for the day that is shown, and for tomorrow only from today', async ({
    page,
    host,
  }) => {
    await host.change({
      features: { 'open-in-new-webview-enabled': false, 'touch-header-enabled': true },
    });
    const form = new EventPageScreen(page);
    const day = new DayScreen(page);
    for (const [shown, start] of [
      [TODAY, '2027-03-18 00:00'],
      ['2027/3/26', '2027-03-26 23:00'],
    ] as const) {
      await day.open(shown);
      await page.getByRole('button', { name: 'Создать событие', exact: true }).click();
      await expect.poll(() => form.readRange()).toMatch(start);
      // As the native app asks for it.
      await page.goBack();
      await page.goto('/#path=create');
      await expect.poll(() => form.readRange()).toMatch(start);
    }
  });
});

test('"Poll" brings what was created elsewhere, and the grid stays where it is', async ({ page, host }) => {
  const day = new DayScreen(page);
  await day.open('2027/3/18');
  await day.getCard('Разбор договора').waitFor();
  await day.scrollTo('13:00');
  // A new full-day card takes room above the hours and could push this card down. The whole box is
  // compared at the end, once both new events are there, so not even a small shift passes.
  const place = await day.getCard('Разбор договора').boundingBox();

  await createElsewhere(host, 'Вечерний чай', '2027-03-18T17:00:00Z', '2027-03-18T18:00:00Z');
  await createElsewhere(host, 'Субботник', '2027-03-18T00:00:00Z', '2027-03-19T00:00:00Z', { fullDay: true });
  await host.deliver('Poll');
  await expect(day.getCard('Вечерний чай')).toBeVisible();
  await expect(day.getFullDayCard('Субботник')).toBeVisible();
  expect(await day.getCard('Разбор договора').boundingBox()).toEqual(place);
});

test('a festival says when it begins and ends on its days', async ({ page, host }) => {
  const day = new DayScreen(page);
  await createElsewhere(host, 'Фестиваль', '2027-03-18T18:00+03:00', '2027-03-20T15:00+03:00');
  for (const [date, text] of [
    ['2027/3/18', '18:00 Фестиваль'],
    ['2027/3/19', 'Фестиваль'],
    ['2027/3/20', 'до 15:00 Фестиваль'],
  ] as const) {
    await day.open(date);
    await expect(day.fullDayCards.getByText(text, { exact: true })).toBeVisible();
  }
});

test('full-day events that scroll away become a count, which brings them back', async ({ page, host }) => {
  for (const title of ['Первое', 'Второе', 'Третье']) {
    await createElsewhere(host, title, '2027-06-06T00:00:00Z', '2027-06-07T00:00:00Z', { fullDay: true });
  }
  const day = new DayScreen(page);
  await day.open('2027/6/6');
  await expect(day.fullDayCards).toHaveCount(3);
  await day.scrollTo('09:00');
  // The count is one less than the number of events: three give +2 here, and four give +3 in the
  // next test.
  await page.getByText('+2', { exact: true }).tap();
  await expect(day.fullDayCards.last()).toBeInViewport();
  await expect(page.getByText('+2', { exact: true })).toBeHidden();
});

test('so do those of a calendar that is shown by its link', async ({ page, host }) => {
  await host.change({ profile: 'full' });
  for (const title of ['Первое', 'Второе', 'Третье', 'Четвёртое']) {
    await createElsewhere(host, title, '2027-03-17T00:00:00Z', '2027-03-18T00:00:00Z', {
      fullDay: true,
      calendar: 'WORK',
    });
  }
  await page.goto('/#/calendar/edit/WORK');
  await page.getByRole('switch', { name: 'Доступ к занятости по ссылке' }).press('Space');
  await page.goto(await page.getByText('/shared-calendar/').innerText());
  const day = new DayScreen(page);
  await expect(day.fullDayCards).toHaveCount(4);
  await day.scrollTo('09:00');
  await page.getByText('+3', { exact: true }).tap();
  await expect(day.fullDayCards.last()).toBeInViewport();
});

test('a slow server is waited for in sight, and told of', async ({ page, host }) => {
  await host.change({ features: { 'is-show-dialog-timeout-enable': true, 'show-dialog-timeout': 300 } });
  const release = await host.hold('FetchEvents');
  const day = new DayScreen(page);
  await day.open(TODAY);
  const progress = page.getByRole('progressbar', { name: 'Загружаем события' });
  await expect(progress).toBeVisible();
  // The text is looked for in all outgoing messages as JSON, so it does not matter which of them
  // carries it. The events are still held meanwhile, and are let go only after both signs of
  // waiting have been seen.
  await expect
    .poll(async () => JSON.stringify(await host.getMessages('out')))
    .toContain('Что-то с интернетом. Подождите или зайдите позже.');
  release();
  await expect(day.getCard(LUNCH)).toBeVisible();
  await expect(progress).toBeHidden();
});

test('a server that fails does not pass for a free day', async ({ page, host }) => {
  await host.fail({ request: 'FetchEvents', kind: 'empty' });
  const day = new DayScreen(page);
  await day.open(TODAY);
  const failure = page.getByRole('alert').filter({ hasText: 'Загружено не всё' });
  await expect(failure).toBeVisible();

  await host.repair();
  await failure.getByRole('button', { name: 'Повторить' }).tap();
  await expect(day.getCard(LUNCH)).toBeVisible();
  await expect(failure).toBeHidden();
});

test('the invitation for new users lets a tap through to free time', async ({ page, host }) => {
  await host.change({ features: { 'onboarding-variant': 'DayB' } });
  // The data is seeded for a date a year ahead, while the page stays on 17 March 2027. The
  // invitation takes 13:00, the next full hour, where the lunch stands in other tests.
  await host.seed({ now: Date.parse('2028-03-17T09:00Z') });
  const day = new DayScreen(page);
  await day.open(TODAY);
  expect(await day.readTimeAt(day.getCard('Нажмите, чтобы создать'))).toBe('13:00');
  await day.tapTime('13:40');
  await expect.poll(() => readMessages(host, 'OpenPopup')).toHaveLength(1);
});

test.describe('late in the evening', () => {
  // At 22:30 the next full hour is 23:00, so an invitation of one hour ends exactly where the next
  // day begins. Touching that midnight must not count as being on the next day.
  test.use({ now: Date.parse('2027-03-17T22:30+03:00') });

  test('the invitation for new users, which ends at midnight, is not on the next day', async ({
    page,
    host,
  }) => {
    await host.change({ features: { 'onboarding-variant': 'DayA' } });
    await host.seed({ now: Date.parse('2028-03-17T09:00Z') });
    const day = new DayScreen(page);
    await day.open(TODAY);
    await expect(day.column).toContainText('Нажмите, чтобы создать');
    await day.swipeToNextDay();
    await expect.poll(() => day.readDay()).toBe('2027-03-18');
    await expect(day.column).not.toContainText('Нажмите, чтобы создать');
  });
});

// Each zone comes with the day on which its clocks change and the offsets before and after. Los
// Angeles skips an hour and has a day of 23, Auckland repeats one and has 25. Places counted by
// the time passed since midnight would be wrong: 12:10 would stand at 11:10 in the first and at
// 13:10 in the second.
for (const [zone, date, offsets] of [
  ['America/Los_Angeles', '2027-03-14', ['-08:00', '-07:00']],
  ['Pacific/Auckland', '2027-04-04', ['+13:00', '+12:00']],
] as const) {
  const [before, after] = offsets;
  const userZone = {
    'use-user-timezone-for-event-dates': true,
    'use-user-timezone-for-current-time': true,
    'settings-general-settings-timezone-enabled': true,
  };

  // The zone comes either from the device, with no features set, or from the account, while the
  // device stays in Moscow and the features are on.
  for (const [device, features] of [
    [zone, {}],
    ['Europe/Moscow', userZone],
  ] as const) {
    test.describe(`a user in ${zone} with a device in ${device}`, () => {
      test.use({ timezoneId: device, now: Date.parse(`${date}T12:10${after}`) });

      test('sees the day of the clock change by the clock on the wall', async ({ page, host, now }) => {
        await host.seed({ now, timezone: zone });
        await host.change({ features });
        // Across the change, 2 hours 45 minutes really pass in Los Angeles and 4 hours 45 minutes
        // in Auckland, yet the card has to say 00:15 – 04:00 in both.
        await createElsewhere(host, 'Раннее', `${date}T00:15:00${before}`, `${date}T04:00:00${after}`);
        await createElsewhere(host, 'Позднее', `${date}T23:30:00${after}`, `${date}T23:55:00${after}`);
        // A date without a time is parsed as UTC, where this day too has 86,400,000 milliseconds,
        // so the end is midnight UTC of the next date.
        await createElsewhere(
          host,
          'Праздник',
          `${date}T00:00:00Z`,
          new Date(Date.parse(date) + 86_400_000).toISOString(),
          { fullDay: true },
        );
        const day = new DayScreen(page);
        const holiday = day.fullDayCards.filter({ hasText: 'Праздник' });
        // Takes one zero away together with the hyphen before it: 2027-03-14 becomes 2027/3/14.
        await day.open(date.replace(/-0?/g, '/'));

        await expect(day.getCard('Раннее')).toContainText('00:15 – 04:00');
        await expect(holiday).toHaveCount(1);
        const places = [day.getCard('Раннее'), day.timeLine, day.getCard('Позднее')];
        expect(await Promise.all(places.map((place) => day.readTimeAt(place)))).toEqual([
          '00:15',
          '12:10',
          '23:30',
        ]);
        await expect(day.timeLine).toBeInViewport();

        await day.swipeToPreviousDay();
        await expect(day.timeLine).toBeHidden();
        await expect(holiday.or(day.getCard('Раннее')).or(day.getCard('Позднее'))).toHaveCount(0);
      });
    });
  }
}

test('a calendar may have its colour by name or in hsl()', async ({ page, host }) => {
  const day = new DayScreen(page);
  const paint =
    'mutation ($calendar: UpdateCalendarInput!) { updateCalendar(uid: "WORK", calendar: $calendar) { uid } }';
  await day.open('2027/3/18');
  // The channels are what the browser computes: hsl(120, 100%, 80%) is 0.6, 1 and 0.6 of 255, thus
  // 153, 255, 153. The patterns are open at the end, so a colour with an opacity matches too.
  for (const [color, channels] of [
    ['salmon', /^rgba?\(250, 128, 114/],
    ['hsl(120, 100%, 80%)', /^rgba?\(153, 255, 153/],
  ] as const) {
    await host.runElsewhere(paint, { calendar: { color } });
    await page.reload();
    await expect(day.getCard('Разбор договора')).toHaveCSS('background-color', channels);
  }
});
