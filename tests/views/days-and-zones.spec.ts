/*
 * Moves the phone, the account or both between time zones while the calendar is open, and checks
 * that days, hours and repeated events come out right. Most of it rests on a function that changes
 * the zone of the running page, with or without a sleep on the way; it has to be obtained before
 * the page is opened, so that the app starts in Moscow. Requests that are held or dropped put a
 * flight or a move of the account in the middle of a save or a query. Saved events are read back
 * from the server, mostly as moments, so that the result does not depend on the clock of the
 * screen.
 */
import type { Page } from '@playwright/test';
import { ACCOUNT_ZONE_FEATURES } from '../event-form/open-new-event';
import { findEvent, moveAccount, openEvent, readEvents } from '../event-pages/server-events';
import { loseNetwork, openSynced, switchOnOfflineMode } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { DayScreen } from '../screens/day-screen';
import { EventFormScreen } from '../screens/event-form-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { WeekScreen } from '../screens/week-screen';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

// The zone is the test's own to change: a zone given here could not be.
test.use({ timezoneId: '' });

/** Takes the phone to another zone, once it has started in Moscow. It sleeps on the way, unless it is in use. */
async function startInMoscow(page: Page) {
  // The zone has to change while the page lives, so it is set through the debugging protocol of
  // the browser, which Playwright offers for Chromium only.
  const session = await page.context().newCDPSession(page);
  const setZone = (timezoneId: string) => session.send('Emulation.setTimezoneOverride', { timezoneId });
  await setZone('Europe/Moscow');
  return async (timezoneId: string, { isAsleep = true } = {}): Promise<void> => {
    // The zone changes while the page is hidden, so the app meets the new clock on being shown
    // again. With `isAsleep` false it gets no such sign. A page without `hostView` is passed over,
    // and then only the zone changes.
    if (isAsleep) await page.evaluate(() => window.hostView?.setHidden(true));
    await setZone(timezoneId);
    if (isAsleep) await page.evaluate(() => window.hostView?.setHidden(false));
  };
}

/** The same without a network, on a phone that asks about the account's time zone. */
async function takeOffFromMoscow(page: Page, host: TestHost) {
  // The order matters: the zone is set before the app starts, and the app has to be synced before
  // its network is taken away. The caller gets the function that flies on.
  const flyTo = await startInMoscow(page);
  await switchOnOfflineMode(host, {
    ...ACCOUNT_ZONE_FEATURES,
    'use-user-timezone-modal-sugest': true,
    'open-in-new-webview-enabled': true,
  });
  await openSynced(page);
  await loseNetwork(host, page);
  return flyTo;
}

test('on a phone that has flown west, all views keep their days', async ({ page, host }) => {
  const flyTo = await startInMoscow(page);
  const [agenda, day, week] = [new AgendaScreen(page), new DayScreen(page), new WeekScreen(page)];
  await host.change({
    features: { 'enabled-touch-view-modes': 'week', 'open-in-new-webview-enabled': false },
  });

  // Midnight of 22 March in Moscow is 14:00 on 21 March in Los Angeles. A view that kept its day
  // as a moment would slip back to the 21st after the flight.
  await page.goto(AgendaScreen.getAddress('2027-03-22T00:00+03:00'));
  await expect(agenda.chosenDay).toHaveText(/^22 марта/);
  await flyTo('America/Los_Angeles');
  await expect(agenda.day('22 марта')).toBeVisible();
  await expect(agenda.chosenDay).toHaveText(/^22 марта/);

  await flyTo('Europe/Moscow');
  await day.open('2027/12/30');
  await flyTo('America/Los_Angeles');
  await expect.poll(() => day.readDay()).toBe('2027-12-30');
  await day.swipeToNextDay();
  await expect.poll(() => day.readDay()).toBe('2027-12-31');

  await flyTo('Europe/Moscow');
  // The Sunday on which America changes its clocks.
  await week.open('2027/3/14');
  await flyTo('America/Los_Angeles');
  await expect(week.getCaption('2027-03-14')).toHaveText(/ВС\s*14/i);
  await week.getCaption('2027-03-14').tap();
  expect(await new EventFormScreen(page).readRange()).toBe('2027-03-14 – 2027-03-14');
});

test('whoever lands with the calendar open is asked about the time zone of the place, and not at home', async ({
  page,
  host,
}) => {
  const flyTo = await startInMoscow(page);
  await host.change({ features: { 'use-user-timezone-modal-sugest': true } });
  await page.goto('/');
  await expect(new AgendaScreen(page).row('Обед с Олегом')).toBeVisible();
  const card = page.getByRole('dialog', { name: 'Обновить часовой пояс?' });
  await flyTo('America/Chicago');
  await expect(card).toContainText('(UTC-05:00) Чикаго');
  await flyTo('Europe/Kaliningrad');
  await expect(card).toContainText('(UTC+02:00) Калининград');
  await flyTo('Europe/Moscow');
  await expect(card).toHaveCount(0);

  // Many a phone finds its network only some time after landing.
  await host.fail({ request: 'UserQuery', kind: 'drop' });
  await flyTo('America/Los_Angeles');
  // The failed query has to be in the log before the repair, or it could still succeed and prove
  // nothing. Going offline and back then makes the browser tell the page that there is a network.
  await expect
    .poll(async () => (await host.getLog()).join())
    .toMatch(/network error.*"operationName":"UserQuery"/);
  await host.repair();
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await expect(card).toContainText('Лос-Анджелес');
});

test('whoever lands without a network is told whose hours the calendar shows, until it can ask', async ({
  page,
  host,
}) => {
  const flyTo = await takeOffFromMoscow(page, host);
  const toast = page.getByText('Календарь показывает время в поясе (UTC+03:00) Москва');
  await flyTo('Europe/Berlin');
  await expect(toast).toBeVisible();
  await flyTo('Europe/Moscow');
  await expect(toast).toHaveCount(0);
  await flyTo('Europe/Berlin');
  await expect(toast).toBeVisible();
  await host.repair();
  await expect(page.getByRole('dialog', { name: 'Обновить часовой пояс?' })).toContainText('Берлин');
  await expect(toast).toHaveCount(0);
  // Turning the question down leaves the account in Moscow, so the hours are still not those of
  // Berlin and the toast has to return.
  await page.getByRole('button', { name: 'Отмена' }).click();
  await expect(toast).toBeVisible();
  await flyTo('Europe/Moscow');
  await expect(toast).toHaveCount(0);
});

test('whoever lands without a network and opens an event is asked about the time zone after closing it', async ({
  page,
  host,
}) => {
  const flyTo = await takeOffFromMoscow(page, host);
  await flyTo('Europe/Berlin');
  await expect(page.getByText('Календарь показывает время в поясе')).toBeVisible();
  await new AgendaScreen(page).row('Обед с Олегом').tap();
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue('Обед с Олегом');

  // The wait begins before the repair, so that a quick answer is not missed. Once the answer is
  // there, the absence of the question means that the open form holds it back. The trial hover
  // below adds that nothing covers the title.
  const isKnown = page.waitForResponse((answer) => /"UserQuery"/.test(answer.request().postData() ?? ''));
  await host.repair();
  await isKnown;
  const question = page.getByRole('dialog', { name: 'Обновить часовой пояс?' });
  await form.title.hover({ trial: true });
  await expect(page.getByText('Календарь показывает время в поясе')).toBeVisible();
  await expect(question).toHaveCount(0);
  await page.goBack();
  await expect(question).toContainText('Берлин');
});

test('a day view that has moved to the zone of the place stands at now there', async ({ page, host }) => {
  const flyTo = await startInMoscow(page);
  await host.change({ features: { ...ACCOUNT_ZONE_FEATURES, 'use-user-timezone-modal-sugest': true } });
  const day = new DayScreen(page);
  await day.open('2027/3/17');
  await expect(day.timeLine).toBeInViewport();
  await day.scrollTo('13:00');
  // At 12:10 in Moscow it is 02:10 on the same day in Los Angeles, 23:10 on the 16th in Honolulu
  // and 19:10 on the 17th in Vladivostok. The view has to change its hour each time and its day
  // twice.
  for (const [zone, date] of [
    ['America/Los_Angeles', '2027-03-17'],
    ['Pacific/Honolulu', '2027-03-16'],
    ['Asia/Vladivostok', '2027-03-17'],
  ] as const) {
    await flyTo(zone);
    await page.getByRole('button', { name: 'Обновить' }).click();
    await expect.poll(() => day.readDay()).toBe(date);
    await expect(day.timeLine).toBeInViewport();
  }
});

test('a day view that begins abroad, where it is still yesterday, stands at now by the account', async ({
  page,
  host,
}) => {
  const flyTo = await startInMoscow(page);
  await host.change({ features: ACCOUNT_ZONE_FEATURES });
  await flyTo('Pacific/Honolulu');
  const day = new DayScreen(page);
  await day.open('2027/3/17');
  // A change of the hash alone would keep the running app. The blank page makes the next address a
  // fresh start, and as that names no day, the app has to choose one: it is still the 16th in
  // Honolulu, but the 17th by the account.
  await page.goto('about:blank');
  await page.goto('/');
  await expect.poll(() => day.readDay()).toBe('2027-03-17');
  await expect(day.timeLine).toBeInViewport();
});

for (const isAsleep of [true, false]) {
  test(`an event that stays open on the flight goes by the new clock, and keeps its moment, ${isAsleep ? 'asleep' : 'in use'}`, async ({
    page,
    host,
  }) => {
    const flyTo = await startInMoscow(page);
    await openEvent(page, host, 'Разбор договора');
    const form = new EventPageScreen(page);
    expect(await form.readRange()).toBe('2027-03-18 14:00 – 2027-03-18 15:00');
    await flyTo('America/Los_Angeles', { isAsleep });
    // A phone in use gives the page no hiding and showing, so a tap on the field comes before the
    // range is read. 14:00 in Moscow is 11:00 UTC and 04:00 in Los Angeles; the new end, 05:30, is
    // 15:30 in Moscow.
    await form.endTime.click();
    await expect.poll(() => form.readRange()).toBe('2027-03-18 04:00 – 2027-03-18 05:00');
    await form.endTime.fill('05:30');
    await form.save.click();
    await expect(async () => {
      const { from, to } = await findEvent(host, 'Разбор договора');
      expect([from, to].map(Date.parse)).toEqual(
        ['2027-03-18T14:00+03:00', '2027-03-18T15:30+03:00'].map(Date.parse),
      );
    }).toPass();
  });
}

test('a new event keeps the hours that stand in its form, wherever the phone gets', async ({
  page,
  host,
}) => {
  const flyTo = await startInMoscow(page);
  await page.goto('/#/create?from=2027-03-18T02:00&to=2027-03-18T03:00');
  const form = new EventPageScreen(page);
  await form.choose(form.recurrence, 'По четвергам');
  await flyTo('America/New_York');
  await form.title.fill('Созвон');
  // Nothing is touched from here on until it is saved.
  await flyTo('Asia/Vladivostok', { isAsleep: false });
  expect(await form.readRange()).toBe('2027-03-18 02:00 – 2027-03-18 03:00');
  await form.save.click();
  // 02:00 on Thursday 18 March in Vladivostok is still 19:00 on Wednesday in Moscow, where the
  // form was opened. The rule has to mean Thursdays in the zone where the event is saved.
  await expect
    .poll(async () => (await readEvents(host, 'Созвон')).map(({ from }) => Date.parse(from)))
    .toEqual(['03-18', '03-25', '04-01'].map((day) => Date.parse(`2027-${day}T02:00+10:00`)));
});

test('a weekly event that could not be made before a flight is made on its days after that', async ({
  page,
  host,
}) => {
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  const flyTo = await startInMoscow(page);
  await page.goto('/#/agenda');
  await expect(new AgendaScreen(page).row('Обед с Олегом')).toBeVisible();
  await page.goto('/#/create?from=2027-03-18T18:00&to=2027-03-18T19:00');
  const form = new EventPageScreen(page);
  await form.choose(form.recurrence, 'По четвергам');
  await form.title.fill('Созвон');
  const answer = await host.hold('CreateEvent');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  // The request is already held on its way, and is set to drop before `answer` lets it go, so it
  // fails after its form has been left. The agenda was opened first to give the way back somewhere
  // to lead.
  await host.fail({ request: 'CreateEvent', kind: 'drop' });
  await page.goBack();
  await expect(form.title).toHaveCount(0);
  answer();
  const retry = page.getByRole('button', { name: 'Повторить' });
  await expect(retry).toBeVisible();
  await host.repair();
  await flyTo('Asia/Vladivostok');
  await retry.click();
  // 18:00 on Thursday in Moscow is 01:00 on Friday in Vladivostok, so a rule read anew by the
  // clock of the retry would name the wrong day.
  await expect
    .poll(async () => (await readEvents(host, 'Созвон')).map(({ from }) => Date.parse(from)))
    .toEqual(['03-18', '03-25', '04-01'].map((day) => Date.parse(`2027-${day}T18:00+03:00`)));
});

test('an event that is saved while the account is on its way to the zone of the place has the hours of its form', async ({
  page,
  host,
}) => {
  const flyTo = await startInMoscow(page);
  await host.change({
    features: {
      ...ACCOUNT_ZONE_FEATURES,
      'use-user-timezone-modal-sugest': true,
      'open-in-new-webview-enabled': false,
    },
  });
  await page.goto('/#/agenda');
  await flyTo('Asia/Vladivostok');
  // Holding this request keeps the account on its way while the event is being saved. The start is
  // compared as text at the end, so its offset of +10:00 counts as well as its moment.
  const release = await host.hold('UpdateUserTimezone');
  await page.getByRole('button', { name: 'Обновить' }).click();
  await page.goto('/#/create?from=2027-03-18T08:00&to=2027-03-18T09:00');
  const form = new EventPageScreen(page);
  await form.title.fill('Созвон');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  release();
  await expect
    .poll(async () => (await readEvents(host, 'Созвон')).map(({ from }) => from))
    .toEqual(['2027-03-18T08:00:00+10:00']);
});

for (const isAccount of [false, true])
  test(`an event that is made weekly ${isAccount ? 'just before the account moves' : 'on the flight'} repeats on the day of its start`, async ({
    page,
    host,
  }) => {
    const flyTo = await startInMoscow(page);
    if (isAccount) await host.change({ features: ACCOUNT_ZONE_FEATURES });
    await openEvent(page, host, 'Разбор договора');
    const form = new EventPageScreen(page);
    await form.startTime.fill('02:00');
    await form.choose(form.recurrence, 'По четвергам');
    await (isAccount ? moveAccount(page, host, 'America/New_York') : flyTo('America/New_York'));
    // 02:00 on Thursday 18 March in Moscow is 19:00 on Wednesday in New York, so the form has to
    // turn its rule to Wednesdays. The moments on the server stay those of Thursday in Moscow.
    await expect.poll(() => form.readRange()).toBe('2027-03-17 19:00 – 2027-03-17 20:00');
    await expect(form.form.getByText('По средам').last()).toBeVisible();
    await form.save.click();
    await expect
      .poll(async () => (await readEvents(host, 'Разбор договора')).map(({ from }) => Date.parse(from)))
      .toEqual(['03-18', '03-25', '04-01'].map((day) => Date.parse(`2027-${day}T02:00+03:00`)));
  });

test('working days stay the same ones on a flight, though some are others by the new clock', async ({
  page,
  host,
}) => {
  const flyTo = await startInMoscow(page);
  await openEvent(page, host, 'Разбор договора');
  const form = new EventPageScreen(page);
  await form.startTime.fill('23:00');
  await form.choose(form.recurrence, /с понедельника по пятницу/i);
  await flyTo('Asia/Vladivostok');
  // 23:00 from Monday to Friday in Moscow is 06:00 from Tuesday to Saturday in Vladivostok. The
  // 18th is a Thursday, so six events reach past a weekend. A rule read as Monday to Friday by the
  // new clock would lose the one of Friday the 19th.
  await expect.poll(() => form.readRange()).toBe('2027-03-19 06:00 – 2027-03-19 07:00');
  await form.save.click();
  await expect
    .poll(async () =>
      (await readEvents(host, 'Разбор договора')).slice(0, 6).map(({ from }) => Date.parse(from)),
    )
    .toEqual([18, 19, 22, 23, 24, 25].map((day) => Date.parse(`2027-03-${day}T23:00+03:00`)));
});

test('a rule that is saved before the account is known has the days that the form shows', async ({
  page,
  host,
}) => {
  const flyTo = await startInMoscow(page);
  await flyTo('Asia/Vladivostok', { isAsleep: false });
  const release = await host.hold('UserQuery');
  await openEvent(page, host, 'Разбор договора');
  const form = new EventPageScreen(page);
  await form.startTime.fill('06:00');
  await form.choose(form.recurrence, /с понедельника по пятницу/i);
  // Saved while the query for the user is still held. 06:00 on Thursday in Vladivostok is 23:00 on
  // Wednesday in Moscow, so working days counted in Moscow would be others than those in the form.
  await form.save.click();
  release();
  await expect
    .poll(async () =>
      (await readEvents(host, 'Разбор договора')).slice(0, 4).map(({ from }) => Date.parse(from)),
    )
    .toEqual([18, 19, 22, 23].map((day) => Date.parse(`2027-03-${day}T06:00+10:00`)));
});

test('an account in a zone that the phone does not know goes by the phone', async ({ page, host }) => {
  await host.change({ features: ACCOUNT_ZONE_FEATURES });
  // Requests go out unchanged; only the answers are rewritten, to name a zone that the browser's
  // time zone data does not have.
  await page.route('**/calendar/graphql', async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replaceAll('Europe/Moscow', 'Europe/Renamed');
    await route.fulfill({ response, body });
  });
  await page.goto('/');
  await expect(page.getByRole('button', { name: /Обед с Олегом/ })).toBeVisible();
  await page.goto('/#/create?from=2027-03-17T15:00&to=2027-03-17T16:00');
  const form = new EventPageScreen(page);
  await form.title.fill('В новом поясе');
  await form.save.click();
  await expect(async () => {
    const { from } = await findEvent(host, 'В новом поясе');
    // No zone is set in this test, and `getHours` goes by the clock of the process that runs it.
    // 15 comes back if the page has read the 15:00 of its address by that same clock.
    expect(new Date(from).getHours()).toBe(15);
  }).toPass();
});
