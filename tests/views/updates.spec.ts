/*
 * Changes meetings behind the back of the updates page and checks which rows it then shows as new,
 * moved or cancelled. A first visit leaves a snapshot in the host's store, and later changes are
 * told by their difference from it, so most tests visit first and change afterwards. The changes
 * come from the play routes or from mutations sent under another account. A reload, a short
 * absence or a way back then makes the page look again, and once told, a change is expected to be
 * gone after the next reload.
 */
import type { Page } from '@playwright/test';
import type { ServerEvent } from '../event-pages/server-events';
import { goTo, openSynced, readChanges, switchOnOfflineMode } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import { shiftClock } from '../support/shift-clock.mjs';

/**
 * Goes to the test host directly, without the scripts of the page, so the page has to find out
 * about the change by itself.
 */
const play = (page: Page, part: string) => page.request.post(`/host/control/calendar/play/${part}`);

/**
 * The feature has to be on before the page loads. Extra features are spread last, so they can also
 * override the one set here.
 */
async function visitFirst(page: Page, host: TestHost, features = {}): Promise<void> {
  await host.change({ features: { 'updates-page-enabled': true, ...features } });
  await page.goto('/#/updates');
  await expect(new AgendaScreen(page).row('Показ новой версии')).toBeVisible();
  // A row on the screen does not mean that the visit is already in the store. A change or a reload
  // before that would find no earlier visit to compare with.
  await expect
    .poll(async () => (await host.getStore())[`updates-interval-cache-${host.email}`])
    .toContain('2027');
}

/** What a colleague does with meetings of her own, which are called by their uid. */
function actAsOlga(host: TestHost) {
  // Binds the account, so that the helpers below need only a mutation and its variables. The type
  // parameter lets a caller name the shape of the answer it reads.
  const change = <T>(mutation: string, variables: object) =>
    host.runElsewhere<T>(mutation, variables, 'olga.krylova@korvalo.example');
  return {
    change,
    /** Resolves with the calendar that it is in. */
    async invite(uid: string, from: string, to: string, days?: string[]): Promise<string> {
      // Without days this stays undefined and the meeting takes place once; ['WE'] becomes a
      // weekly series with weekdays [{ day: 'WE' }].
      const recurrence = days && { freq: 'WEEKLY', interval: 1, weekdays: days.map((day) => ({ day })) };
      const attendees = [{ email: host.email, role: 'REQUIRED' }];
      // The uid also serves as the title, so one word finds both the event and its row. The
      // calendar is asked for because update and callOff cannot address the event without it.
      const { createEvent } = await change<{ createEvent: ServerEvent }>(
        'mutation ($event: EventInput!) { createEvent(event: $event) { uid calendar { uid } } }',
        { event: { uid, title: uid, from, to, description: '', attendees, reminders: [], recurrence } },
      );
      return createEvent.calendar.uid;
    },
    update: (uid: string, calendar: string, event: object) =>
      change(
        'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
        { uri: { uid, calendar }, event },
      ),
    // The range covers a whole series; single meetings are called off with it too.
    callOff: (uid: string, calendar: string) =>
      change('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
        event: { uid, calendar, recurrenceRange: 'ALL' },
      }),
  };
}

/** The phone was put away for a moment. */
async function comeBack(page: Page): Promise<void> {
  // One after the other, so that the page sees itself hidden before it is shown again.
  for (const isHidden of [true, false])
    await page.evaluate((value) => window.hostView?.setHidden(value), isHidden);
}

test('a cancelled and a moved meeting are told once', async ({ page, host }) => {
  const list = new AgendaScreen(page);
  await visitFirst(page, host);
  // Both changes are made before the reload, so a single load has to tell the two of them.
  await play(page, 'cancel');
  await play(page, 'postpone');
  await page.reload();

  await expect(list.row('Изменилось время «Встреча команды»')).toContainText('17:00');
  await list.open('Отмена события «Показ новой версии»');
  await expect(page.getByText('Событие не существует')).toBeVisible();
  await list.open('Изменилось время');
  await expect(page).toHaveURL(/#\/edit/);
  // The list has to be out of sight first, or the check after going back could pass on the old
  // screen.
  await expect(list.row('Отмена события')).toBeHidden();
  await page.goBack();
  await expect(list.row('Отмена события')).toBeVisible();

  await page.reload();
  // An ordinary row shows that the list has loaded; on an empty page the count of 0 below would
  // hold for the wrong reason.
  await expect(list.row('Встреча команды').first()).toBeVisible();
  await expect(list.rows.filter({ hasText: /Отмена|Изменилось/ })).toHaveCount(0);
});

test('a meeting that is over is not called declined', async ({ page, host }) => {
  const list = new AgendaScreen(page);
  // Names match by part and without regard to case, so without exact the button «Не иду» would be
  // found as well.
  const accepted = list
    .row('Изменилось время «Показ новой версии»')
    .getByRole('button', { name: 'Иду', exact: true, pressed: true });
  await visitFirst(page, host);
  await play(page, 'postpone');
  await page.reload();
  await list.answer('Изменилось время', 'Иду');
  await expect(accepted).toBeVisible();

  // The shift is the distance from now to 19:00 on 18 March, when the postponed meeting is already
  // over.
  await page.evaluate(shiftClock, Date.parse('2027-03-18T19:00+03:00') - Date.now());
  await list.open('Изменилось время');
  await expect(page).toHaveURL(/#\/edit/);
  // The wait begins before the way back, as a quick response would otherwise be missed. A request
  // without a body gives undefined here, which counts as no match.
  const answered = page.waitForResponse(
    (response) => response.request().postData()?.includes('"operationName":"FetchEvents"') ?? false,
  );
  await page.goBack();
  // Only after the whole response has come does the pressed button say something about the new
  // data and not about the row drawn before.
  await (await answered).finished();
  await expect(accepted).toBeVisible();
});

test('a moved meeting is told on its new day, also far ahead and when it moves again', async ({
  page,
  host,
}) => {
  const list = new AgendaScreen(page);
  const oleg = 'oleg.belov@korvalo.example';
  // With it, a question for a single event has to name a format.
  await visitFirst(page, host, { 'formatted-event-description-enabled': true });
  // The uid is not known here, so the meeting is looked up by its title, within three days and
  // under the account that then moves it.
  const { events } = await host.runElsewhere<{ events: ServerEvent[] }>(
    'query ($from: Time!, $to: Time!) { events(from: $from, to: $to) { uid title calendar { uid } } }',
    { from: '2027-03-17T00:00:00Z', to: '2027-03-20T00:00:00Z' },
    oleg,
  );
  const meeting = events.find(({ title }) => title === 'Показ новой версии');
  // The hour stays the same and only the day changes: 09:00Z is the 12:00 that the row shows at
  // +03:00.
  const moveTo = (day: string) =>
    host.runElsewhere(
      'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
      {
        uri: { uid: meeting?.uid, calendar: meeting?.calendar.uid },
        event: { from: `${day}T09:00:00Z`, to: `${day}T10:00:00Z` },
      },
      oleg,
    );
  const row = 'Изменилось время «Показ новой версии»';
  await moveTo('2027-04-02');
  await page.reload();
  await expect(list.row(row, '2 апреля')).toContainText('12:00');
  // A meeting that has left its old day for one two weeks later must not be taken for a cancelled
  // one.
  await expect(list.row('Отмена события')).toHaveCount(0);

  await list.open(row);
  await expect(page).toHaveURL(/#\/edit/);
  // The second move happens while the form covers the list, so the row has to go from 2 April to
  // 20 March on the way back.
  await moveTo('2027-03-20');
  await page.goBack();
  await expect(list.row(row, '20 марта')).toBeVisible();
});

test('a meeting is called off at the hour that another screen has shown since, and not when it was declined there', async ({
  page,
  host,
}) => {
  const list = new AgendaScreen(page);
  const { invite, callOff } = actAsOlga(host);
  // Invited before the first visit, so the page already knows this meeting and has no reason to
  // call it new.
  const calendar = await invite('Хор', '2027-03-19T07:00:00Z', '2027-03-19T07:30:00Z');
  await visitFirst(page, host);
  await play(page, 'postpone');
  // The new hour is seen in the inbox and not on the updates page, yet the cancellation below has
  // to name 13:30.
  await goTo(page, '/inbox');
  await expect(list.row('Показ новой версии')).toContainText('13:30');
  await list.answer('Хор', 'Не иду');
  // The answer has to be on record before the meeting is called off, or the two could come in the
  // wrong order.
  await expect.poll(() => readChanges(host)).toEqual(['ReactEvent']);

  await play(page, 'cancel');
  await callOff('Хор', calendar);
  // By now it would be over, had it not been put off.
  await page.evaluate(shiftClock, Date.parse('2027-03-18T13:45+03:00') - Date.now());
  await goTo(page, '/updates');
  await expect(list.row('Отмена события «Показ новой версии»')).toContainText('13:30');
  // Whoever declined a meeting is not told that it was called off.
  await expect(list.row('Хор')).toHaveCount(0);
});

test('a series that others rename from some day on, or move to another hour, is neither cancelled nor new', async ({
  page,
  host,
}) => {
  const list = new AgendaScreen(page);
  const { change, invite, update } = actAsOlga(host);
  // With these weekdays the first meetings fall on Thursday 18, Friday 19 and Monday 22 March.
  const calendar = await invite('Обход', '2027-03-18T05:00:00Z', '2027-03-18T05:30:00Z', ['TH', 'FR', 'MO']);
  // On Wednesdays: today's is over, and the next one is the last that the page knows.
  await invite('Планирование', '2027-03-10T07:00:00Z', '2027-03-10T07:30:00Z', ['WE']);
  await visitFirst(page, host);
  await expect(list.row('Обход').first()).toBeVisible();

  // Splits at Friday 19 March: the old uid keeps Thursday 18, and the days from Friday on go to
  // REST. For the page one series grows shorter while an unknown uid appears, which could look
  // like a cancellation and an invitation.
  await change('mutation ($uri: EventURI!) { splitFromFollowing(uri: $uri, newUID: "REST") { uid } }', {
    uri: { uid: 'Обход', calendar, recurrenceID: '2027-03-19T05:00:00Z' },
  });
  await update('REST', calendar, { title: 'Осмотр' });
  // The times are those of the first Wednesday, 10 March, but the whole series moves: 13:00Z
  // becomes 16:00 on 24 March.
  await update('Планирование', calendar, { from: '2027-03-10T13:00:00Z', to: '2027-03-10T13:30:00Z' });
  await page.reload();

  await expect(list.row('Изменилось время «Планирование»', '24 марта')).toContainText('16:00');
  await expect(list.row('Осмотр').first()).toBeVisible();
  await expect(list.rows.filter({ hasText: /Отмена|Новое/ })).toHaveCount(0);
});

test('a page that stays open tells what others do meanwhile, and tells it once', async ({ page, host }) => {
  const list = new AgendaScreen(page);
  await visitFirst(page, host);
  await play(page, 'postpone');
  await comeBack(page);
  const moved = list.row('Изменилось время «Показ новой версии»');
  await list.open('Изменилось время');
  await expect(page).toHaveURL(/#\/edit/);
  await page.goBack();
  await expect(moved).toBeVisible();

  // A refused answer brings no events at all; the row must stay and not be dropped or turned into
  // a cancellation.
  await host.fail({ request: 'FetchEvents', kind: 'graphql-error', value: { message: 'refused' } });
  const refused = page.waitForResponse(
    (response) => response.request().postData()?.includes('"operationName":"FetchEvents"') ?? false,
  );
  await comeBack(page);
  await (await refused).finished();
  await expect(moved).toBeVisible();

  // The refusal has to be lifted before the cancellation, or the page could not learn of it.
  await host.repair();
  await play(page, 'cancel');
  // Asked what has become of it, the server is busy first.
  await host.fail({ request: 'FetchEvent', kind: 'graphql-error', value: { message: 'busy' }, times: 1 });
  await comeBack(page);
  await expect(list.row('Отмена события «Показ новой версии»')).toBeVisible();
  // The cancellation takes the place of the earlier news, so one meeting does not have two rows.
  await expect(moved).toHaveCount(0);

  await page.reload();
  await expect(list.row('Встреча команды').first()).toBeVisible();
  await expect(list.rows.filter({ hasText: /Отмена|Изменилось/ })).toHaveCount(0);
});

test('a new invitation is followed on the open page after its answer, and while an event is open', async ({
  page,
  host,
}) => {
  const list = new AgendaScreen(page);
  const { invite, update, callOff } = actAsOlga(host);
  await visitFirst(page, host);
  // Sent after the first visit, so all three are missing from its snapshot and come up as new
  // events.
  const calendar = await invite('Хор', '2027-03-17T15:00:00Z', '2027-03-17T15:30:00Z');
  await invite('Оркестр', '2027-03-17T16:00:00Z', '2027-03-17T16:30:00Z');
  await invite('Балет', '2027-03-17T17:00:00Z', '2027-03-17T17:30:00Z');
  await comeBack(page);
  for (const title of ['Хор', 'Оркестр']) await list.answer(`Новое событие «${title}»`, 'Не иду');
  // Reads the snapshot itself, as the pressed button on the screen would not prove that the answer
  // has been stored.
  const readDeclined = async () => {
    const text = (await host.getStore())[`updates-events-cache-${host.email}`] ?? '';
    const { events }: { events: ServerEvent[] } = JSON.parse(text);
    return events.filter(({ status }) => status === 'DECLINED').map(({ uid }) => uid);
  };
  // Order and further declined events do not matter, only that both answers are in before the
  // meetings change again.
  await expect.poll(readDeclined).toEqual(expect.arrayContaining(['Хор', 'Оркестр']));

  await callOff('Хор', calendar);
  // A declined meeting that moves is still told, at 21:00 for 18:00Z, while a declined one that is
  // called off leaves no row.
  await update('Оркестр', calendar, { from: '2027-03-17T18:00:00Z', to: '2027-03-17T18:30:00Z' });
  await comeBack(page);
  await expect(list.row('Изменилось время «Оркестр»')).toContainText('21:00');
  await expect(list.row('Хор')).toHaveCount(0);

  await list.open('Оркестр');
  await expect(page).toHaveURL(/#\/edit/);
  // Called off while the form of another event is open, so the list has to catch up on the way
  // back and keep the news it had.
  await callOff('Балет', calendar);
  await page.goBack();
  await expect(list.row('Отмена события «Балет»')).toBeVisible();
  await expect(list.row('Изменилось время «Оркестр»')).toBeVisible();
});

/** The device has a copy, answers first, and remembers which invitations were seen. */
async function readUpdatesOffline(page: Page, host: TestHost): Promise<void> {
  // The mode has to be on before the calendar opens and syncs. Waiting for the title in the store
  // makes sure that later changes have a snapshot to differ from.
  await switchOnOfflineMode(host, { 'offline-first': true, 'updates-page-enabled': true });
  await openSynced(page);
  await goTo(page, '/updates');
  await expect
    .poll(async () => (await host.getStore())[`updates-events-cache-${host.email}`])
    .toContain('Показ новой версии');
}

test('changes are told although the copy on the device answers first', async ({ page, host }) => {
  const list = new AgendaScreen(page);
  await readUpdatesOffline(page, host);
  // Leaves the updates page, so that it is entered anew after the changes and first meets the old
  // copy.
  await goTo(page, '/day/2027/3/17');
  await expect(page.locator('[data-role="event"]').first()).toBeAttached();

  await play(page, 'cancel');
  await play(page, 'postpone');
  // Holds the server's events back for a second, which gives the copy on the device time to answer
  // first with the old state.
  await host.fail({ request: 'FetchEvents', kind: 'delay', value: 1000 });
  await goTo(page, '/updates');
  await expect(list.row('Изменилось время «Встреча команды»')).toContainText('17:00');
  await expect(list.row('Отмена события «Показ новой версии»')).toBeVisible();
});

test('what was called off while the calendar was closed is told, though the device still has it', async ({
  page,
  host,
}) => {
  await readUpdatesOffline(page, host);
  // The calendar is not running while the meeting is cancelled, so nothing but the next start can
  // notice it.
  await page.goto('about:blank');
  await play(page, 'cancel');
  await page.goto('/#/updates');
  await expect(new AgendaScreen(page).row('Отмена события «Показ новой версии»')).toBeVisible();
});

test('an invitation that went with its calendar does not keep the page shut', async ({ page, host }) => {
  const { invite } = actAsOlga(host);
  await invite('Хор', '2027-03-18T15:00:00Z', '2027-03-18T15:30:00Z');
  // Asked without naming an account, so not as the colleague who sent the invitation: the move
  // below needs the calendar in which the invited side has it.
  const { events } = await host.runElsewhere<{ events: ServerEvent[] }>(
    'query ($from: Time!, $to: Time!) { events(from: $from, to: $to) { uid calendar { uid } } }',
    { from: '2027-03-18T15:00:00Z', to: '2027-03-18T15:30:00Z' },
  );
  const oldCalendar = events.find(({ uid }) => uid === 'Хор')?.calendar.uid;
  // Fields of a mutation run in order, so the new calendar exists by the time the event is moved
  // into it.
  await host.runElsewhere(
    `mutation ($calendar: CalendarInput!, $input: MoveEventToCalendarInput!) {
      createCalendar(calendar: $calendar) { uid }
      moveEventToCalendar(input: $input) { uid }
    }`,
    {
      calendar: { uid: 'CLUB', title: 'Кружок', description: '', reminders: [], sortWeight: 1 },
      input: { uid: 'Хор', oldCalendar, newCalendar: 'CLUB' },
    },
  );
  await visitFirst(page, host);
  // Deleted only after the first visit, so the snapshot still points to a calendar that is no
  // longer there.
  await host.runElsewhere('mutation { deleteCalendar(uid: "CLUB") }');
  await page.reload();
  await expect(new AgendaScreen(page).row('Отмена события «Хор»')).toBeVisible();
});

test('a snapshot that cannot be read is replaced', async ({ page, host }) => {
  // Not valid JSON, and stored before the page loads, so the first read of the snapshot fails.
  await host.store({ [`updates-events-cache-${host.email}`]: '{broken' });
  await visitFirst(page, host);
  // Read once without polling, which relies on this entry being written no later than the interval
  // that visitFirst waits for.
  expect((await host.getStore())[`updates-events-cache-${host.email}`]).toContain('Показ новой версии');
});

test('invitations that failed to load do not pass for none', async ({ page, host }) => {
  // Set up by hand, because visitFirst waits for a row that cannot come while the inbox fails.
  await host.change({ features: { 'updates-page-enabled': true } });
  await host.fail({ request: 'FetchInbox', kind: 'graphql-error', value: { message: 'refused' } });
  await page.goto('/#/updates');
  const failure = page.getByRole('alert').filter({ hasText: 'Не удалось загрузить' });
  await expect(failure).toBeVisible();
  await host.repair();
  await failure.getByRole('button').tap();
  await expect(new AgendaScreen(page).row('Показ новой версии')).toBeVisible();
});
