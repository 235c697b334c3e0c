/*
 * Browser tests for the room planner inside the event form: choosing rooms, checking whether they
 * are free, saving, and telling the person when a room is lost. Most scenarios have the same
 * shape: events are prepared on the test host, answers are held or made to fail, the form is used
 * through screen objects, and the bookings are read back from the room service. What is held or
 * failed has to be set up before the step that sends the request, which is why the order of lines
 * matters so much here. Later parts cover offline work, series, guests, lost answers and time
 * zones.
 */
import type { BrowserContext, Page, Request, Response } from '@playwright/test';
import {
  changeElsewhere,
  createElsewhere,
  deleteElsewhere,
  findEvent,
  getEditRoute,
  openEvent,
  readEvents,
} from '../event-pages/server-events';
import { goTo, loseNetwork, openSynced, switchOnOfflineMode, waitFor } from '../offline/offline-mode';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { PlannerScreen } from '../screens/planner-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import { TokenWatch } from '../whole/token-watch';
import { agenda, createBooked, intranet, planner, readBusy, save } from './rooms-test';

/** A new event with a room, not saved yet. */
async function planInterview(page: Page): Promise<EventPageScreen> {
  // The route names no time, so the event gets the default slot. The tests that build on this find
  // it on 17 March from 13:00 to 14:00.
  await page.goto('/#/create');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await form.title.fill('Собеседование');
  await rooms.prompt.click();
  await rooms.getChip('Ладога').click();
  await rooms.done.click();
  return form;
}

/** The answer that says whether the room is free waits for `release`. */
async function chooseUncheckedRoom(page: Page, host: TestHost) {
  await page.goto('/#/create');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await form.title.fill('Быстрая');
  await rooms.prompt.click();
  // Five chips mean that the list of rooms has loaded. From the hold on, the question that the tap
  // on a room sends stays open until the caller runs `release`.
  await expect(rooms.chips).toHaveCount(5);
  const release = await host.holdRequests('**/find_overlaps/');
  await rooms.getChip('Ладога').click();
  await rooms.done.click();
  return { form, release };
}

/** "Летучка" in its form. It has a room, "Ладога". */
async function openBooked(page: Page, host: TestHost) {
  // Rooms are given by id here and by name on the screen: 1 is "Ладога", 2 "Онега", 3 "Байкал" and
  // 5 "Валдай". The event stands on 18 March from 14:00 to 15:00.
  await createBooked(host, 'Летучка', 1);
  await openEvent(page, host, 'Летучка');
  return { form: new EventPageScreen(page), rooms: new PlannerScreen(page) };
}

/** A new event at four with "Ладога", which goes after the last look at the room and does not arrive. */
async function saveUnsent(page: Page, host: TestHost, title: string) {
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await goTo(page, '/create?from=2027-03-18T16:00&to=2027-03-18T17:00');
  await form.title.fill(title);
  await rooms.prompt.click();
  await rooms.getChip('Ладога').click();
  await rooms.done.click();
  // The room has to be known as free before the request is made to fail. Otherwise the save would
  // still be waiting for the check and would not have gone out at all.
  await expect(form.form.locator('[data-status="free"]')).toHaveText(/^Ладога/);
  await host.fail({ request: 'CreateEvent', kind: 'drop' });
  await form.save.click();
  // The form closes although the request was dropped: the event now waits in the page to be sent.
  await expect(form.form).toHaveCount(0);
  return { form, rooms };
}

/** Once the network is back, the rooms are asked for again. */
async function loseNetworkBriefly(context: BrowserContext): Promise<void> {
  await context.setOffline(true);
  await context.setOffline(false);
}

/** Without loading the page anew, which would end what is on its way. */
async function turnTo(page: Page, host: TestHost, title: string): Promise<void> {
  const route = getEditRoute(await findEvent(host, title));
  await page.evaluate((hash) => location.assign(hash), `#${route}`);
}

/** Changes the rooms of an event from another device of the user. */
async function rebookElsewhere(host: TestHost, title: string, confrooms: readonly string[]): Promise<void> {
  // The list is the complete new set of rooms, not an addition. An empty list gives back what the
  // event had.
  const { uid, calendar } = await findEvent(host, title);
  await changeElsewhere(host, { uid, calendar }, { confrooms });
}

/** A colleague books "Ladoga", on a day and hour of March. */
async function takeRoom(host: TestHost, from: string, to: string): Promise<void> {
  // The uid is fixed, which works because each test that calls this does so once. `18T16:00`
  // becomes 16:00 on 18 March in Moscow time, `2027-03-18T16:00+03:00`.
  const event = { uid: 'THEIRS', title: 'Планёрка', description: '', confrooms: ['1'] };
  await host.runElsewhere(
    'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }',
    { event: { ...event, from: `2027-03-${from}+03:00`, to: `2027-03-${to}+03:00` } },
    'oleg.belov@korvalo.example',
  );
}

/**
 * Queries and changes share one address, so the operation is recognised by its name in the body. A
 * request without a body counts as no update.
 */
const isUpdate = (request: Request) => /"UpdateEvent"/.test(request.postData() ?? '');

/**
 * A series is checked with several time spans in `repeats`, a single event with one. The address
 * is tested first, so the body is parsed for requests to this service alone.
 */
const isCheckOfSeries = (answer: Response) =>
  answer.url().endsWith('/find_overlaps/') && answer.request().postDataJSON().repeats.length > 1;

/** Gives "Летучка" another room by a save that waits for that request, and leaves the form. */
async function leaveWhileSaving(
  page: Page,
  host: TestHost,
  url: string,
  isMeant: (request: Request) => boolean,
) {
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await openEvent(page, host, 'Летучка');
  await rooms.getChosen('Ладога').click();
  // A tap on a chip switches that room and leaves the others as they are. The event has both
  // "Ладога" and "Валдай" from here on.
  await rooms.getChip('Валдай').click();
  await rooms.done.click();
  const release = await host.holdRequests(url, isMeant);
  // The form is left only after the held request has really gone out. Leaving earlier would test a
  // save that has not begun. The caller gets `release` and decides when the save may go on.
  const held = page.waitForRequest(isMeant);
  await form.save.click();
  await held;
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(agenda);
  return release;
}

// Gives the tests below the planner's flags. Those that need a different set call `change` again
// before they open the page.
test.beforeEach(({ host }) => host.change({ features: planner }));

test('a room is found by filters and booked by a tap on the timeline', async ({ page, host }) => {
  await page.goto('/#/create');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await form.title.fill('Защита проекта');
  await rooms.prompt.click();
  await expect(rooms.chips).toHaveCount(5);
  await page.getByRole('button', { name: 'Фильтр' }).click();
  await page.getByRole('switch', { name: 'Проектор' }).click();
  await page.getByLabel('Число участников').fill('10');
  await page.keyboard.press('Escape');
  await expect(rooms.chips).toHaveText(['Байкал']);
  await rooms.getChip('Байкал').click();

  // At 19:00 the room is taken and at 15:00 it is free. The arrow key then moves the box by half
  // an hour, from 15:00 to 15:30.
  await rooms.tapHour('Байкал', 19);
  await expect(rooms.panel.getByText('1 переговорная занята, выберите другую')).toBeVisible();
  await rooms.tapHour('Байкал', 15);
  await rooms.box.press('ArrowRight');
  await expect(rooms.box).toHaveAttribute('aria-valuetext', /^15:30/);
  await expect(rooms.getChip('Байкал')).toHaveAttribute('data-status', 'free');
  await expectAccessible(page);
  await rooms.done.click();
  await expect(rooms.getChosen('Байкал, 3 этаж')).toBeVisible();
  await save(host, form);

  expect(await readBusy(page, 3, 17)).toContain(`15:30 ${host.email}`);
  await deleteElsewhere(host, await findEvent(host, 'Защита проекта'));
  // The entries are joined into one text because `not.toContain` on a list compares whole entries,
  // and would overlook a booking of the same person at another hour.
  expect((await readBusy(page, 3, 17)).join()).not.toContain(host.email);
});

test('"back" closes the filters, then the planner, and the form is as it was', async ({ page, host }) => {
  await page.goto('/#/create?emails=a@x.example,b@x.example,c@x.example,d@x.example');
  const people = new AttendeesRow(page);
  // The shortened row of guests has to be on the screen first. Its button is what the last line
  // looks for again, to show that the form has not changed behind the planner.
  await expect(people.more).toBeVisible();
  const rooms = new PlannerScreen(page);
  await rooms.prompt.click();
  await page.getByRole('button', { name: 'Фильтр' }).click();
  const filters = page.getByRole('dialog', { name: 'Фильтр' });
  await expect(filters).toBeVisible();
  // One press closes one layer: first the filters, while the planner stays, then the planner
  // itself, while the form stays.
  await host.deliver('BackPressed');
  await expect(filters).toHaveCount(0);
  await expect(rooms.panel).toBeVisible();
  await host.deliver('BackPressed');
  await expect(rooms.panel).toBeHidden();
  await rooms.prompt.click();
  await expect(rooms.panel).toBeVisible();
  await host.deliver('BackPressed');
  await expect(people.more).toBeVisible();
});

test('the rooms load in one row, as their prompt is, unless the service is slow: then the place can be typed', async ({
  page,
  host,
}) => {
  // Seen from inside the page: the first moments may be over before the test has looked.
  await page.addInitScript(() => {
    new MutationObserver(() => {
      if (!document.querySelector('#event-form [aria-busy="true"]')) return;
      // Notes whether the place field was there when the loading row was first seen. `??=` keeps
      // that first answer, so the later appearance of the field cannot overwrite it.
      const hasPlace = document.querySelector('[placeholder="Укажите место"]') !== null;
      document.documentElement.dataset.placeAtFirst ??= String(hasPlace);
    }).observe(document, { childList: true, subtree: true });
  });
  await host.fail({ request: '*/confrooms/check/', kind: 'hang' });
  await page.goto('/#/create');
  await expect(page.locator('html')).toHaveAttribute('data-place-at-first', 'false');
  // The service still hangs, so this can succeed only because the field is offered after a while.
  // The loading row has to remain next to it.
  await page.getByPlaceholder('Укажите место').fill('Кафе');
  await expect(page.locator('#event-form [aria-busy="true"]')).toBeVisible();
});

test('who types the place goes on typing when it turns out that there are no rooms', async ({
  page,
  host,
}) => {
  await page.route('**/confrooms/check/', (route) => route.fulfill({ json: { confrooms_enabled: false } }));
  const release = await host.holdRequests('**/confrooms/check/');
  await page.goto('/#/create');
  const place = page.getByPlaceholder('Укажите место');
  await place.pressSequentially('Каф');
  release();
  await expect(page.locator('#event-form [aria-busy="true"]')).toHaveCount(0);
  // The keyboard types into whatever has the focus. The last letter reaches the field only if it
  // kept the focus while the loading row went away.
  await page.keyboard.type('е');
  await expect(place).toHaveValue('Кафе');
});

test('Enter and a tap on "save" wait until the room is checked, and save once', async ({ page, host }) => {
  const { form, release } = await chooseUncheckedRoom(page, host);
  await form.title.press('Enter');
  await form.save.click();
  // Two attempts to save have been made, and none may have sent the event while the room is
  // unchecked.
  expect((await host.read('request')).map(({ name }) => name)).not.toContain('CreateEvent');
  release();
  // The exact list with one entry shows both that the waiting save went through and that the two
  // attempts made one event.
  await expect.poll(() => readBusy(page, 1, 17)).toEqual([`13:00 ${host.email}`]);
});

test('who types on while the room is checked has not saved yet', async ({ page, host }) => {
  const { form, release } = await chooseUncheckedRoom(page, host);
  await form.save.click();
  await expect(form.save).toHaveClass(/loading/);
  // Typing calls off the save that was waiting, as the button shows by no longer loading. If it
  // did not, the event would be saved with half a title once the check is answered.
  await form.title.pressSequentially(' вст');
  await expect(form.save).not.toHaveClass(/loading/);
  release();
  await form.title.pressSequentially('реча');
  await save(host, form);
  // The pattern would also find an event saved too early as "Быстрая" or "Быстрая вст". The list
  // has to hold one event, with the full title.
  await expect.poll(() => readEvents(host, /^Быстрая/)).toMatchObject([{ title: 'Быстрая встреча' }]);
});

for (const [isNew, answer] of [
  [true, 'Остаться'],
  [false, 'закрыть'],
  [true, 'Уйти'],
] as const)
  test(`a save of ${isNew ? 'a new' : 'a changed'} event that waits for its room waits for the question before leaving, too: "${answer}"`, async ({
    page,
    host,
  }) => {
    // The booked event is opened before the hold begins, since the spread is evaluated first. The
    // change of time below then asks about the room anew.
    const { form, release } = isNew
      ? await chooseUncheckedRoom(page, host)
      : { ...(await openBooked(page, host)), release: await host.holdRequests('**/find_overlaps/') };
    if (!isNew) await form.startTime.fill('16:00');
    await form.save.click();
    await host.deliver('BackPressed');
    await expect(page.getByText('Уйти без сохранения?')).toBeVisible();
    // The wait for the answer is set up before the release, so that a quick answer is not missed.
    const checked = page.waitForResponse('**/find_overlaps/');
    release();
    await checked;
    // By then it would have gone.
    await page.waitForTimeout(500);
    const countSaves = async () =>
      (await host.read('request')).filter(({ name }) => /^(Create|Update)Event$/.test(name)).length;
    // The check is over, but the question about leaving is still open, and the save has to wait
    // for that as well.
    expect(await countSaves()).toBe(0);
    await form.getButton(answer).click();
    await expect(form.form).toHaveCount(0);
    // Leaving gives up the save, so the count stays 0. Staying, or closing the question, lets the
    // waiting save go out once.
    await expect.poll(countSaves).toBe(answer === 'Уйти' ? 0 : 1);
  });

test('a series books only the dates on which the room is free', async ({ page, host }) => {
  await page.goto('/#/create');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await form.title.fill('Каждый день');
  await form.choose(form.recurrence, /каждый день|ежедневно/i);
  await rooms.prompt.click();
  await rooms.getChip('Онега').click();
  await rooms.tapHour('Онега', 13);
  await expect(page.getByText('Онега, 3 этаж занята 19 мар, 22 мар')).toBeVisible();
  await expect(page.getByText(/будет забронирована только до \d+ сен/)).toBeVisible();
  await rooms.done.click();
  await expect(form.form.getByText(/Вы забронируете её на свободные даты/)).toBeVisible();
  await save(host, form);
  // The 18th is one of the free dates and is booked. The 19th was named as taken in the planner
  // and has to be left out.
  expect(await readBusy(page, 2, 18)).toContain(`13:00 ${host.email}`);
  expect((await readBusy(page, 2, 19)).join()).not.toContain(host.email);
});

for (const request of ['*/calendar/confrooms/*', '*/confrooms/api/booking/']) {
  test(`a new title keeps the booking while ${request} fails`, async ({ page, host }) => {
    await createBooked(host, 'Летучка', 1);
    await host.fail({ request, kind: 'status', value: 500 });
    await openEvent(page, host, 'Летучка');
    const form = new EventPageScreen(page);
    await form.title.fill('Долгая летучка');
    // The failed questions have to be over before the save, so that it is tested with a room whose
    // state could not be found out.
    await expect(form.form.locator('[aria-busy="true"]')).toHaveCount(0);
    await save(host, form);
    await findEvent(host, 'Долгая летучка');
    await host.repair();
    // Still the same hour and a single booking: the change of title neither dropped the room nor
    // booked it a second time.
    expect(await readBusy(page, 1, 18)).toEqual([`14:00 ${host.email}`]);
  });
}

test('a new title does not wait for a room service that says nothing', async ({ page, host }) => {
  await createBooked(host, 'Летучка', 1);
  await host.fail({ request: '*/find_overlaps/', kind: 'hang' });
  const check = page.waitForRequest('**/find_overlaps/');
  await openEvent(page, host, 'Летучка');
  // The question about the room is on its way and will get no answer. The save below has to finish
  // regardless, since the title has no bearing on the booking.
  await check;
  const form = new EventPageScreen(page);
  await form.title.fill('Долгая летучка');
  await form.save.click();
  await expect(form.form).toHaveCount(0);
  await findEvent(host, 'Долгая летучка');
});

test('a room that was taken while the page was hidden is not booked', async ({ page, host }) => {
  const form = await planInterview(page);
  await expect(form.form.locator('[data-status="free"]')).toHaveText(/^Ладога/);
  await page.evaluate(() => window.hostView?.setHidden(true));
  // What the form knows, that the room is free, is now out of date. The answer to the new question
  // is held so that the tap on "save" comes before it.
  await host.fail({ request: '*/find_overlaps/', kind: 'rooms-taken' });
  const release = await host.holdRequests('**/find_overlaps/');
  await page.evaluate(() => window.hostView?.setHidden(false));
  await form.save.click();
  release();
  await expect(form.form.getByText('1 переговорная занята, выберите другую')).toBeVisible();
  expect((await host.read('request')).map(({ name }) => name)).not.toContain('CreateEvent');
});

for (const isNew of [true, false])
  test(`a room that a colleague takes just before ${isNew ? 'a new' : 'a changed'} event is saved is not lost without a word`, async ({
    page,
    host,
  }) => {
    const form = isNew ? await planInterview(page) : (await openBooked(page, host)).form;
    if (!isNew) await form.startTime.fill('16:00');
    await expect(form.form.locator('[data-status="free"]')).toHaveText(/^Ладога/);
    // The next check by itself is ten seconds away.
    await page.waitForResponse('**/find_overlaps/');
    // The colleague takes exactly the hour of the event: the default slot for the new one, and
    // 16:00 on the 18th for "Летучка", which has just been moved there.
    const [from, to] = isNew ? (['17T13:00', '17T14:00'] as const) : (['18T16:00', '18T17:00'] as const);
    await takeRoom(host, from, to);
    await form.save.click();
    await expect(form.form.getByText('1 переговорная занята, выберите другую')).toBeVisible();
    expect((await host.read('request')).map(({ name }) => name)).not.toContain(
      isNew ? 'CreateEvent' : 'UpdateEvent',
    );
  });

for (const isLeft of [false, true])
  test(`nor is one that goes while the save is on its way${isLeft ? ', and its page was left' : ''}`, async ({
    page,
    host,
  }) => {
    const { form } = await openBooked(page, host);
    await form.startTime.fill('16:00');
    await expect(form.form.locator('[data-status="free"]')).toHaveText(/^Ладога/);
    const answer = await host.hold('UpdateEvent');
    await form.save.click();
    // The disabled title is the sign that the save has left the form. The room is taken after
    // that, when the form's own check can no longer notice.
    await expect(form.title).toBeDisabled();
    await takeRoom(host, '18T16:00', '18T17:00');
    if (isLeft) {
      await host.deliver('BackPressed');
      await expect(page).toHaveURL(agenda);
    }
    answer();
    // The message names the event because it may appear over another page, where "this room" would
    // mean nothing.
    await expect(page.getByText('«Летучка»: 1 переговорная занята, выберите другую')).toBeVisible();
    await expect(form.form).toHaveCount(0);
    // The times are compared as moments, since the server may write the same one with another
    // offset. The event keeps its new hour even though its room is lost.
    expect(Date.parse((await findEvent(host, 'Летучка')).from)).toBe(Date.parse('2027-03-18T16:00+03:00'));
  });

test('rooms that go while there is no network are told of once the events have arrived', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, planner);
  await createElsewhere(host, 'Летучка', '2027-03-18T14:00+03:00', '2027-03-18T15:00+03:00', {
    confrooms: ['1'],
    recurrence: { freq: 'DAILY', interval: 1 },
  });
  await createBooked(host, 'Разбор', 2);
  await createElsewhere(host, 'Сверка', '2027-03-18T12:00+03:00', '2027-03-18T12:30+03:00', {
    confrooms: ['1'],
    recurrence: { freq: 'DAILY', interval: 1, count: 3 },
  });
  await openSynced(page);
  const { form } = await saveUnsent(page, host, 'Собеседование');
  await loseNetwork(host, page);
  // "Летучка" is changed for one date and "Сверка" for its whole series, which decides the wording
  // later. "Разбор" is no series, so it has no range to choose.
  for (const [title, range] of [
    ['Летучка', 'Только это событие'],
    ['Сверка', 'Все события'],
    ['Разбор'],
  ] as const) {
    await turnTo(page, host, title);
    await form.startTime.fill('17:00');
    await form.save.click();
    if (range) await form.chooseRange(range, 'Изменить');
    await expect(form.form).toHaveCount(0);
  }
  // From 16:00 to 18:00 covers both the new event at 16:00 and the events moved to 17:00. For the
  // series "Сверка" that is one date of three.
  await takeRoom(host, '18T16:00', '18T18:00');
  // Others hold that room at the new hour, but nobody wants it any more.
  await rebookElsewhere(host, 'Разбор', []);

  await host.repair();
  for (const title of ['Собеседование', 'Летучка'])
    await expect(page.getByText(`«${title}»: 1 переговорная занята, выберите другую`)).toHaveCount(1);
  await expect(page.getByText('«Сверка»: 1 переговорная занята в некоторые дни')).toHaveCount(1);
  await expect(page.getByText('«Разбор»')).toHaveCount(0);
});

test('an event that becomes a task gives its room back', async ({ page, host }) => {
  await host.change({ features: { ...planner, 'calendar-tasks-enabled': true } });
  const { form } = await openBooked(page, host);
  await form.choose(form.calendar, 'Задачи');
  await save(host, form);
  // The list is empty, so the room's hour on the 18th is free again after the event has turned
  // into a task.
  await expect.poll(() => readBusy(page, 1, 18)).toEqual([]);
});

test('a new event that is opened on its way to the server has its room there, and can be given another', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, planner);
  await openSynced(page);
  const { form, rooms } = await saveUnsent(page, host, 'Штаб');
  // The service of the rooms answers, and does not know the event.
  const isAsked = page.waitForResponse(/api\/booking\/\?/);
  await page.getByText('Штаб').click();
  // The service answers successfully with an empty list. That must not be read as "no rooms" while
  // the event is still waiting to be sent, so the form has to show the room from what is waiting.
  expect(await (await isAsked).json()).toEqual({ bookings: [] });

  await host.repair();
  await rooms.getChosen('Ладога').click();
  // The first tap gives up "Ладога", the second takes "Онега". Without the first, the event would
  // end up with both.
  await rooms.getChip('Ладога').click();
  await rooms.getChip('Онега').click();
  await rooms.done.click();
  await save(host, form);
  await expect.poll(() => readBusy(page, 2, 18)).toContain(`16:00 ${host.email}`);
  expect(await readBusy(page, 1, 18)).not.toContain(`16:00 ${host.email}`);
});

test('a form that was open when the network went can be saved as one opened later can', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, planner);
  await createBooked(host, 'Летучка', 1);
  await createElsewhere(host, 'Сверка', '2027-03-18T12:00+03:00', '2027-03-18T12:30+03:00', {
    confrooms: ['3'],
    recurrence: { freq: 'DAILY', interval: 1 },
  });
  await openSynced(page);
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  // The order of the rows matters. The first round moves "Летучка" to 16:00 in "Ладога", which is
  // why the third finds that room busy at 16:00 and has to go to 19:00.
  for (const [title, known, hour] of [
    ['Летучка', 'free', 16],
    ['Сверка', 'free', 16],
    // "Летучка" has the room at the hour of the new event.
    ['Собеседование', 'busy', 19],
  ] as const) {
    if (known === 'free') await turnTo(page, host, title);
    else {
      await goTo(page, '/create?from=2027-03-18T16:00&to=2027-03-18T17:00');
      await form.title.fill(title);
      await rooms.prompt.click();
      await rooms.getChip('Ладога').click();
      await rooms.done.click();
    }
    await expect(form.form.locator(`[data-status="${known}"]`)).toBeVisible();
    // From here on no check gets an answer, so the form must decide with what it learned before
    // the network went.
    await host.fail({ request: '*/find_overlaps/', kind: 'hang' });
    await loseNetwork(host, page);
    await form.startTime.fill(`${hour}:00`);
    // The state "busy" belonged to the old hour. It may not stay on the screen, or stop the save,
    // at an hour about which nothing is known.
    await expect(form.form.locator('[data-status="busy"]')).toHaveCount(0);
    await form.save.click();
    if (title === 'Сверка') await form.chooseRange('Только это событие', 'Изменить');
    await expect(form.form).toHaveCount(0);

    await host.repair();
    // While the event is not on the server yet, this gives NaN, which equals no moment, and the
    // poll goes on.
    const readStart = async () => Date.parse((await readEvents(host, title))[0]?.from ?? '');
    await expect.poll(readStart).toBe(Date.parse(`2027-03-18T${hour}:00+03:00`));
  }
});

test('a new series that waits for the network tells, also after a new start, what its form has not said', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, planner);
  await openSynced(page);
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await goTo(page, '/create?from=2027-03-18T13:00&to=2027-03-18T14:00');
  await form.title.fill('Собеседование');
  await form.choose(form.recurrence, 'Каждый день');
  await rooms.prompt.click();
  for (const name of ['Ладога', 'Онега']) await rooms.getChip(name).click();
  await rooms.done.click();
  // The form has already said that "Онега" is taken on some dates. "Ладога" is free for the time
  // being and is taken afterwards, so one room is left to report.
  await expect(form.form.locator('[data-status="partially-free"]')).toHaveText(/^Онега/);
  await expect(form.form.locator('[data-status="free"]')).toHaveText(/^Ладога/);
  await host.fail({ request: 'CreateEvent', kind: 'drop' });
  await form.save.click();
  await expect(form.form).toHaveCount(0);
  await loseNetwork(host, page);
  // The colleague takes a single later date of the daily series, so the message must speak of some
  // days and not of the whole room.
  await takeRoom(host, '25T13:00', '25T14:00');

  // The reload discards what the page had in memory. What the form said about each room has to be
  // stored with the waiting event, or the old news would be told again or the new loss missed.
  await page.reload();
  await waitFor(page, 'isOnline', false);
  await host.repair();
  // The page looks for the network from time to time, then sends, then asks about the rooms.
  await expect(page.getByText('«Собеседование»: 1 переговорная занята в некоторые дни')).toHaveCount(1, {
    timeout: 60_000,
  });
});

test.describe('in the phone', () => {
  test.use(desk);

  for (const isDraft of [false, true])
    test(`a new event whose room goes while it is being made says so after its form has closed${isDraft ? ' with its web view' : ''}`, async ({
      page,
      host,
    }) => {
      const features = { ...planner, draft_event_enable: isDraft, 'open-in-new-webview-enabled': isDraft };
      await host.change({ features });
      // The draft runs from 13:00 UTC, which is 16:00 in Moscow. Both variants therefore end up at
      // the hour that the route for the other one names, and the colleague can take the same slot.
      const draft = {
        title: 'Собеседование',
        from: '2027-03-18T13:00:00.000Z',
        to: '2027-03-18T14:00:00.000Z',
        attendees: [],
        attaches: [],
        calendar: { uid: '', color: '#4c84f0', type: 'PERSONAL' },
        rooms: [{ id: 1, name: 'Ладога' }],
      };
      await host.store({ [`${host.email}__draft`]: JSON.stringify({ one: draft }) });
      const phone = new Phone(page);
      await phone.open();
      if (isDraft) await phone.openPopup('/create?draftUid=one');
      else await phone.goTo('/create?from=2027-03-18T16:00&to=2027-03-18T17:00');
      const view = isDraft ? phone.popup : phone.calendar;
      const [form, rooms] = [new EventPageScreen(view), new PlannerScreen(view)];
      if (!isDraft) {
        await form.title.fill('Собеседование');
        await rooms.prompt.click();
        await rooms.getChip('Ладога').click();
        await rooms.done.click();
      }
      await expect(form.form.locator('[data-status="free"]')).toHaveText(/^Ладога/);
      const answer = await host.hold('CreateEvent');
      await form.save.click();
      await expect(form.title).toBeDisabled();
      await takeRoom(host, '18T16:00', '18T17:00');
      // The check that follows the save is held too, so that its answer comes only after the form
      // has closed. In the variant with a draft, the web view that asked is gone by then.
      const answerOnRooms = await host.holdRequests('**/find_overlaps/');
      answer();
      await expect(form.title).toHaveCount(0);
      answerOnRooms();
      // The message is looked for in the calendar view in both variants, because a popup that has
      // closed can no longer show it.
      const loss = phone.calendar.getByText('«Собеседование»: 1 переговорная занята, выберите другую');
      await expect(loss).toBeVisible();

      const route = getEditRoute(await findEvent(host, 'Собеседование'));
      await (isDraft ? phone.openPopup(route) : phone.goTo(route));
      await rooms.getChosen('Ладога').click();
      await rooms.getChip('Ладога').click();
      await rooms.getChip('Валдай').click();
      await rooms.done.click();
      await form.save.click();
      // Once the event has been given another room, the old message has no point any more and has
      // to disappear.
      await expect(loss).toHaveCount(0);
    });
});

test('while its room cannot be checked, a booked event gets a new title but no new time', async ({
  page,
  host,
}) => {
  await createBooked(host, 'Летучка', 1);
  await host.fail({ request: '*/find_overlaps/', kind: 'status', value: 500 });
  await openEvent(page, host, 'Летучка');
  const form = new EventPageScreen(page);
  // A failed check leaves the room marked as busy, yet the title can be changed: the booking
  // already exists at that hour.
  await expect(form.form.locator('[data-status="busy"]')).toHaveText(/^Ладога/);
  await form.title.fill('Долгая летучка');
  await form.startTime.fill('16:00');
  await expect(page.getByText('Расписание переговорной не загрузилось')).toBeVisible();
  await expect(form.save).toBeDisabled();
  // Back at the booked hour the save is possible again. At 16:00 it was not, because nobody could
  // say whether the room is free then.
  await form.startTime.fill('14:00');
  await save(host, form);
  await findEvent(host, 'Долгая летучка');
});

test('a series of whole days needs its room on the days of the user', async ({ page, host }) => {
  await createElsewhere(host, 'Неделя проекта', '2027-03-17T00:00Z', '2027-03-18T00:00Z', {
    fullDay: true,
    recurrence: { freq: 'DAILY', interval: 1, until: '2027-03-22T00:00Z' },
  });
  // A Friday: the room is free at the weekend alone.
  await openEvent(page, host, 'Неделя проекта', 2);
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  const request = page.waitForRequest(
    (sent) => sent.url().endsWith('/find_overlaps/') && sent.postDataJSON().repeats.length > 1,
  );
  await rooms.prompt.click();
  await rooms.getChip('Онега').click();
  const { repeats } = (await request).postDataJSON();
  // The days begin at midnight in Moscow, which is 21:00 UTC on the day before. The four values
  // from the 18th to the 21st thus mean 19 to 22 March, starting with the date that was opened.
  expect(repeats.map(({ from }: { from: string }) => from)).toEqual(
    [18, 19, 20, 21].map((day) => `2027-03-${day}T21:00:00.000Z`),
  );
  await rooms.done.click();
  await form.save.click();
  await expect(form.rangeDialog.getByText('1 переговорная занята, выберите другую')).toBeVisible();
});

test('a time of a series that has a room of its own needs no other, and on no other day', async ({
  page,
  host,
}) => {
  await createElsewhere(host, 'Каждый вечер', '2027-03-18T17:00+03:00', '2027-03-18T18:00+03:00', {
    confrooms: ['3'],
    recurrence: { freq: 'DAILY', interval: 1, until: '2027-03-22T00:00+03:00' },
  });
  // The second date is moved from 17:00 to 11:00 and gets room 1 instead of 3.
  const moved = { from: '2027-03-19T11:00+03:00', to: '2027-03-19T12:00+03:00', confrooms: ['1'] };
  await changeElsewhere(host, await findEvent(host, 'Каждый вечер', 1), moved);
  await takeRoom(host, '20T17:00', '20T18:00');
  // The first date is checked with the series' room 3, the second with its own room 1. Room 1 is
  // taken on the 20th at 17:00, which must not count against the date that alone uses it.
  for (const [index, roomId] of [3, 1].entries()) {
    const check = page.waitForResponse(isCheckOfSeries);
    await openEvent(page, host, 'Каждый вечер', index);
    expect((await (await check).json()).overlaps).toMatchObject({ [roomId]: { status: 'free' } });
  }
});

test('nor does a time that is over need its own room on the days to come', async ({ page, host }) => {
  await createElsewhere(host, 'Каждый вечер', '2027-03-16T17:00+03:00', '2027-03-16T18:00+03:00', {
    confrooms: ['3'],
    recurrence: { freq: 'DAILY', interval: 1, until: '2027-03-19T00:00+03:00' },
  });
  // Room 1 is taken for the dates of the 17th and the 18th. The date of the 16th, which gets that
  // room next, is already over and does not collide with this.
  await takeRoom(host, '17T08:00', '19T00:00');
  await changeElsewhere(host, await findEvent(host, 'Каждый вечер'), { confrooms: ['1'] });
  const check = page.waitForResponse(isCheckOfSeries);
  await openEvent(page, host, 'Каждый вечер');
  expect((await (await check).json()).overlaps).toMatchObject({ 1: { status: 'free' } });
});

test('the last time of a counted series needs its room on that day alone', async ({ page, host }) => {
  await createElsewhere(host, 'Три встречи', '2027-03-17T10:00+03:00', '2027-03-17T11:00+03:00', {
    recurrence: { freq: 'DAILY', interval: 1, count: 3 },
  });
  await openEvent(page, host, 'Три встречи', 2);
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await form.startTime.fill('13:00');
  const request = page.waitForRequest((sent) => /seriesByRRule/.test(sent.postData() ?? ''));
  await rooms.prompt.click();
  await rooms.getChip('Онега').click();
  // The series has dates on 17, 18 and 19 March, and the third is open. One remains from there on,
  // so a count of 3 would ask about two days that do not exist.
  expect((await request).postDataJSON().variables.recurrence.count).toBe(1);
  await expect(rooms.panel.getByRole('alert')).toHaveText('1 переговорная занята, выберите другую');
});

test('a booking moves with its event, and the last room can be given back', async ({ page, host }) => {
  const { form, rooms } = await openBooked(page, host);
  await rooms.getChosen('Ладога').click();
  // Hours can be fractions: 22.5 is half past ten in the evening. The event moves with the box and
  // keeps its length of one hour.
  await rooms.tapHour('Ладога', 22.5);
  await rooms.done.click();
  expect(await form.readRange()).toBe('2027-03-18 22:30 – 2027-03-18 23:30');
  await save(host, form);
  expect(await readBusy(page, 1, 18)).toEqual([`22:30 ${host.email}`]);
  await expect(form.form).toHaveCount(0);

  await openEvent(page, host, 'Летучка');
  await rooms.getChosen('Ладога').click();
  // The chip of the chosen room is tapped to give it up. With no room left, the save still has to
  // tell the service so.
  await rooms.getChip('Ладога').click();
  await rooms.done.click();
  await save(host, form);
  expect(await readBusy(page, 1, 18)).toEqual([]);
});

test('rooms that were chosen stay so when the booked ones come again, changed by somebody else', async ({
  page,
  host,
  context,
}) => {
  const { rooms } = await openBooked(page, host);
  await rooms.getChosen('Ладога').click();
  await rooms.getChip('Байкал').click();
  await rooms.done.click();
  // From now on the service reports "Онега" as the one booked room, as if somebody else had
  // swapped it for "Ладога".
  await page.route('**/confrooms/api/booking/?*', (route) =>
    route.fulfill({ json: { bookings: [{ confroom: { id: 2, name: 'Онега' } }] } }),
  );
  await loseNetworkBriefly(context);
  await expect(rooms.getChosen('Онега')).toBeVisible();
  // What the person has picked is kept as a difference to the booked rooms: "Байкал" stays, while
  // "Онега" and "Ладога" follow the service.
  await expect(rooms.getChosen('Байкал')).toBeVisible();
  await expect(rooms.getChosen('Ладога')).toHaveCount(0);
});

test('rooms that somebody else books and gives back are nothing to ask about on the way out', async ({
  page,
  host,
  context,
}) => {
  const { rooms } = await openBooked(page, host);
  await expect(rooms.getChosen('Ладога')).toBeVisible();
  for (const [booked, count] of [
    [['1', '5'], 1],
    [[], 0],
  ] as const) {
    await rebookElsewhere(host, 'Летучка', booked);
    await loseNetworkBriefly(context);
    await expect(rooms.getChosen('Валдай')).toHaveCount(count);
  }
  // There is no question about unsaved changes. The list of rooms has changed twice, but the
  // person in front of the form has changed nothing.
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(agenda);
});

test('two people who change the rooms of an event at the same time keep what each has booked', async ({
  page,
  host,
}) => {
  const { form, rooms } = await openBooked(page, host);
  await rooms.getChosen('Ладога').click();
  await rooms.getChip('Валдай').click();
  await rooms.done.click();
  // The form holds 1 and 5, the server now 1 and 2. A save that simply replaced the list would
  // throw out room 2.
  await rebookElsewhere(host, 'Летучка', ['1', '2']);
  await save(host, form);
  await expect(page).toHaveURL(agenda);
  const booked = await Promise.all([1, 2, 5].map((id) => readBusy(page, id, 18)));
  for (const times of booked) expect(times).toContain(`14:00 ${host.email}`);
});

test('what others book while a save waits for the network stays, and what the person has given up meanwhile goes', async ({
  page,
  host,
}) => {
  test.setTimeout(120_000);
  await switchOnOfflineMode(host, planner);
  await createBooked(host, 'Летучка', 1);
  await openSynced(page);
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  // Opens the event, gives up the known room and takes the other. It ends before saving, so that
  // the caller can take the network away first.
  const replace = async (known: string, other: string) => {
    await turnTo(page, host, 'Летучка');
    await rooms.getChosen(known).click();
    for (const name of [known, other]) await rooms.getChip(name).click();
    await rooms.done.click();
    await expect(rooms.getChosen(other)).toBeVisible();
  };
  const listBooked = async () => {
    const ids = [1, 2, 3, 5];
    const busy = await Promise.all(ids.map((id) => readBusy(page, id, 18)));
    // Results come back in the order of the ids, so the index leads from a list of bookings to its
    // room.
    return ids.filter((_id, index) => busy[index]?.includes(`14:00 ${host.email}`));
  };

  await replace('Ладога', 'Валдай');
  await loseNetwork(host, page);
  await form.save.click();
  await expect(form.form).toHaveCount(0);
  // While the save waits, the server's rooms go from 1 to 2. The waiting change says "without 1,
  // with 5", and applied to the new list that gives 2 and 5.
  await rebookElsewhere(host, 'Летучка', ['2']);
  await host.repair();
  await expect.poll(listBooked, { timeout: 40_000 }).toEqual([2, 5]);

  // The second form still shows what the server has, and gives that up once more.
  await host.fail({ request: 'UpdateEvent', kind: 'drop' });
  // Both rounds start from "Онега", since the server has not received the first change. The second
  // one replaces the first, so "Байкал" is not booked, and with "Валдай" untouched the result is 1
  // and 5.
  for (const other of ['Байкал', 'Ладога']) {
    await replace('Онега', other);
    await form.save.click();
    await expect(form.form).toHaveCount(0);
  }
  await host.repair();
  await expect.poll(listBooked, { timeout: 40_000 }).toEqual([1, 5]);
});

test('rooms that come after their form was left do not get into the next event', async ({ page, host }) => {
  await createBooked(host, 'Летучка', 1);
  await createBooked(host, 'Разбор', 3);
  const { uid } = await findEvent(host, 'Летучка');
  // The hold catches the question about the rooms of this one event. The uid is encoded because it
  // stands in the address, and the second event's own question has to get through.
  const release = await leaveWhileSaving(page, host, '**/confrooms/api/booking/?*', (request) =>
    request.url().includes(encodeURIComponent(uid)),
  );
  await turnTo(page, host, 'Разбор');
  const rooms = new PlannerScreen(page);
  await expect(rooms.getChosen('Байкал')).toBeVisible();
  // Waiting for the update to be answered makes sure that the late rooms have been used before the
  // next form is examined.
  const saved = page.waitForResponse((answer) => isUpdate(answer.request()));
  release();
  await saved;
  await expect(rooms.getChosen('Байкал')).toBeVisible();
  await expect(rooms.getChosen('Ладога')).toHaveCount(0);
});

test('an event that is opened again while its save is on its way keeps the new room', async ({
  page,
  host,
}) => {
  await createBooked(host, 'Летучка', 1);
  const release = await leaveWhileSaving(page, host, '**/calendar/graphql', isUpdate);
  await turnTo(page, host, 'Летучка');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  // The server does not have the change yet, so the form opens with the old room on the screen.
  // The save that is still under way must count for more than what this form started with.
  await expect(rooms.getChosen('Ладога')).toBeVisible();
  const saved = page.waitForResponse((answer) => isUpdate(answer.request()));
  release();
  await saved;
  await form.title.fill('Долгая летучка');
  await save(host, form);
  await findEvent(host, 'Долгая летучка');
  // The second save changes the title. Had it sent the rooms as this form first saw them, "Валдай"
  // would be lost again.
  expect(await readBusy(page, 5, 18)).toContain(`14:00 ${host.email}`);
});

test('a room chosen after a failed save, and given up with the form, does not come back', async ({
  page,
  host,
}) => {
  await createBooked(host, 'Летучка', 1);
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 503 });
  const release = await leaveWhileSaving(page, host, '**/calendar/graphql', isUpdate);
  release();
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await expect(form.getButton('Повторить')).toBeVisible();
  await turnTo(page, host, 'Летучка');
  // The failed save is not forgotten: opened again, the form shows the room that could not be
  // saved.
  await rooms.getChosen('Валдай').click();
  await rooms.getChip('Байкал').click();
  await rooms.done.click();
  await host.deliver('BackPressed');
  await form.getButton('Уйти').click();
  await expect(form.form).toHaveCount(0);

  await turnTo(page, host, 'Летучка');
  // The room of the failed save is there again, and the one that was picked later and given up is
  // not. The two must not be mixed when the form is filled.
  await expect(rooms.getChosen('Валдай')).toBeVisible();
  await expect(rooms.getChosen('Байкал')).toHaveCount(0);
  await host.deliver('BackPressed');
  // The form can be left without a question: bringing back the failed change is not a new change
  // by the person.
  await expect(page).toHaveURL(agenda);
});

/**
 * `isBooked` is the state both before the first save and after the second. The first save turns it
 * round and the second turns it back.
 */
const lostChanges = [
  { outcome: 'given back', isBooked: false },
  { outcome: 'booked again', isBooked: true },
  { outcome: 'booked again, though the room service said nothing either', isBooked: true, isSilent: true },
  { outcome: 'booked again for the later times of a series', isBooked: true, isSeries: true },
];

for (const { outcome, isBooked, isSilent = false, isSeries = false } of lostChanges)
  test(`after a save without an answer a room is ${outcome}`, async ({ page, host }) => {
    // The next attempt would find out by itself that the first one has arrived.
    await host.change({ features: { ...planner, 'oauth-max-refresh': 0 } });
    // The series starts a day earlier and its second date is opened, so in both cases the event in
    // the form is that of the 18th, which `isBusy` reads.
    const day = isSeries ? 17 : 18;
    await createElsewhere(host, 'Летучка', `2027-03-${day}T14:00+03:00`, `2027-03-${day}T15:00+03:00`, {
      confrooms: isBooked ? ['5'] : [],
      recurrence: isSeries ? { freq: 'DAILY', interval: 1 } : undefined,
    });
    await openEvent(page, host, 'Летучка', isSeries ? 1 : 0);
    const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
    const change = async (isChosen: boolean) => {
      await (isChosen ? rooms.getChosen('Валдай') : rooms.prompt).click();
      await rooms.getChip('Валдай').click();
      await rooms.done.click();
    };
    const isBusy = async () => (await readBusy(page, 5, 18)).includes(`14:00 ${host.email}`);
    await change(isBooked);
    await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
    // In the silent variant the question about the booked rooms stays open as well, so the form
    // cannot learn from the service that its first save arrived.
    const answer = isSilent ? await host.holdRequests('**/confrooms/api/booking/?*') : undefined;
    await form.save.click();
    if (isSeries) await form.chooseRange('последующие', 'Изменить');
    await expect(form.getButton('Повторить')).toBeVisible();
    await host.repair();
    // The server has carried out the save even though the page shows it as failed, so the room is
    // already in the opposite state.
    expect(await isBusy()).toBe(!isBooked);
    // Compared with what the form was opened with, this undoes the change and leaves nothing to
    // save. It still has to be sent, because the server has the first change.
    await change(!isBooked);
    answer?.();
    await form.save.click();
    await expect(page).toHaveURL(agenda);
    expect(await isBusy()).toBe(isBooked);
  });

test('a chosen room is booked although the booked ones cannot be asked for again', async ({
  page,
  host,
  context,
}) => {
  const { form, rooms } = await openBooked(page, host);
  await rooms.getChosen('Ладога').click();
  await rooms.getChip('Ладога').click();
  await rooms.getChip('Валдай').click();
  await rooms.done.click();
  // The service refuses to list the booked rooms after the network returns. The choice made before
  // that has to survive: room 1 is given back and room 5 is booked.
  await page.route('**/confrooms/api/booking/?*', (route) => route.fulfill({ status: 500, json: {} }));
  await loseNetworkBriefly(context);
  await expect(form.form.getByText('Не удалось загрузить переговорные')).toBeVisible();
  await save(host, form);
  await expect.poll(() => readBusy(page, 5, 18)).toContain(`14:00 ${host.email}`);
  expect(await readBusy(page, 1, 18)).toEqual([]);
});

test('a booked event is not moved to a taken hour before its rooms are known, but can be deleted', async ({
  page,
  host,
}) => {
  await createBooked(host, 'Летучка', 3);
  const release = await host.holdRequests('**/confrooms/api/booking/?*');
  await openEvent(page, host, 'Летучка');
  const form = new EventPageScreen(page);
  await form.startTime.fill('19:00');
  // Who takes their time over the form is no less in need of an answer.
  await page.waitForTimeout(6000);
  await form.save.click();
  // The form does not yet know that the event has a room, so it has to hold the save back until
  // the list of booked rooms arrives.
  await expect(form.save).toHaveClass(/loading/);
  release();
  await expect(form.form.getByText('1 переговорная занята, выберите другую')).toBeVisible();
  expect((await host.read('request')).map(({ name }) => name)).not.toContain('UpdateEvent');
  // The stopped save must not block the rest of the form: the event can still be deleted.
  await form.chooseFromMenu('Удалить');
  await expect.poll(() => readEvents(host, 'Летучка')).toEqual([]);
});

for (const isSeries of [false, true])
  test(`${isSeries ? 'another time of a series' : 'an event'} that has just got its first room is not moved to a taken hour before that is known`, async ({
    page,
    host,
  }) => {
    await createElsewhere(host, 'Летучка', '2027-03-17T14:00+03:00', '2027-03-17T15:00+03:00', {
      recurrence: isSeries ? { freq: 'DAILY', interval: 1 } : undefined,
    });
    await page.goto('/');
    const card = page.getByText('Летучка', { exact: true });
    const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
    await card.first().click();
    await rooms.prompt.click();
    await rooms.getChip('Онега').click();
    await rooms.done.click();
    const answer = await host.hold('UpdateEvent');
    const sent = page.waitForRequest((request) => /"UpdateEvent"/.test(request.postData() ?? ''));
    await form.save.click();
    if (isSeries) await form.chooseRange('Все события', 'Изменить');
    await sent;
    // The agenda's own question does not tell of the room yet.
    await host.hold('FetchEvents');
    // Both ways to read the event again are held, or the page might learn of the room from there
    // and the test would not reach the case it is about.
    await host.hold('FetchEvent');
    answer();
    await expect(form.form).toHaveCount(0);

    // The last source, the service of the rooms, is held too. The form that opens next has a time
    // to change and no knowledge of a room.
    const release = await host.holdRequests('**/confrooms/api/booking/?*');
    await card.nth(isSeries ? 1 : 0).click();
    await form.startTime.fill('17:00');
    await form.save.click();
    await expect(form.save).toHaveClass(/loading/);
    release();
    // A series may do without its room on some days, this one time may not.
    const place = isSeries ? form.rangeDialog : form.form;
    await expect(place.getByText('1 переговорная занята, выберите другую')).toBeVisible();
    // The booking is still at the old hour: on the 18th for the second date of the series, on the
    // 17th for the single event.
    expect(await readBusy(page, 2, isSeries ? 18 : 17)).toContain(`14:00 ${host.email}`);
  });

test('a new event whose answer was lost is not in its own way', async ({ page, host }) => {
  const form = await planInterview(page);
  await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
  // 13:30 overlaps the slot from 13:00 to 14:00 that the server already booked for the same event.
  // The check has to recognise that booking as its own, and the retry has to move the event
  // instead of making a second one.
  await form.startTime.fill('13:30');
  await form.save.click();
  await expect.poll(() => readBusy(page, 1, 17)).toEqual([`13:30 ${host.email}`]);
});

test('the later times of a series, split off without an answer, get a room and are not in their own way', async ({
  page,
  host,
}) => {
  await createElsewhere(host, 'Стендап', '2027-03-17T14:00+03:00', '2027-03-17T15:00+03:00', {
    confrooms: ['1'],
    recurrence: { freq: 'DAILY', interval: 1 },
  });
  // The third date is 19 March. The change is for that date and those after it, so the 18th has to
  // keep its old hour and room.
  await openEvent(page, host, 'Стендап', 2);
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await expect(rooms.getChosen('Ладога')).toBeVisible();
  await form.startTime.fill('16:00');
  await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
  await form.saveFor('последующие');
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
  // The server has already split the series and booked 16:00 to 17:00. A start at 16:30 runs into
  // that booking, which belongs to the very dates being saved.
  await form.startTime.fill('16:30');
  await rooms.getChosen('Ладога').click();
  await rooms.getChip('Валдай').click();
  await rooms.done.click();
  await form.saveFor('последующие');
  await expect.poll(() => readBusy(page, 5, 19)).toContain(`16:30 ${host.email}`);
  await expect.poll(() => readBusy(page, 1, 19)).toEqual([`16:30 ${host.email}`]);
  expect(await readBusy(page, 1, 18)).toEqual([`14:00 ${host.email}`]);
});

/**
 * `hourFrom(14)` gives 14:00 to 15:00 on 18 March. Nothing pads the hour, so it has to have two
 * digits; the callers pass 13 and 14.
 */
const hourFrom = (hour: number) => ({
  from: `2027-03-18T${hour}:00+03:00`,
  to: `2027-03-18T${hour + 1}:00+03:00`,
});

/** To a "Летучка" of Oleg's. */
async function inviteMe(host: TestHost, event: object): Promise<void> {
  const texts = { uid: 'NEW-GUEST', title: 'Летучка', description: '' };
  const attendees = [{ email: host.email, role: 'REQUIRED' }];
  // The event is created in the name of another person, which makes the account under test a guest
  // and not the organizer. The caller's values are spread over the texts and can replace them, but
  // not the guest list.
  await host.runElsewhere(
    'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }',
    { event: { ...texts, ...event, attendees } },
    'oleg.belov@korvalo.example',
  );
}

test('a guest, who can choose no other room, hears nothing of a failed check', async ({ page, host }) => {
  await inviteMe(host, { ...hourFrom(14), confrooms: ['1'] });
  await host.fail({ request: '*/find_overlaps/', kind: 'status', value: 500 });
  await openEvent(page, host, 'Летучка');
  const { form } = new EventPageScreen(page);
  await expect(form.locator('[data-status="busy"]')).toHaveText(/^Ладога/);
  await form.getByRole('button', { name: 'Другие действия' }).click();
  // Opening this dialog gives the failed check time to show its message, had there been one.
  await expect(form.getByRole('dialog', { name: 'Другие действия' })).toBeVisible();
  // Without waiting: each further check takes the message away for a moment.
  expect(await form.getByText('Расписание переговорной не загрузилось').count()).toBe(0);
});

test('a guest is not told on which dates they would book the room of a series', async ({ page, host }) => {
  const recurrence = { freq: 'DAILY', interval: 1 };
  await inviteMe(host, { ...hourFrom(13), confrooms: ['2'], recurrence });
  await openEvent(page, host, 'Летучка');
  const { form } = new EventPageScreen(page);
  // The room is known to be taken on some dates, so the hint about free dates would have a cause.
  // It is left out because a guest books nothing.
  await expect(form.locator('[data-status="partially-free"]')).toHaveText(/^Онега/);
  await expect(form.getByText('Вы забронируете')).toHaveCount(0);
});

test('rooms are checked on when the token ends, though nobody else asks for a new one', async ({
  page,
  host,
}) => {
  await page.goto('/#/create');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await form.title.fill('Долгий рассказ');
  await rooms.prompt.click();
  await expect(rooms.chips).toHaveCount(5);
  let ended: string | undefined;
  await page.route('**/confrooms/api/**', (route) => {
    const { authorization } = route.request().headers();
    // The first token seen counts as the ended one from then on. Requests with it get 401, and
    // those with another one pass, so the save can succeed only after a new token was fetched.
    ended ??= authorization;
    return authorization === ended ? route.fulfill({ status: 401, json: {} }) : route.fallback();
  });
  await rooms.getChip('Ладога').click();
  await rooms.done.click();
  await save(host, form);
  await expect.poll(() => readBusy(page, 1, 17)).toEqual([`13:00 ${host.email}`]);
});

test('a form opened without a network shows the rooms once there is one', async ({ page, host }) => {
  await host.change({ features: { ...planner, ...intranet, 'is-conf-room-booking-enabled-in-edit': true } });
  await createBooked(host, 'Летучка', 1);
  await host.fail({ request: '*/confrooms/*', kind: 'drop' });
  await openEvent(page, host, 'Летучка');
  const checks = async () => (await host.read('request')).filter(({ path }) => path.endsWith('/check/'));
  // More than two checks show that the form goes on asking by itself while the service cannot be
  // reached.
  await expect.poll(async () => (await checks()).length).toBeGreaterThan(2);

  await host.repair();
  // The network is back, but the next check is refused once. The form has to get over this
  // different kind of failure as well before the room appears.
  await host.fail({ request: '*/check/', kind: 'status', value: 401, times: 1 });

  await expect(new PlannerScreen(page).getChosen('Ладога')).toBeVisible();
});

test('the names of the free rooms follow the place', async ({ page, host }) => {
  await host.change({ features: { ...planner, 'autoappend-confrooms-to-location-enabled': true } });
  const { rooms } = await openBooked(page, host);
  const place = page.getByPlaceholder('Укажите место');
  await place.fill('Офис, Ладога');
  await rooms.getChosen('Ладога').click();
  // "Ладога" is switched off and leaves the place, and "Байкал" is added. "Селигер" is switched on
  // too but not written, since the text names free rooms alone. "Офис", typed by hand, stays.
  for (const name of ['Селигер', 'Байкал', 'Ладога']) await rooms.getChip(name).click();
  await expect(place).toHaveValue('Офис, Байкал');
  await rooms.done.click();

  // The name of the lake is not that of the room.
  await place.fill('Озеро Байкал');
  await rooms.getChosen('Байкал').click();
  await rooms.getChip('Ладога').click();
  // "Озеро Байкал" is a different entry from "Байкал", so the room's name is added after it. Names
  // are compared as whole parts between commas, not as pieces of text.
  await expect(place).toHaveValue('Озеро Байкал, Ладога, Байкал');
});

test('where rooms are only shown, a save keeps them', async ({ page, host }) => {
  await host.change({
    features: {
      'confrooms-using-calendar-form': false,
      'confrooms-using-calendar-form-readonly': true,
      'is-conf-room-booking-enabled': true,
      'is-conf-room-booking-enabled-in-edit': true,
    },
  });
  const { form } = await openBooked(page, host);
  await expect(form.form.getByText('Ладога, 3 этаж')).toBeVisible();
  // The room is there as plain text and not as a row that opens the planner. The save of the title
  // must therefore not take the missing choice for an empty one.
  await expect(new PlannerScreen(page).getChosen('Ладога')).toHaveCount(0);
  await form.title.fill('Долгая летучка');
  await save(host, form);
  await findEvent(host, 'Долгая летучка');
  expect(await readBusy(page, 1, 18)).toEqual([`14:00 ${host.email}`]);
});

for (const list of ['offices', 'locations', 'confrooms']) {
  test(`${list} that failed to load are asked for again`, async ({ page, host }) => {
    // The list fails three times and would load on the fourth attempt, which the button for trying
    // again brings about.
    await host.fail({ request: `*/confrooms/api/${list}/`, kind: 'status', value: 500, times: 3 });
    const tokens = new TokenWatch(page, host.session);
    // The console is watched before the page is opened, so that messages written during the failed
    // loads are included.
    await tokens.watchConsole();
    await page.goto('/#/create');
    const rooms = new PlannerScreen(page);
    await rooms.prompt.click();
    await rooms.panel.getByRole('button', { name: 'Повторить' }).click();
    await expect(rooms.chips).toHaveCount(5);
    expect([...tokens.leaks]).toEqual([]);
  });
}

test('a planner that is opened without a network blames that, and is there again with it', async ({
  page,
  host,
}) => {
  await page.goto('/#/create');
  const rooms = new PlannerScreen(page);
  // The prompt has to be there before the services are cut off. The failure then hits the
  // planner's own loading and not the check that brings the prompt.
  await rooms.prompt.waitFor();
  await host.fail({ request: 'services', kind: 'drop' });
  await rooms.prompt.click();
  await expect(rooms.panel).toContainText('Проверьте подключение и попробуйте ещё раз');
  await host.repair();
  await rooms.panel.getByRole('button', { name: 'Повторить' }).click();
  await expect(rooms.chips).toHaveCount(5);
});

for (const way of ['by the planner', 'by the form', 'without a tap']) {
  test(`the dates of a series that failed to load are asked for again ${way}`, async ({
    page,
    host,
    context,
  }) => {
    await host.fail({ request: 'seriesByRRule', kind: 'graphql-error', value: { message: 'internal' } });
    await page.goto('/#/create');
    const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
    await form.choose(form.recurrence, /каждый день|ежедневно/i);
    await rooms.prompt.click();
    await expect(rooms.chips).toHaveCount(5);
    // With the next question for the room the dates would be asked for again before the tap.
    const release = way !== 'without a tap' && (await host.holdRequests('**/find_overlaps/'));
    await rooms.getChip('Онега').click();
    const retryInPlanner = rooms.panel.getByRole('button', { name: 'Повторить' });
    await retryInPlanner.waitFor();
    if (way === 'by the form') await rooms.done.click();
    await host.repair();
    if (way === 'by the form') await form.form.getByRole('button', { name: 'Повторить' }).click();
    else if (way === 'by the planner') await retryInPlanner.click();
    else await loseNetworkBriefly(context);
    if (release) release();
    // In this variant the planner was closed before the retry, so it is opened again to read the
    // note about the last date.
    if (way === 'by the form') await rooms.getChosen('Онега').click();
    await expect(page.getByText(/будет забронирована только до/)).toBeVisible();
  });
}

test('what is not known yet about the offered rooms is said, not shown as free', async ({ page, host }) => {
  await page.goto('/#/create');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  const note = rooms.panel.getByText('Занятость переговорных ещё не загрузилась');
  await rooms.prompt.click();
  // The state for the first day has to be known before the date changes. The test is about an old
  // answer that no longer fits, not about a planner that is still loading for the first time.
  await expect(rooms.getChip('Селигер')).toHaveAttribute('data-status', 'busy');
  await rooms.done.click();
  const release = await host.holdRequests('**/find_overlaps/');
  // A new day makes the known hours useless. With the answer held back, the planner has to say
  // that it does not know yet.
  await form.startDate.fill('2027-03-18');
  await rooms.prompt.click();
  await expect(note).toBeVisible();
  release();
  await expect(note).toHaveCount(0);
});

test('a busy room stays in sight over its note, and makes no error of the empty title', async ({
  page,
  host,
}) => {
  await host.change({ features: { ...planner, 'validate-form-title-by-empty': true } });
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/#/create?emails=oleg.belov@korvalo.example,denis.belov@korvalo.example,a@x.example');
  const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
  await rooms.prompt.click();
  await rooms.getChip('Селигер').click();
  await expect(rooms.panel.getByText('1 переговорная занята, выберите другую')).toBeInViewport({
    ratio: 0.9,
  });
  const timeline = rooms.panel.getByRole('region', { name: 'Занятость' });
  // The distance between the scroll position and the end of the list. Under two pixels counts as
  // the end, since scroll positions can be fractions.
  await expect
    .poll(() => timeline.evaluate((list) => list.scrollHeight - list.clientHeight - list.scrollTop))
    .toBeLessThan(2);

  await rooms.getChip('Селигер').click();
  await rooms.done.click();
  // The room is switched off again and the title was left empty. Opening and closing the planner
  // must not count as having filled in the form.
  await expect(form.save).toBeEnabled();
  await expect(page.getByText('Название обязательно')).toBeHidden();
});

/**
 * Zones far from Moscow, one of them half an hour off the full one, with a moment that is 17 March
 * on the local clock in all three.
 */
const zones = [
  ['Asia/Vladivostok', '2027-03-17T09:10:00+10:00'],
  ['Asia/Kolkata', '2027-03-17T09:10:00+05:30'],
  ['America/Los_Angeles', '2027-03-17T20:10:00-07:00'],
] as const;

for (const [timezone, moment] of zones) {
  test.describe(timezone, () => {
    const now = Date.parse(moment);
    test.use({ timezoneId: timezone, now });

    test('the timeline stands on the clock of the zone', async ({ page, host }) => {
      await host.seed({ now, timezone });
      await page.goto('/#/create');
      const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
      await rooms.prompt.click();
      await rooms.getChip('Байкал').click();
      // The timeline starts at 8:00 and spans 15 hours. So 10:00 stands at 2/15, or 13.33%, and
      // 19:00 at 11/15, or 73.33%.
      await expect(page.getByRole('img', { name: 'Занято: 10:00 — 12:00' })).toHaveAttribute(
        'style',
        /left: 13.33%/,
      );
      await expect(page.getByRole('img', { name: 'Занято: 19:00 — 20:00' })).toHaveAttribute(
        'style',
        /left: 73.33%/,
      );
      // The mark of the current time: 9:10 lies 1.17 hours after 8:00, about 7.8%, and 20:10 lies
      // 12.17 hours after it, about 81.1%. The pattern takes both, depending on the zone.
      await expect(page.locator('[data-test-id="confrooms-timeline"]')).toHaveAttribute(
        'style',
        /left: (7|81)\.\d+%/,
      );
      await rooms.tapHour('Байкал', 21);
      await rooms.done.click();
      expect(await form.readRange()).toMatch(/^2027-03-17 21:00/);
    });
  });
}

test.describe('a phone in Auckland with an account in Moscow', () => {
  test.use({ timezoneId: 'Pacific/Auckland' });

  test('books by the hours and the day that its form shows', async ({ page, host }) => {
    await page.goto('/#/create?from=2027-03-18T09:00&to=2027-03-18T10:00');
    const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
    await rooms.prompt.click();
    await rooms.getChip('Байкал').click();
    // 9:00 is the hour of the account. On the phone's own clock in Auckland the same moment is
    // 19:00, so a planner that used the device's zone would place the box ten hours off.
    await expect(rooms.box).toHaveAttribute('aria-valuetext', /^9:00/);
    await rooms.tapHour('Байкал', 14);
    await rooms.done.click();
    expect(await form.readRange()).toBe('2027-03-18 14:00 – 2027-03-18 15:00');

    await host.change({ features: intranet });
    await page.reload();
    const opening = page.waitForEvent('popup');
    await rooms.prompt.click();
    // The window gets the hour of the form as well, not the one converted to the phone's zone.
    await expect((await opening).getByLabel('Начало')).toHaveValue('2027-03-18T09:00');
  });
});

test.describe('a phone in Los Angeles with an account in Moscow', () => {
  test.use({ timezoneId: 'America/Los_Angeles' });

  test('knows what people do in the morning, which was yesterday there', async ({ page, host, now }) => {
    await host.seed({ now, timezone: 'Europe/Moscow' });
    await host.change({
      features: {
        ...planner,
        'settings-general-settings-timezone-enabled': true,
        'use-user-timezone-for-event-dates': true,
        'use-user-timezone-for-current-time': true,
      },
    });
    await page.goto('/#/create?from=2027-03-17T13:00&to=2027-03-17T14:00');
    const rooms = new PlannerScreen(page);
    await rooms.prompt.click();
    await expect(rooms.box).toHaveAttribute('aria-valuetext', /^13:00/);
    // 9:00 in Moscow on the 17th is 23:00 on the 16th in Los Angeles. If the day were cut at the
    // phone's midnight, this booking would be missing.
    await expect(rooms.panel.getByRole('img', { name: /^Занято: 9:00/ })).toHaveCount(1);
  });
});

test('the planner works by itself in the gallery', async ({ page }) => {
  await page.goto('/host/gallery/?section=planner');
  await new PlannerScreen(page).getChip('Селигер').click();
  await expect(page.getByRole('img', { name: 'Занято: весь день' })).toBeVisible();
});

test('rooms that cannot be loaded without a network are told so to who asks, and offered once it is back', async ({
  page,
  host,
}) => {
  await host.change({ features: planner });
  await page.goto('/');
  // The calendar has loaded its events, so the page itself is up before the services are cut off.
  // The change of the hash below keeps it loaded.
  await expect(page.getByText('Обед с Олегом')).toBeVisible();
  await host.fail({ request: 'services', kind: 'drop' });
  await page.evaluate(() => location.assign('#/create'));
  const { form } = new EventPageScreen(page);
  const rooms = new PlannerScreen(page);
  const problem = form.getByText('Не удалось загрузить переговорные');
  await rooms.prompt.waitFor({ timeout: 20_000 });
  // The failure is not reported on its own. It is shown after the person has asked for the rooms
  // by a tap on the prompt.
  await expect(problem).toHaveCount(0);
  await rooms.prompt.click();
  await expect(problem).toBeVisible();
  await host.repair();
  await expect(problem).toHaveCount(0, { timeout: 30_000 });
  // The rows above it still move as their answers come.
  await rooms.prompt.press('Enter');
  await expect(rooms.chips).toHaveCount(5);
});

test('who opens a meeting without a network sees where it is, and a save keeps the room', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, planner);
  await createBooked(host, 'Летучка', 1);
  const route = getEditRoute(await findEvent(host, 'Летучка'));
  await openSynced(page);
  await loseNetwork(host, page);
  // The page starts again without a network, so the event and the name of its room have to come
  // from what was stored on the device.
  await page.reload();
  await goTo(page, route);
  const form = new EventPageScreen(page);
  const room = form.form.getByText('Ладога', { exact: true });
  await expect(room).toBeVisible();
  await expect(form.form.getByText('Не удалось загрузить переговорные')).toBeVisible();
  // The missing list of rooms is mentioned as a plain note. An alert would be too much for
  // somebody who only wants to see where the meeting is.
  await expect(form.form.getByRole('alert')).toHaveCount(0);
  await expectAccessible(page);
  await form.title.fill('Долгая летучка');
  await form.save.click();
  await expect(form.form).toHaveCount(0);
  await goTo(page, route);
  // The form shows the change that is still waiting to be sent, and the room must not have been
  // lost from it.
  await expect(form.title).toHaveValue('Долгая летучка');
  await expect(room).toBeVisible();

  await host.repair();
  // With the service back, the plain name turns into the full row with the floor. The room is then
  // still booked once, at its old hour.
  await expect(new PlannerScreen(page).getChosen('Ладога, 3 этаж')).toBeVisible({ timeout: 30_000 });
  await expect.poll(() => readEvents(host, 'Долгая летучка')).toHaveLength(1);
  expect(await readBusy(page, 1, 18)).toEqual([`14:00 ${host.email}`]);
});
