/*
 * Drives the agenda, a list of events under a strip of days, against a host whose server, store,
 * features and network the tests control. What `createElsewhere` adds goes past the page, which
 * learns of it only when it asks the server. Where timing matters, a request is held or made to
 * fail before the step that sends it, and is let go once the state in between has been seen. An
 * offset of 0 means that a day is at the top of the list, and equal scroll positions mean that a
 * place was kept. Today is 17 March 2027 unless a test moves the clock.
 */
import { createOpenPromise } from '@/foundation/async';
import { ACCOUNT_ZONE_FEATURES } from '../event-form/open-new-event';
import {
  countRequests,
  createElsewhere,
  findEvent,
  readEvents,
  setRemindersElsewhere,
} from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { DateStrip } from '../screens/date-strip';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { getFinger, swipe } from '../support/gestures';
import { getStatisticNames } from '../support/journal';
import { shiftClock } from '../support/shift-clock.mjs';

const lunch = 'Обед с Олегом';
const invitation = 'Показ новой версии';

test('opens at today, and the title, the strip and the list move to another day together', async ({
  page,
  host,
}) => {
  const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
  await page.goto('/');
  await expect(agenda.row(lunch)).toContainText('13:00Обед с Олегомдо 14:00');
  await expect(agenda.day('17 марта').getByRole('heading')).toHaveText('17 марта сегодня');
  expect(await agenda.getOffset(agenda.day('17 марта'))).toBe(0);

  await strip.day('2027-03-19').click();
  await expect(agenda.chosenDay).toHaveText('19 марта');
  expect(await agenda.getOffset(agenda.day('19 марта'))).toBe(0);
  // A night event has a row on both of its days: the first shows start and end, the second only
  // the end. The `^` makes sure that no start time comes before `до` on the 19th.
  const train = 'Ночной поезд в Казань';
  await expect(agenda.row(train, '18 марта')).toHaveText(new RegExp(`^23:10${train}до 07:40`));
  await expect(agenda.row(train, '19 марта')).toHaveText(new RegExp(`^до 07:40${train}в Вагон`));

  // 1 April lies in the last row of March, 29 March to 4 April, so it can be tapped without
  // paging, and the title has to follow it into April.
  await strip.toggle();
  await strip.day('2027-04-01').click();
  await expect(agenda.chosenDay).toHaveText('1 апреля');
  await expect(strip.chosenDay).toHaveText('1');
  await expect.poll(() => strip.getTitle()).toBe('Апрель 2027');
});

for (const [known, count] of [
  ['little', 1],
  ['a screenful', 14],
] as const) {
  test(`opens at the chosen day although only ${known} was known of its week`, async ({ page, host }) => {
    const title = 'Поездка';
    for (let index = 0; index < count; index++) {
      // The end is not counted, so the event covers 21 and 22 March, a Sunday and the Monday of
      // the next week. That week is thus known in part, by 1 row or 14, before its own answer
      // comes. Separate uids keep events of the same title apart.
      const fields = { uid: `TRIP-${index}`, fullDay: true };
      await createElsewhere(host, title, '2027-03-21T00:00Z', '2027-03-23T00:00Z', fields);
    }
    const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
    await page.goto('/');
    await expect(agenda.row(title)).toHaveCount(count);
    // This hold is not released in the test, so nothing can come from `FetchEventsLite`. Only
    // `FetchEvents` is let go, after the known rows of the 22nd were seen, and the 25th must then
    // reach the top although its week filled up late.
    await host.hold('FetchEventsLite');
    const release = await host.hold('FetchEvents');
    await strip.swipe('left');
    await strip.day('2027-03-25').tap();
    await expect(agenda.row(title, '22 марта')).toHaveCount(count);

    release();
    await expect(agenda.row('Планёрка', '25 марта')).toBeVisible();
    await expect.poll(() => agenda.getOffset(agenda.day('25 марта'))).toBe(0);
  });
}

test('comes back from an event to where the list was', async ({ page }) => {
  const agenda = new AgendaScreen(page);
  await page.goto('/');
  await expect(agenda.row(lunch)).toBeVisible();
  await agenda.scrollBy(200);
  const position = await agenda.getScrollTop();
  await agenda.open(lunch);
  await expect(page).toHaveURL(/#\/edit\?.*uid=/);
  // The list has to be gone while the form is open. If it only lay behind the form, its position
  // would have stayed by itself.
  await expect(agenda.rows).toHaveCount(0);
  await page.goBack();
  await expect.poll(() => agenda.getScrollTop()).toBe(position);
});

test.describe('on a Monday', () => {
  test.use({ now: Date.parse('2027-03-15T12:10+03:00') });

  test('what is over lies folded until it is asked for', async ({ page }) => {
    const agenda = new AgendaScreen(page);
    await page.goto('/');
    await expect(agenda.pastEventsBar).toHaveText('Прошедшие события:Проверить смету и ещё 5');
    await expect(agenda.row('Забрать посылку')).toHaveCount(0);
    await agenda.pastEventsBar.click();
    await expect(agenda.row('Забрать посылку')).toBeVisible();
    await expect(agenda.pastEventsBar).toHaveCount(0);
  });

  test('a crowd of what is over leaves the rest in sight, and stays as unfolded as it was', async ({
    page,
    host,
  }) => {
    const agenda = new AgendaScreen(page);
    const create = (index: number) =>
      createElsewhere(host, `Импорт ${index}`, '2027-03-15T05:00:00Z', '2027-03-15T05:01:00Z');
    // Each import lasts from 08:00 to 08:01 at +03:00, so all 110 are over by 12:10. One tap on
    // the bar does not unfold such a crowd completely, hence the second button below.
    await Promise.all(Array.from({ length: 110 }, (_, index) => create(index)));
    await page.goto('/');
    await agenda.pastEventsBar.click();
    await expect(agenda.row('Английский', '15 марта')).toBeVisible();
    await page.getByRole('button', { name: /^Показать ещё \d+$/ }).click();
    await agenda.row('Забрать посылку').scrollIntoViewIfNeeded();
    const position = await agenda.getScrollTop();
    // A list this long exists only while the crowd is unfolded. If it came back folded, it could
    // not be scrolled to this position again.
    expect(position).toBeGreaterThan(5000);

    await agenda.open('Забрать посылку');
    await expect(agenda.rows).toHaveCount(0);
    await page.goBack();
    await expect.poll(() => agenda.getScrollTop()).toBe(position);
    await expect(agenda.row('Забрать посылку')).toBeInViewport();
  });
});

for (const answer of ['Иду', 'Не иду'] as const) {
  test(`an invitation is answered "${answer}" without leaving the list`, async ({ page, host }) => {
    const agenda = new AgendaScreen(page);
    await page.goto('/');
    await agenda.answer(invitation, answer);
    await expect(agenda.row(invitation).getByText('Может быть')).toHaveCount(0);
    // Declining takes the row away, while accepting keeps it. The check before this one holds in
    // both cases and cannot tell them apart.
    await expect(agenda.row(invitation)).toHaveCount(answer === 'Иду' ? 1 : 0);
    await expect(page).toHaveURL(/#\/agenda\//);
    expect(await countRequests(host, 'ReactEvent')).toBe(1);
  });
}

for (const [answer, status] of [
  ['Иду', 'ACCEPTED'],
  ['Не иду', 'DECLINED'],
] as const) {
  test(`the answer "${answer}" leaves alone the reminders that the invitation has`, async ({
    page,
    host,
  }) => {
    const own = [{ type: 'push', interval: 3600 }];
    await setRemindersElsewhere(host, invitation, own);
    await page.goto('/');
    await new AgendaScreen(page).answer(invitation, answer);
    await expect.poll(async () => (await findEvent(host, invitation)).status).toBe(status);
    // Before the answer it is asked for its hours, and after it for its reminders.
    if (answer === 'Иду') await expect.poll(() => countRequests(host, 'FetchEvent')).toBe(2);
    expect(await findEvent(host, invitation)).toMatchObject({ reminders: own });
    // A count of 0 says little before the page has had an occasion to write. For `Иду`, the second
    // `FetchEvent` awaited above is that occasion.
    expect(await countRequests(host, 'UpdateReminders')).toBe(0);
  });
}

test('an answer for one time of a series leaves the reminders of the others alone', async ({
  page,
  host,
}) => {
  const title = 'Встреча команды';
  const { uid, calendar, recurrenceID } = await findEvent(host, title);
  // Together with the uid this names one time of the series. `all` goes without `recurrenceID` and
  // so sets the series to 7200. GraphQL runs the fields of a mutation in order, so `one` comes
  // last and empties the reminders of the single time, which the answer below then fills with 600.
  const time = { calendar: calendar.uid, recurrenceID };
  // By that it gets a record of its own.
  await host.runElsewhere(
    `mutation ($answer: ReactEventWithStatusInput!, $all: UpdateRemindersInput!, $one: UpdateRemindersInput!) {
      reactEvent(input: $answer) { uid }
      all: updateReminders(input: $all) { interval }
      one: updateReminders(input: $one) { interval }
    }`,
    {
      answer: { uid, ...time, status: 'NEEDS_ACTION', recurrenceRange: 'ONE' },
      all: { event: uid, calendar: calendar.uid, reminders: [{ type: 'push', interval: 7200 }] },
      one: { event: uid, ...time, reminders: [] },
    },
  );
  const readIntervals = async () =>
    (await readEvents(host, title)).map(({ reminders }) => reminders?.map(({ interval }) => interval));
  expect(await readIntervals()).toEqual([[], [7200], [7200]]);
  await page.goto('/');
  await new AgendaScreen(page).answer(title, 'Иду');
  await expect.poll(readIntervals).toEqual([[600], [7200], [7200]]);
});

test('an answer counts although its reminders could not be set', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await setRemindersElsewhere(host, invitation, []);
  await host.change({ features: { 'is-mobile-native-toasts-disabled': true } });
  // It fails once, so the second try succeeds. Two `UpdateReminders` beside a single `ReactEvent`
  // show that `Повторить` repeats the reminders alone and does not send the answer again.
  await host.fail({ request: 'UpdateReminders', kind: 'graphql-error', value: 'busy', times: 1 });
  await page.goto('/');
  await agenda.answer(invitation, 'Иду');
  await expect(agenda.row(invitation).getByText('Может быть')).toHaveCount(0);
  await page.getByText('Повторить').click();
  await expect.poll(() => countRequests(host, 'UpdateReminders')).toBe(2);
  expect(await countRequests(host, 'ReactEvent')).toBe(1);
});

test('an answer that is given before its calendar has arrived gets the reminders too', async ({
  page,
  host,
}) => {
  await setRemindersElsewhere(host, invitation, []);
  const release = await host.hold('Calendar');
  await page.goto('/');
  await new AgendaScreen(page).answer(invitation, 'Иду');
  // The answer must have been sent before the calendar is let go. Otherwise the calendar could
  // arrive first, and the test would pass without its case.
  await expect.poll(() => countRequests(host, 'ReactEvent')).toBe(1);
  release();
  await expect.poll(() => countRequests(host, 'UpdateReminders')).toBe(1);
});

test('an answer gets the reminders of a calendar that could not be had at first', async ({ page, host }) => {
  await setRemindersElsewhere(host, invitation, []);
  await host.fail({ request: 'Calendar', kind: 'empty' });
  await page.goto('/');
  // The first request for the calendar must have failed before the repair, or the page might get
  // its calendar at the first attempt.
  await expect
    .poll(async () => (await host.getLog()).join())
    .toMatch(/network error.*"operationName":"Calendar"/);
  await host.repair();
  await new AgendaScreen(page).answer(invitation, 'Иду');
  await expect.poll(() => countRequests(host, 'UpdateReminders')).toBe(1);
});

test('"Poll" brings what was added elsewhere, and nothing on the screen moves', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await page.goto('/');
  await expect(agenda.row(lunch)).toBeVisible();
  // The new event, 13:00 to 14:00 on the 15th, lies above the lunch of the 17th and pushes it
  // down. An unchanged offset means that the list has scrolled by the same height.
  const offset = await agenda.getOffset(agenda.row(lunch));
  await createElsewhere(host, 'Задним числом', '2027-03-15T10:00:00Z', '2027-03-15T11:00:00Z');
  await host.deliver('Poll');
  await expect(agenda.row('Задним числом', '15 марта')).toHaveCount(1);
  expect(await agenda.getOffset(agenda.row(lunch))).toBe(offset);

  await host.deliver('TabPressed');
  await expect.poll(() => agenda.getScrollTop()).toBe(0);
});

test('the last day of a week moves to the top once it has events enough, though a form was open before', async ({
  page,
  host,
}) => {
  const agenda = new AgendaScreen(page);
  await page.goto(AgendaScreen.getAddress('2027-03-21T12:00+03:00'));
  await expect(agenda.chosenDay).toHaveText('21 марта');
  // This Sunday ends the week and has too little below it to fill the screen. So it cannot reach
  // the top, and the list stands at its greatest scroll position.
  expect(await agenda.getOffset(agenda.day('21 марта'))).toBeGreaterThan(0);
  // A form takes the app's tabs away, and the list behind it gets their room.
  const [position, { width = 0, height = 0 }] = [await agenda.getScrollTop(), page.viewportSize() ?? {}];
  // With 54 pixels more of height the greatest scroll position is 54 less, and the browser holds
  // the list to it. Taking the room away does not scroll the list back by itself, so the pass with
  // 0 shows that the page does it.
  for (const room of [54, 0]) {
    await page.setViewportSize({ width, height: height + room });
    await expect.poll(() => agenda.getScrollTop()).toBe(position - room);
    // No form is open for less than a frame, in which the page hears that it was moved.
    await page.evaluate(
      () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))),
    );
  }
  for (let hour = 10; hour < 20; hour++) {
    const start = `2027-03-21T${hour}`;
    await createElsewhere(host, `Приём ${hour}`, `${start}:00+03:00`, `${start}:30+03:00`);
  }
  await host.deliver('Poll');
  await expect(agenda.row('Приём 19')).toBeAttached();
  await expect.poll(() => agenda.getOffset(agenda.day('21 марта'))).toBe(0);
});

test.describe('in the morning', () => {
  test.use({ now: Date.parse('2027-03-17T08:00+03:00') });

  test('a call is offered until it is over, also on a phone that slept meanwhile', async ({ page }) => {
    const agenda = new AgendaScreen(page);
    await page.goto('/');
    const join = agenda.row('Созвон с подрядчиком').getByRole('button', { name: 'Присоединиться к звонку' });
    await expect(join).toBeVisible();
    await page.evaluate(() => window.hostView?.setHidden(true));
    // The subtraction runs in the test process, whose clock is not touched by a shift in the page.
    // The clock moves while the page counts as hidden, so it meets the new time on being shown
    // again, as after sleep.
    await page.evaluate(shiftClock, Date.parse('2027-03-17T12:00+03:00') - Date.now());
    await page.evaluate(() => window.hostView?.setHidden(false));
    await expect(join).toHaveCount(0);
    await expect(agenda.row('Созвон с подрядчиком')).toBeVisible();
  });
});

const swipes = {
  'enabled-views-for-switch-view-date-by-swipe': ['agenda'],
};

test('quick swipes end on the right week with its own events', async ({ page, host }) => {
  const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
  await host.change({ features: swipes });
  await page.goto('/');
  await expect(agenda.row(lunch)).toBeVisible();
  await host.fail({ request: 'FetchEvents', kind: 'delay', value: 400 });
  // Three weeks on and one back: 24 March, 31 March, 7 April, 31 March. Every `FetchEvents` takes
  // 400 ms longer, and answers for weeks already left must not bring their day or rows to the
  // screen.
  for (const direction of ['left', 'left', 'left', 'right'] as const) await swipe(page, direction);
  await expect(agenda.chosenDay).toHaveText('31 марта');
  await expect(strip.chosenDay).toHaveText('31');
  await expect(agenda.row(lunch)).toHaveCount(0);

  await strip.backToToday.click();
  await expect(agenda.chosenDay).toHaveText('17 марта');
  await expect(strip.backToToday).toHaveCount(0);
});

test('a swipe counts although the row under the finger is replaced meanwhile', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await host.change({ features: swipes });
  await page.goto('/');
  await expect(agenda.row(lunch)).toBeVisible();
  const { y = 0 } = (await agenda.row(lunch).boundingBox()) ?? {};
  // The finger goes down on the lunch row, which is gone before the finger moves. Touch events
  // keep going to the element on which they began, and from a removed one they no longer bubble up
  // to the list. The swipe must count all the same: a week after 24 March is the 31st.
  const touch = await getFinger(page, y + 20);

  await touch('touchStart', 340);
  await page.evaluate((moment) => location.assign(`#/agenda/${moment}`), Date.parse('2027-03-24T12:00Z'));
  await expect(agenda.row(lunch)).toHaveCount(0);
  for (const x of [280, 200, 60]) await touch('touchMove', x);
  await touch('touchEnd');
  await expect(agenda.chosenDay).toHaveText('31 марта');
});

test('a slow server is waited for, never taken for a free week', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  const release = await host.hold('FetchEvents');
  await page.goto('/');
  // The chosen day shows that the page is up. Without this wait the two counts of 0 below would
  // also hold for a page that is still blank.
  await expect(new DateStrip(page, host).chosenDay).toHaveText('17');
  await expect(page.getByText('Нет событий')).toHaveCount(0);
  await expect(agenda.rows).toHaveCount(0);
  // The day's heading is known, and stays where it is when the rows come.
  const heading = page.getByRole('heading', { name: '17 марта сегодня' });
  const place = await heading.boundingBox();
  release();
  await expect(agenda.row(lunch)).toBeVisible();
  expect(await agenda.getOffset(agenda.day('17 марта'))).toBe(0);
  expect(await heading.boundingBox()).toEqual(place);
});

test('a failure is told in words, with a way to try again', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await host.fail({ request: 'FetchEvents', kind: 'graphql-error', value: 'broken' });
  await page.goto('/');
  await expect(agenda.failure).toBeVisible();
  await host.repair();
  await agenda.failure.getByText('Повторить').click();
  await expect(agenda.row(lunch)).toBeVisible();
  expect(await agenda.getOffset(agenda.day('17 марта'))).toBe(0);
});

test('a week that was opened without a network comes by itself when there is one', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await host.change({
    features: { 'xhr-network-status-check-interval': 300, 'xhr-network-status-debounce-delay': 0 },
  });
  await page.goto('/');
  await expect(agenda.row(lunch)).toBeVisible();
  // The network is dropped only after the first week has loaded, so the app is running when the
  // week in May fails. After the repair nothing is tapped: the failure has to go by the page's own
  // doing.
  await host.fail({ request: 'services', kind: 'drop' });
  await page.goto(AgendaScreen.getAddress('2027-05-12T12:00+03:00'));
  await expect(agenda.failure).toBeVisible();
  await host.repair();
  await expect(agenda.failure).toHaveCount(0);
  await expect(agenda.rows).not.toHaveCount(0);
});

test('shows what it has kept while the server stays silent', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await host.change({
    features: {
      'apollo-cache-events-persistence-config': { enabled: true, weeksBeforeCount: 1, weeksAfterCount: 2 },
    },
  });
  await page.goto('/');
  await expect(agenda.row(lunch)).toBeVisible();
  // The reload has to wait until the lunch is in the store, or there would be nothing to show. The
  // route handler below neither answers a request nor passes it on, so the server is silent rather
  // than failing, and the row can come only from what was kept.
  await expect.poll(async () => (await host.getStore())[`calendar-cache-${host.email}`]).toContain(lunch);
  await page.route('**/calendar/graphql', () => undefined);
  await page.reload();
  await expect(agenda.row(lunch)).toBeVisible();
});

test('titles and links of other people stay text', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await host.change({ features: { 'link-allowed-protocols': ['https:'] } });
  // Read as markup, this title would make an `img` element, while as text it makes none and the
  // row is still found by these very characters. The call's `http:` is not among the allowed
  // protocols, so tapping it must leave the page at the agenda.
  const title = '<img src=x onerror=alert(1)>';
  const call = 'http://calls.example/1';
  await createElsewhere(host, title, '2027-03-17T09:00:00Z', '2027-03-17T09:45:00Z', { call });
  await page.goto('/');
  await agenda.row(title).getByText('Присоединиться к звонку').click();
  await expect(agenda.row(title).locator('img[src="x"]')).toHaveCount(0);
  await expect(agenda.row(title)).toBeVisible();
  await expect(page).toHaveURL(/#\/agenda\//);
});

for (const [device, account] of [
  ['America/Los_Angeles', 'America/Los_Angeles'],
  ['Pacific/Auckland', 'Pacific/Auckland'],
  ['America/Los_Angeles', 'Pacific/Auckland'],
  ['Pacific/Auckland', 'Europe/Moscow'],
] as const) {
  test.describe(`a phone in ${device} with an account in ${account}`, () => {
    test.use({ timezoneId: device });

    test('today, times, whole days and their dots are the account’s', async ({ page, host }) => {
      const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
      await host.seed({ timezone: account });
      await host.change({
        features: ACCOUNT_ZONE_FEATURES,
      });
      // A whole day runs from midnight to midnight in UTC and must not be converted. That first
      // midnight is 16:00 on 12 January in Los Angeles and 13:00 on the 13th in Auckland, yet row
      // and dot belong to the 13th in every pair. A dot on the 12th or 14th would betray a
      // conversion.
      await createElsewhere(host, 'Отгул', '2027-01-13T00:00Z', '2027-01-14T00:00Z', { fullDay: true });
      await page.goto('/');
      await expect(agenda.row(lunch, '17 марта')).toContainText('13:00');
      await expect(agenda.day('17 марта').getByRole('heading')).toContainText('сегодня');

      await page.goto(AgendaScreen.getAddress('2027-01-15T20:00Z'));
      await expect(agenda.row('Отгул')).toHaveCount(1);
      await expect(agenda.row('Отгул', '13 января')).toContainText('Весь день');
      await expect(strip.dots('2027-01-13')).toHaveCount(1);
      await expect(strip.dots('2027-01-12').or(strip.dots('2027-01-14'))).toHaveCount(0);
    });
  });
}

test('a calendar that was left open at today is at today in the morning, and yesterday can still be seen', async ({
  page,
  host,
}) => {
  const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
  const sleepUntil = async (morning: string) => {
    await page.evaluate(() => window.hostView?.setHidden(true));
    await page.evaluate(shiftClock, Date.parse(morning) - Date.now());
    await page.evaluate(() => window.hostView?.setHidden(false));
  };
  await page.goto('/');
  await agenda.open(lunch, '17 марта');
  await expect(agenda.scroller).toHaveCount(0);
  await sleepUntil('2027-03-18T08:10+03:00');
  await page.goBack();
  await expect(agenda.chosenDay).toHaveText(/^18 марта/);

  // A list left at today moves on with it, from 17 to 18 March and later from 19 to 20. Another
  // day stays chosen when the page wakes on the same date: the 18th, by then yesterday, outlasts
  // the sleep from 08:10 to 09:10 on the 19th.
  await strip.day('2027-03-20').click();
  await expect(agenda.chosenDay).toHaveText(/^20 марта/);
  await sleepUntil('2027-03-19T08:10+03:00');
  await strip.day('2027-03-18').click();
  await expect(agenda.chosenDay).toHaveText(/^18 марта/);
  await sleepUntil('2027-03-19T09:10+03:00');
  await expect(agenda.day('19 марта').getByRole('heading')).toContainText('сегодня');
  await expect(agenda.chosenDay).toHaveText(/^18 марта/);

  await strip.day('2027-03-19').click();
  await expect(agenda.chosenDay).toHaveText(/^19 марта/);
  await sleepUntil('2027-03-20T08:10+03:00');
  await expect(agenda.chosenDay).toHaveText(/^20 марта/);
});

for (const [time, reload] of [
  ['in the evening', '2027-03-17T23:00+03:00'],
  ['in the morning', '2027-03-18T08:00+03:00'],
] as const) {
  test(`a calendar that is loaded anew ${time} is at today in the morning`, async ({ page }) => {
    const agenda = new AgendaScreen(page);
    await page.goto('/');
    await expect(agenda.chosenDay).toHaveText(/^17 марта/);
    const shiftMs = Date.parse(reload) - Date.now();
    // An init script runs before the page's own scripts, so the app starts at the new time. A
    // shift made by `evaluate` would be lost with the old document.
    await page.addInitScript(shiftClock, shiftMs);
    await page.reload();
    await expect(agenda.chosenDay).toBeVisible();
    await page.evaluate(() => window.hostView?.setHidden(true));
    await page.evaluate(shiftClock, Date.parse('2027-03-18T08:10+03:00') - Date.now());
    await page.evaluate(() => window.hostView?.setHidden(false));
    await expect(agenda.chosenDay).toHaveText(/^18 марта/);
  });
}

test.describe('a phone on which it is tomorrow already', () => {
  // One moment with two dates: 20:10 on the 17th in Los Angeles is 16:10 on the 18th in Auckland.
  // Until `UserQuery` is answered the page goes by the phone, and then it has to step back a day.
  const now = Date.parse('2027-03-17T20:10-07:00');
  test.use({ timezoneId: 'Pacific/Auckland', now });

  test('opens at today of the account, however late that is known', async ({ page, host }) => {
    await host.seed({ now, timezone: 'America/Los_Angeles' });
    await host.change({ features: ACCOUNT_ZONE_FEATURES });
    const release = await host.hold('UserQuery');
    const agenda = new AgendaScreen(page);
    await page.goto('/');
    await expect(agenda.chosenDay).toHaveText('18 марта');
    release();
    await expect(agenda.chosenDay).toHaveText('17 марта');
    await expect(agenda.day('17 марта').getByRole('heading')).toContainText('сегодня');
  });

  test('opens there also when the code of the screens comes last', async ({ page, host }) => {
    await host.seed({ now, timezone: 'America/Los_Angeles' });
    await host.change({ features: ACCOUNT_ZONE_FEATURES });
    const release = await host.hold('UserQuery');
    const code = createOpenPromise();
    await page.route(/\/TouchApp\.[^/]+\.js/, (route) => code.promise.then(() => route.continue()));
    // It waits for `commit` only, as the script held above may keep the load event from coming.
    // The order is the point: the address is set, the user arrives, and only then the code of the
    // screens, which has to open at the account's day although it was not there when the zone
    // became known.
    await page.goto('/', { waitUntil: 'commit' });
    await expect(page).toHaveURL(/#\/agenda\//);
    release();
    await expect.poll(async () => (await getStatisticNames(host)).join()).toContain('user-loadend');
    code.resolve();
    await expect(new AgendaScreen(page).chosenDay).toHaveText('17 марта');
  });
});

for (const theme of ['light', 'dark'] as const) {
  test(`can be used by everybody in the ${theme} theme`, async ({ page, host }) => {
    await host.change({ theme, appConfig: { 'qa-enabled': false } });
    await page.goto('/');
    await expect(page.getByRole('button', { name: `13:00 ${lunch} до 14:00` })).toBeVisible();
    // The month is unfolded first, so that the accessibility check covers its days as well as the
    // list.
    await page.getByRole('button', { name: 'Показать месяц' }).click();
    await expect(page.getByRole('button', { name: 'среда, 31 марта 2027' })).toBeVisible();
    await expectAccessible(page);
  });
}
