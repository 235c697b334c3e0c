/*
 * Checks that changes made in the calendar without a network, or just as it goes, reach the server
 * once and neither undo nor hide what others have written meanwhile. A typical test switches
 * features on at the host, lets the page fill its copy on the device, takes the network away,
 * changes events through the screens, and repairs the host. The functions ending in "Elsewhere"
 * write to the server past the page, and reading events back shows what arrived. Order matters:
 * features are set before the page opens, and a write from elsewhere is placed exactly before or
 * after the step it competes with.
 */
import type { BrowserContext, Page, Request } from '@playwright/test';
import { colleagues } from '../../host/calendar/seed/people';
import { findMeeting, OLEG } from '../attendees/server-attendees';
import {
  changeElsewhere,
  createElsewhere,
  deleteElsewhere,
  findEvent,
  getEditRoute,
  openEvent,
  readEvents,
} from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { AttachmentsScreen } from '../screens/attachments-screen';
import { CalendarFormScreen } from '../screens/calendar-form-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { PlannerScreen } from '../screens/planner-screen';
import { expect, TEST_NOW, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import { setServerClock } from '../support/set-clock';
import {
  goTo,
  IN_WORKER,
  loseNetwork,
  ON_SQLITE,
  openSynced,
  readChanges,
  SYNC_FAILURE,
  SYNC_SUCCESS,
  switchOnOfflineMode,
  waitFor,
} from './offline-mode';

const lunch = 'Обед с Олегом';
const invitation = 'Показ новой версии';
const tea = 'Чай с соседями';

/**
 * Waits for the row in the agenda and not for the server, so it works just as well while the
 * network is lost.
 */
async function create(page: Page, title: string): Promise<void> {
  await goTo(page, '/create');
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  await form.save.click();
  await expect(new AgendaScreen(page).row(title)).toBeVisible();
}

async function rename(page: Page, title: string, newTitle: string): Promise<void> {
  const [agenda, form] = [new AgendaScreen(page), new EventPageScreen(page)];
  await agenda.open(title);
  // The form must have loaded the old title before it is replaced, or the typed one could land in
  // a form that is still being filled.
  await expect(form.title).toHaveValue(title);
  await form.title.fill(newTitle);
  await form.save.click();
  await expect(agenda.row(newTitle)).toBeVisible();
}

/**
 * The keys become part of the test titles, so they have to differ. An empty set of features means
 * offline mode as switchOnOfflineMode sets it up.
 */
const places = {
  'in the page': {},
  'in the worker, local answers first': { ...IN_WORKER, 'offline-first': true },
  'in the worker, on SQLite': { ...IN_WORKER, ...ON_SQLITE },
};

for (const [place, features] of Object.entries(places)) {
  test(`what is changed offline outlives a reload and reaches the server, ${place}`, async ({
    page,
    host,
  }) => {
    test.setTimeout(120_000);
    await switchOnOfflineMode(host, features);
    await openSynced(page);
    await loseNetwork(host, page);
    const agenda = new AgendaScreen(page);

    await create(page, 'Чай');
    // Renames an event the server has not heard of yet. The queue keeps this as a change of its
    // own beside the creation, as the order checked at the end shows.
    await rename(page, 'Чай', tea);
    await agenda.answer(invitation, 'Иду');
    await expect(agenda.row(invitation).getByText('Может быть')).toHaveCount(0);
    await agenda.open(lunch);
    await new EventPageScreen(page).chooseFromMenu('Удалить');
    await expect(agenda.row(tea)).toBeVisible();

    // Still without a network: everything shown after this has to come from what the device has
    // stored.
    await page.reload();
    await expect(agenda.row(tea)).toBeVisible();
    await expect(agenda.row(lunch)).toHaveCount(0);
    // The restarted page must know that it is offline before the host is repaired; only then is
    // what follows a return of the network.
    await waitFor(page, 'isOnline', false);
    await host.repair();

    await expect(page.getByText(SYNC_SUCCESS)).toBeVisible({ timeout: 40_000 });
    // The changes arrive in the order they were made, with none dropped and none sent twice.
    expect(await readChanges(host)).toEqual(['CreateEvent', 'UpdateEvent', 'ReactEvent', 'DeleteEvent']);
    // The pattern matches both titles on purpose. An array must agree in length too, so a lunch
    // that had survived its deletion would show up as a second entry.
    expect(await readEvents(host, new RegExp(`^(${tea}|${lunch})$`))).toMatchObject([{ title: tea }]);
    expect(await readEvents(host, invitation)).toMatchObject([{ status: 'ACCEPTED' }]);
    // The event made on the device and the one the server sends back have to become a single row.
    await expect(agenda.row(tea)).toHaveCount(1);
    // The page would have stood in for a broken worker without a word.
    expect(page.workers()).toHaveLength('ww-enabled' in features ? 1 : 0);
    // A fallback to the page would make the worker's tests pass without testing it, so the log
    // must hold no word of one.
    expect((await host.getLog()).join()).not.toContain('web worker unavailable');
  });
}

/**
 * One thing to do in a page that is closed at once. Preparing and tapping are kept apart so that
 * tapAndClose can stop the server in between.
 */
interface Deed {
  route: string;
  /** Gives the last tap. */
  act: (page: Page) => Promise<() => Promise<void>>;
  /** How many changes that tap makes. */
  changeCount?: number;
}

/** How often the device has written down ("INSERT") or forgotten ("DELETE") a change that waits for its form. */
const countNotes = (host: TestHost, verb: string) => async () =>
  (await host.getMessages('out')).filter(({ args }) =>
    new RegExp(`${verb}.*in-hand`, 's').test(JSON.stringify(args)),
  ).length;

/** Each in a page of its own, which ends right after the tap: the server has answered nothing since. */
async function tapAndClose(context: BrowserContext, host: TestHost, deeds: readonly Deed[]): Promise<void> {
  // Grows over the pages because the log does too. With deeds of two changes and then one, the
  // first page waits for 2 notes and the second for 3.
  let madeCount = 0;
  for (const { route, act, changeCount = 1 } of deeds) {
    const page = await context.newPage();
    await page.goto(`/#${route}`);
    // The form is loaded and filled while the server still answers. From the next line on requests
    // hang, so whatever the tap sends gets no reply.
    const tap = await act(page);
    await host.fail({ request: '**/calendar/graphql', kind: 'hang' });
    await tap();
    madeCount += changeCount;
    // Closing earlier could cut off the writing of the note, and the change would be lost with the
    // page.
    await expect.poll(countNotes(host, 'INSERT'), { timeout: 30_000 }).toBe(madeCount);
    // The page goes before the host is repaired. The other way round, its hanging requests might
    // still get through and the note would prove nothing.
    await page.close();
    await host.repair();
  }
}

test('what is saved just as the network goes outlives the page, which has got no answer yet to its first question', async ({
  page,
  context,
  host,
}) => {
  test.setTimeout(300_000);
  await switchOnOfflineMode(host, { ...IN_WORKER, ...ON_SQLITE });
  await openSynced(page);
  const find = (title: string) => findEvent(host, title);
  // Read before anything is changed: the routes below need these events, and the old start of the
  // training is what the deletion is checked against.
  const [meal, lesson, training] = [await find(lunch), await find('Английский'), await find('Зарядка')];
  const other = 'Работа';
  await tapAndClose(context, host, [
    {
      route: '/create',
      async act(page) {
        const form = new EventPageScreen(page);
        await form.title.fill(tea);
        return () => form.save.click();
      },
    },
    {
      route: getEditRoute(meal),
      async act(page) {
        const form = new EventPageScreen(page);
        await form.description.fill('Столик у окна');
        // Text and calendar change in the same save, and together they count as one note.
        await form.choose(form.calendar, other);
        return () => form.save.click();
      },
    },
    {
      route: getEditRoute(lesson),
      async act(page) {
        const form = new EventPageScreen(page);
        await form.startTime.fill('20:00');
        return () => form.saveFor('Все события');
      },
    },
    {
      route: getEditRoute(training),
      async act(page) {
        const form = new EventPageScreen(page);
        // Opening the question belongs to the preparation. Only the choice of range, which
        // deletes, is the last tap.
        await form.chooseFromMenu('Удалить');
        return () => form.chooseRange('Только это событие', 'Удалить');
      },
    },
    { route: '/agenda', act: async (page) => () => new AgendaScreen(page).answer(invitation, 'Иду') },
    {
      route: '/agenda',
      async act(page) {
        const form = new EventPageScreen(page);
        await new AgendaScreen(page).answer('Встреча команды', 'Не иду');
        await form.rangeDialog.getByText('Все события').click();
        return () => form.getButton('Сохранить').click();
      },
    },
  ]);

  // The first page has stood open all the while. Started again with a working server, it has to
  // find the notes that the closed pages left behind and send them.
  await page.reload();

  // Gathers the outcomes into one object, so that a single poll waits until they hold together. An
  // event that is not there gives undefined instead of an error, and the poll goes on.
  const readAll = async () => {
    const read = async (title: string) => (await readEvents(host, title))[0];
    return {
      new: (await readEvents(host, tea)).length,
      meal: [(await read(lunch))?.description, (await read(lunch))?.calendar.title],
      lessons: (await readEvents(host, lesson.title)).map(({ from }) => new Date(from).getUTCHours()),
      trainings: (await readEvents(host, training.title)).some(({ from }) => from === training.from),
      answers: [(await read(invitation))?.status, (await read('Встреча команды'))?.status],
    };
  };
  // The lesson was set to 20:00 at +03:00, which is 17 in UTC, for the three times of the series.
  // For the training it is enough that none begins at the deleted start; its other times may
  // remain.
  await expect.poll(readAll, { timeout: 60_000 }).toEqual({
    new: 1,
    meal: ['Столик у окна', other],
    lessons: [17, 17, 17],
    trainings: false,
    answers: ['ACCEPTED', 'DECLINED'],
  });
  await expect(new AgendaScreen(page).row(tea)).toHaveCount(1);
});

test("what is changed of an invitation goes with its answer, and a calendar's members with their form, also when the page ends at the tap", async ({
  page,
  context,
  host,
}) => {
  test.setTimeout(120_000);
  await switchOnOfflineMode(host, { ...IN_WORKER, ...ON_SQLITE });
  await openSynced(page);
  const work = 'Работа';
  await tapAndClose(context, host, [
    {
      route: getEditRoute(await findEvent(host, invitation)),
      async act(page) {
        const form = new EventPageScreen(page);
        await form.choose(form.calendar, work);
        // This single tap makes two changes, the new calendar and the answer, and both notes must
        // be there before the page is closed.
        return () => form.getButton('Иду').click();
      },
      changeCount: 2,
    },
    {
      route: '/calendar/edit/WORK',
      async act(page) {
        const form = new CalendarFormScreen(page);
        // Taking the member out changes only the form; the change is made when the form is
        // submitted.
        await form.dismiss('Только просмотр', 'Олег Белов');
        return () => form.submit('Сохранить');
      },
    },
  ]);

  await page.reload();

  await expect
    .poll(() => readEvents(host, invitation), { timeout: 60_000 })
    .toMatchObject([{ status: 'ACCEPTED', calendar: { title: work } }]);
  // The members are turned into text, so the address can be looked for without knowing where in
  // the answer it stands.
  const readMembers = async () =>
    JSON.stringify(await host.runElsewhere('{ calendar(uid: "WORK") { attendees { user { email } } } }'));
  await expect.poll(readMembers, { timeout: 30_000 }).not.toContain(colleagues.oleg.email);
});

test.describe('while the room of an event is checked', () => {
  const meeting = 'Летучка';

  test.beforeEach(async ({ page, host }) => {
    test.setTimeout(120_000);
    await switchOnOfflineMode(host, { ...IN_WORKER, ...ON_SQLITE, 'confrooms-using-calendar-form': true });
    const [from, to] = ['2027-03-18T14:00+03:00', '2027-03-18T15:00+03:00'];
    // Made on the server before the page syncs, so that the device's copy has the meeting together
    // with its room.
    await createElsewhere(host, meeting, from, to, { confrooms: ['1'] });
    await openSynced(page);
  });

  async function move(page: Page, host: TestHost) {
    const form = new EventPageScreen(page);
    await expect(new PlannerScreen(page).getChosen('Ладога')).toBeVisible();
    await form.startTime.fill('16:00');
    // The check that the new time sets off is let through. From here on such checks hang, so the
    // save is caught while the room is still being looked at.
    await page.waitForResponse('**/find_overlaps/');
    await host.fail({ request: '**/find_overlaps/', kind: 'hang' });
    return () => form.save.click();
  }

  test('its save outlives the page', async ({ page, context, host }) => {
    const route = getEditRoute(await findEvent(host, meeting));
    await tapAndClose(context, host, [{ route, act: (page) => move(page, host) }]);

    await page.reload();

    // Compares moments and not strings, because the server may write the same time with another
    // offset.
    const readStart = async () => Date.parse((await findEvent(host, meeting)).from);
    await expect.poll(readStart, { timeout: 60_000 }).toBe(Date.parse('2027-03-18T16:00+03:00'));
  });

  /** Gives the tap on "save". */
  async function book(page: Page, host: TestHost) {
    const [form, rooms] = [new EventPageScreen(page), new PlannerScreen(page)];
    await form.title.fill(tea);
    await rooms.prompt.click();
    await rooms.getChip('Ладога').click();
    await rooms.done.click();
    // Set only after the room is chosen, so that the form can be filled normally and just the save
    // has to wait.
    await host.fail({ request: '**/find_overlaps/', kind: 'hang' });
    return () => form.save.click();
  }

  test('a new one outlives the page, and is made once', async ({ page, context, host }) => {
    await tapAndClose(context, host, [{ route: '/create', act: (form) => book(form, host) }]);
    await page.reload();
    // The array has one entry, so an event made twice, once from the note and once from the form,
    // would not match.
    await expect.poll(() => readEvents(host, tea), { timeout: 60_000 }).toMatchObject([{ title: tea }]);
  });

  test('a new one is not made once its person is asked what becomes of it', async ({ page, host }) => {
    await goTo(page, '/create');
    const save = await book(page, host);
    await save();
    // The note has to be written before the person goes back. Otherwise there would be nothing to
    // take away and the count of deletions would say little.
    await expect.poll(countNotes(host, 'INSERT')).toBe(1);
    await host.deliver('BackPressed');
    await expect.poll(countNotes(host, 'DELETE')).toBe(1);
  });

  test('whoever is asked whether to leave without saving has saved nothing', async ({ page, host }) => {
    await goTo(page, getEditRoute(await findEvent(host, meeting)));
    const save = await move(page, host);
    await save();
    await expect.poll(countNotes(host, 'INSERT')).toBe(1);
    // Nothing has been forgotten so far, so the deletion counted below can only come from going
    // back.
    expect(await countNotes(host, 'DELETE')()).toBe(0);
    await host.deliver('BackPressed');
    await expect(page.getByText('Уйти без сохранения?')).toBeVisible();
    // Once the question stands, the note must be gone: left there, it would be sent later even if
    // the person chose to leave without saving.
    await expect.poll(countNotes(host, 'DELETE')).toBe(1);
  });
});

test("an answer behind a hotel's login page waits for the server", async ({ page, host }) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  // The request gets a reply, but it is a web page where GraphQL should be. That has to count as
  // having no network and not as a refusal: the answer stays in the list and is sent after the
  // repair.
  await host.fail({
    request: '**/calendar/graphql',
    kind: 'body',
    value: '<!doctype html><title>Wi-Fi</title>',
  });
  const agenda = new AgendaScreen(page);
  await agenda.answer(invitation, 'Иду');
  await expect(agenda.row(invitation).getByText('Может быть')).toHaveCount(0);
  await host.repair();
  await expect.poll(() => readEvents(host, invitation)).toMatchObject([{ status: 'ACCEPTED' }]);
});

// The same expectation with offline mode and without it. In the second case there is no copy on
// the device to wait for, hence the condition on openSynced.
for (const [mode, features] of Object.entries({ with: {}, without: { 'foundation-enabled': false } }))
  test(`lines that others write between two attempts at a save stay, ${mode} offline mode`, async ({
    page,
    host,
  }) => {
    await switchOnOfflineMode(host, features);
    if (mode === 'with') await openSynced(page);
    const { uid, calendar } = await openEvent(page, host, lunch);
    const form = new EventPageScreen(page);
    await expect(form.title).toHaveValue(lunch);
    let attempts = 0;
    // Only the first UpdateEvent of this page is stopped. In its place the others' line is written
    // and the page gets a 502; the retry finds the counter at 1 and goes through. The write from
    // elsewhere is made by the host, so it does not pass through this route.
    await page.route('**/calendar/graphql', async (route) => {
      if (!route.request().postData()?.includes('mutation UpdateEvent') || attempts > 0)
        return route.fallback();
      // Counted before the wait below, so that a second attempt made meanwhile is let through.
      attempts += 1;
      await changeElsewhere(host, { uid, calendar }, { description: 'Взять пропуск' });
      return route.fulfill({ status: 502 });
    });
    await form.description.fill('Столик у окна');
    await form.save.click();
    // Sorted because the order in which the two lines are merged does not matter here, only that
    // both survive.
    const readLines = async () => (await findEvent(host, lunch)).description.split('\n').sort();
    await expect.poll(readLines, { timeout: 30_000 }).toEqual(['Взять пропуск', 'Столик у окна']);
  });

for (const [place, features] of Object.entries({ 'in the page': {}, 'in the worker': IN_WORKER })) {
  test(`the copy on the device takes back no news that a start has brought, ${place}`, async ({
    page,
    host,
  }) => {
    await switchOnOfflineMode(host, { ...features, 'offline-first': true });
    await openSynced(page);
    // Leaves the app, so that the page cannot learn of the two changes while they are being made.
    // The copy on the device still has the lunch and lacks the tea.
    await page.goto('about:blank');
    await createElsewhere(host, tea, '2027-03-17T13:00:00+03:00', '2027-03-17T14:00:00+03:00');
    await deleteElsewhere(host, await findEvent(host, lunch));
    await page.goto('/');
    const agenda = new AgendaScreen(page);
    // With local answers first, the old list may show for a moment. Watching begins only after the
    // news has appeared, so that moment is not taken for a step back.
    await expect(agenda.row(tea)).toBeVisible();

    // This runs in the browser and cannot see variables of the test, so the titles come in as an
    // argument. A page counts as old if the new title is missing or the deleted one is there.
    const isOld = ([news, old]: string[]) => {
      const text = document.body.textContent ?? '';
      return !text.includes(String(news)) || text.includes(String(old));
    };
    // Has no time limit of its own: it waits until the page falls back or the test ends. The
    // second handler takes up the rejection that comes when the page closes, which would otherwise
    // go unhandled.
    const tookBack = page.waitForFunction(isOld, [tea, lunch], { timeout: 0 }).then(
      () => true,
      () => false,
    );
    const synced = waitFor(page, 'isOfflineDataReady').then(() => false);
    // Whichever happens first decides. True means the old list came back before the copy was
    // ready; false means the sync ended without that.
    expect(await Promise.race([tookBack, synced])).toBe(false);
  });
}

for (const [place, features] of Object.entries({
  'the server asked first': {},
  'local answers first': { 'offline-first': true },
})) {
  test(`nor does it when the network goes before it has the news, ${place}`, async ({ page, host }) => {
    await switchOnOfflineMode(host, features);
    await openSynced(page);
    await page.goto('about:blank');
    await createElsewhere(host, tea, '2027-03-17T13:00:00+03:00', '2027-03-17T14:00:00+03:00');
    await deleteElsewhere(host, await findEvent(host, lunch));
    // Requests that fill the copy carry this header. Holding only those lets the page show the
    // news while the copy behind it stays old.
    const isForCopy = (request: Request) => request.headers()['x-offline-calendar-request'] === '1';
    await host.holdRequests('**/calendar/graphql', isForCopy);
    await page.goto('/');
    const agenda = new AgendaScreen(page);
    await expect(agenda.row(tea)).toBeVisible();

    await loseNetwork(host, page);
    await create(page, 'Кофе');
    await agenda.answer(invitation, 'Иду');
    const question = agenda.row(invitation).getByText('Может быть');
    // The first round looks at the running page, the second at one started again without a
    // network. In both the news, the new event and the answer must be there, and the deleted lunch
    // must not return from the old copy.
    for (const isStartedAgain of [false, true]) {
      if (isStartedAgain) await page.reload();
      for (const title of [tea, 'Кофе', invitation]) await expect(agenda.row(title)).toBeVisible();
      await expect(question).toHaveCount(0);
      await expect(agenda.row(lunch)).toHaveCount(0);
    }
  });
}

test('a copy of a large meeting has all its guests, of whom the device knows the first ones', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, { 'offline-first': true, 'show-copy-button': true });
  await openSynced(page);
  const form = new EventPageScreen(page);
  await openEvent(page, host, 'Общее собрание');
  await form.chooseFromMenu('Копировать событие');
  // The time appears once the copy is in the form; saving before that could save a form that is
  // not ready.
  await expect(form.startTime).toHaveValue('13:00');
  await form.save.click();
  await expect.poll(() => readEvents(host, 'Общее собрание')).toHaveLength(2);
  // Both the original and its copy must count 120 guests. A copy made from only what the device
  // holds would have fewer.
  const counts = (await readEvents(host, 'Общее собрание')).map(({ attendeesCount }) => attendeesCount);
  expect(counts).toEqual([120, 120]);
});

test('two tabs share one queue, and each change is sent once', async ({ page, context, host }) => {
  await switchOnOfflineMode(host, IN_WORKER);
  await openSynced(page);
  // A page in the same context shares storage with the first one, and so the queue.
  const other = await context.newPage();
  await openSynced(other);
  await loseNetwork(host, page, other);
  await create(page, tea);
  await rename(other, lunch, 'Поздний обед');

  await host.repair();

  // Each change is looked for in the tab that did not make it.
  await expect(new AgendaScreen(other).row(tea)).toBeVisible();
  await expect(new AgendaScreen(page).row('Поздний обед')).toBeVisible();
  // Both tabs have to be back online before the sent changes are counted, so that each has had its
  // chance to send the queue a second time.
  await waitFor(page, 'isOnline');
  await waitFor(other, 'isOnline');
  await expect.poll(() => readChanges(host)).toEqual(['CreateEvent', 'UpdateEvent']);
});

test('what others have changed since the last sync is not undone', async ({ page, host }) => {
  const features = { attaches: true, 'disable-cloud-la': true, 'shared-clnd': true };
  await switchOnOfflineMode(host, { 'offline-first': true, ...features });
  const changeCalendar = (calendar: object) =>
    host.runElsewhere(
      'mutation ($calendar: UpdateCalendarInput!) { updateCalendar(uid: "WORK", calendar: $calendar) { uid } }',
      { calendar },
    );
  await changeCalendar({ sharingToken: { token: '', access: 'READ' } });
  const event = await findEvent(host, 'Разбор договора');
  // Skips the first lesson. The second is edited here and the third is taken away from elsewhere.
  const [, lesson, lastLesson] = await readEvents(host, 'Английский');
  await openSynced(page);
  const form = new AttachmentsScreen(page);

  await goTo(page, getEditRoute(event));
  await form.remove('Договор.docx');
  // The list written from elsewhere still has the file that is being removed here, and a new one.
  // Only the removal may be applied to it: sending the form's whole list would drop the new file,
  // and taking theirs whole would bring the old one back.
  const attaches = [
    { filename: 'Договор.docx', size: 1, shareID: 'Ab12/договор' },
    { filename: 'Смета.txt', size: 1, shareID: 'Ef56/смета' },
  ];
  await changeElsewhere(host, event, { attaches });
  await form.save.click();
  await expect
    .poll(async () => (await findEvent(host, event.title)).attaches.map(({ filename }) => filename))
    .toEqual(['Смета.txt']);
  await expect(form.save).toHaveCount(0);

  // The series is ended.
  await goTo(page, lesson ? getEditRoute(lesson) : '');
  // Moves the lesson of 24 March by one day. Saved for the whole series, that makes the 17th the
  // 18th and the 24th the 25th. The lesson of the 31st is deleted elsewhere in the meantime and
  // must not come back, which leaves 18 and 25.
  await form.startDate.fill('2027-03-25');
  await host.runElsewhere('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
    event: {
      uid: lastLesson?.uid,
      calendar: lastLesson?.calendar.uid,
      recurrenceID: lastLesson?.recurrenceID,
      recurrenceRange: 'FOLLOWING',
    },
  });
  await form.saveFor('Все события');
  await expect
    .poll(async () => (await readEvents(host, 'Английский')).map(({ from }) => new Date(from).getUTCDate()))
    .toEqual([18, 25]);
  await expect(form.save).toHaveCount(0);

  await changeCalendar({ description: 'С девяти до шести' });
  await goTo(page, '/calendar/edit/WORK');
  // Seeing this text shows that the form has loaded the calendar's present state. The link is
  // switched on elsewhere only afterwards, so the form knows nothing of it.
  await expect(page.getByText('С девяти до шести')).toBeVisible();
  const link = page.getByRole('switch', { name: 'Доступ по ссылке' });
  await expect(link).not.toBeChecked();
  await changeCalendar({ sharingToken: { token: 'sent-to-friends', access: 'READ' } });
  // Switching the link on here has to keep the one that exists by now. A fresh link would make the
  // one already given to others useless.
  await link.press('Space');
  await expect(page.getByText(/sent-to-friends$/)).toBeVisible();
});

test('nor is it without a network, when the form has seen more than the copy on the device', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  const event = await findEvent(host, lunch);
  // Comes after the sync, so the form gets this text from the server when it opens, while the copy
  // on the device may still be without it.
  await changeElsewhere(host, event, { description: 'сыр' });
  await goTo(page, getEditRoute(event));
  const form = new EventPageScreen(page);
  await expect(form.description).toHaveValue('сыр');
  await loseNetwork(host, page);
  await form.description.fill('сыр\nхлеб');
  await form.save.click();
  await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
  await host.repair();
  await expect(page.getByText(SYNC_SUCCESS)).toBeVisible({ timeout: 40_000 });
  // What was typed has to be measured against what the form showed. Measured against the older
  // copy, "сыр" would look like a line typed here as well, and merging could double it or take it
  // for a conflict.
  expect(await findEvent(host, lunch)).toMatchObject({ description: 'сыр\nхлеб' });
});

test('a form stays open with what was typed when others have closed or deleted its event', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, { 'offline-first': true, 'shared-clnd': true });
  const shared = await findEvent(host, 'Черновик плана «Маяк»');
  const own = await findEvent(host, lunch);
  // Lowers this user's access to the calendar to reading. The last argument makes the host run
  // this under another account, one that may change the members.
  const closeElsewhere = () =>
    host.runElsewhere(
      `mutation ($uid: UID!, $attendee: CalendarAttendeeInput!) {
        changeCalendarAttendee(uid: $uid, attendee: $attendee) { access }
      }`,
      { uid: shared.calendar.uid, attendee: { email: host.email, access: 'READ' } },
      colleagues.olga.email,
    );
  await openSynced(page);
  const form = new EventPageScreen(page);
  // Time enough for the copy on the device, which knows nothing of it, to take the change.
  await host.fail({ request: 'UpdateEvent', kind: 'delay', value: 1000 });
  // Two ways to lose an event: the right to change it is withdrawn, or it is deleted. The refusals
  // differ, but in both cases the form must stay and keep its text.
  for (const { event, end, refusal } of [
    { event: shared, end: closeElsewhere, refusal: 'Менять это событие теперь нельзя' },
    { event: own, end: () => deleteElsewhere(host, own), refusal: 'Не удалось найти событие' },
  ]) {
    await goTo(page, getEditRoute(event));
    await form.description.fill('Тетрадь');
    // Happens after the typing and before the save, so the form cannot have known of it when it
    // was filled in.
    await end();
    await form.save.click();
    await expect(page.getByText(refusal)).toBeVisible();
    await expect(form.description).toContainText('Тетрадь');
    await expect(form.form).toContainText('закрыли к нему доступ');
    // The text is still unsaved, so going back asks first. Answering the question closes this form
    // before the next round opens another.
    await host.deliver('BackPressed');
    await form.getButton('Уйти').click();
  }
});

test('what two people put into one event stays, also when one of them had no network', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, { attaches: true });
  const { uid, calendar } = await findEvent(host, lunch);
  // Replaces description, files and reminders as a whole, as a program without any merging would
  // do.
  const writeElsewhere = (description: string, files: string[], reminders: number[], descType = 'TEXT') =>
    host.runElsewhere(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!, $input: UpdateRemindersInput!) {
        updateEvent(uri: $uri, event: $event) { uid }
        updateReminders(input: $input) { type }
      }`,
      {
        uri: { uid, calendar: calendar.uid },
        event: {
          description,
          descType,
          attaches: files.map((filename) => ({ filename, size: 1, url: `/${filename}` })),
        },
        input: {
          event: uid,
          calendar: calendar.uid,
          reminders: reminders.map((interval) => ({ type: 'email', interval })),
        },
      },
    );
  // The common starting point: two lines, two files and one reminder at 900 seconds, which is 15
  // minutes.
  await writeElsewhere('сыр\nхлеб', ['a.txt', 'b.txt'], [900]);
  await openSynced(page);
  await loseNetwork(host, page);
  const form = new EventPageScreen(page);
  // Two saves in a row without a network. The first drops "сыр" and a.txt and adds a reminder one
  // day before; the second builds on it and adds "чай" and a reminder one week before.
  for (const description of ['хлеб', 'хлеб\nчай']) {
    await goTo(page, getEditRoute(await findEvent(host, lunch)));
    await form.description.fill(description);
    await form.addReminder.click();
    await form.choose(form.reminderTimes.last(), description === 'хлеб' ? 'за 1 день' : 'за 1 неделю');
    if (description === 'хлеб') await new AttachmentsScreen(page).getButton('Удалить a.txt').click();
    await form.save.click();
    await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
  }
  // Another program writes the text in its own format.
  await writeElsewhere('<p>сыр</p><p>хлеб</p><p>яйца</p>', ['a.txt', 'b.txt', 'c.txt'], [900, 3600], 'HTML');
  await host.repair();
  await expect(page.getByText(SYNC_SUCCESS)).toBeVisible({ timeout: 40_000 });
  const { description, reminders, attaches } = await findEvent(host, lunch);
  // Starting from "сыр, хлеб", this side removed "сыр" and added "чай", while the other added
  // "яйца". Both sets of edits hold, and the result is plain lines although the other side wrote
  // HTML. With the files it is the same: a and b, less a, plus c.
  expect(description).toBe('хлеб\nяйца\nчай');
  expect(attaches.map(({ filename }) => filename)).toEqual(['b.txt', 'c.txt']);
  const intervals = (reminders ?? []).map(({ interval }) => interval);
  // The old 900 and the 3600 from elsewhere stand beside one day (86,400) and one week (604,800)
  // from here. The comparing function is needed because sort without one orders numbers as text
  // and would put 86,400 before 900.
  expect(intervals.sort((a, b) => a - b)).toEqual([900, 3600, 86_400, 604_800]);
});

test('the last word stands, whoever had it, on a phone whose clock is slow', async ({ page, host }) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  await loseNetwork(host, page);
  const [meal, talk] = [await findEvent(host, lunch), await findEvent(host, 'Разбор договора')];
  // Others rename the lunch when the server's clock is ten minutes on. The renames on this phone
  // follow at twenty, so for the lunch the phone has the last word, though by its own slow clock
  // it might seem to have spoken first.
  await setServerClock(page.context(), TEST_NOW + 10 * 60_000);
  await changeElsewhere(host, meal, { title: 'Их обед' });
  await setServerClock(page.context(), TEST_NOW + 20 * 60_000);
  await rename(page, meal.title, 'Мой обед');
  await rename(page, talk.title, 'Мой разбор');
  // For the second event the order is reversed: the others write after the phone, so their title
  // stays and the phone's is reported as not saved.
  await changeElsewhere(host, talk, { title: 'Их разбор' });
  await host.repair();
  await expect(page.getByText('Сохранено не всё: «Мой разбор»')).toBeVisible({ timeout: 40_000 });
  await expect
    .poll(() => readEvents(host, /^(Мой|Их) /))
    .toMatchObject([{ title: 'Мой обед' }, { title: 'Их разбор' }]);
});

test('what others write while the phone still looks for the network is the later word', async ({
  page,
  host,
}) => {
  await host.change({ profile: 'full' });
  await switchOnOfflineMode(host);
  await openSynced(page);
  const talk = await findEvent(host, 'Разбор договора');
  const form = new EventPageScreen(page);
  await goTo(page, getEditRoute(talk));
  // Dropping these requests is enough for the page to take itself for offline, though it needs
  // time to find that out. The save falls into that time.
  await host.fail({ request: 'services', kind: 'drop' });
  await form.title.fill('Мой разбор');
  await form.save.click();
  // Written after the tap on save but before the phone's change has left, so theirs is the later
  // word and must win once the network is back.
  await changeElsewhere(host, talk, { title: 'Их разбор' });
  await expect(new AgendaScreen(page).row('Мой разбор')).toBeVisible({ timeout: 20_000 });
  await host.repair();
  await expect(page.getByText('Сохранено не всё: «Мой разбор»')).toBeVisible({ timeout: 40_000 });
  await expect.poll(() => readEvents(host, /^(Мой|Их) /)).toMatchObject([{ title: 'Их разбор' }]);
});

test('an event that others have moved is not deleted, and that is said', async ({ page, host }) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  await loseNetwork(host, page);
  const meal = await findEvent(host, lunch);
  await goTo(page, getEditRoute(meal));
  await new EventPageScreen(page).chooseFromMenu('Удалить');
  const row = new AgendaScreen(page).row(lunch);
  await expect(row).toBeHidden();
  // Moved after the deletion was made on the device. Sending that deletion now would remove an
  // event at a time its person has never seen.
  await changeElsewhere(host, meal, { from: '2027-03-17T16:00:00+03:00', to: '2027-03-17T17:00:00+03:00' });
  await host.repair();
  await expect(page.getByText(`Не удалено: «${lunch}»`)).toBeVisible({ timeout: 40_000 });
  // The row comes back, and at the new hour, not as it was when it was deleted.
  await expect(row).toContainText('16:00');
});

test('nothing of a series is deleted where others have just moved one of its times', async ({
  page,
  host,
}) => {
  const [first, second] = await readEvents(host, 'Зарядка');
  if (!first || !second) throw new Error('The series is too short');
  await switchOnOfflineMode(host);
  await openSynced(page);
  await goTo(page, getEditRoute(first));
  const form = new EventPageScreen(page);
  // The form must hold the series as it was before the others' change; that is what the deletion
  // is later compared with.
  await expect(form.title).toHaveValue(first.title);
  const { uid, calendar, recurrenceID } = second;
  await host.runElsewhere(
    `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
      updateEvent(uri: $uri, recurrenceRange: ONE, event: $event) { uid }
    }`,
    { uri: { uid, calendar: calendar.uid, recurrenceID }, event: { title: 'Зарядка с Ольгой' } },
  );
  await form.chooseFromMenu('Удалить');
  await form.chooseRange('Все события', 'Удалить');
  await expect(page.getByText(/^Не удалено: «.*»\. С тех пор это изменили/)).toBeVisible();
  // The refusal covers the whole series: one changed time keeps the others from being deleted too.
  expect((await readEvents(host, /^Зарядка/)).length).toBeGreaterThan(1);
});

test('a series is deleted once it is known that others have renamed a time beyond all that the phone has', async ({
  page,
  host,
}) => {
  const [first] = await readEvents(host, 'Зарядка');
  if (!first) throw new Error('There is no such series');
  await switchOnOfflineMode(host);
  await openSynced(page);
  const { uid, calendar } = first;
  // Eight weeks after the first time (56 days), so it falls on the same weekday, and far enough
  // ahead that the device has no copy of it.
  const recurrenceID = new Date(Date.parse(first.from) + 56 * 24 * 3600_000).toISOString();
  await host.runElsewhere(
    `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
      updateEvent(uri: $uri, recurrenceRange: ONE, event: $event) { uid }
    }`,
    { uri: { uid, calendar: calendar.uid, recurrenceID }, event: { title: 'Турнир' } },
  );
  const form = new EventPageScreen(page);
  const remove = async () => {
    await form.chooseFromMenu('Удалить');
    await form.chooseRange('Все события', 'Удалить');
  };
  await goTo(page, getEditRoute(first));
  await remove();
  await expect(page.getByText(/^Не удалено: «.*»\. С тех пор это изменили/)).toBeVisible();
  // The same request again. The first refusal has told the person of the change, so now the
  // deletion goes through for the whole series.
  await remove();
  await expect(page).toHaveURL(/agenda/);
  await expect.poll(() => readEvents(host, 'Зарядка')).toEqual([]);
});

test('a deletion reaches a time that others have split off from its series', async ({ page, host }) => {
  // The last two times of the series. The later one is deleted here, and the split made elsewhere
  // begins at the earlier one.
  const [second, third] = (await readEvents(host, 'Зарядка')).slice(-2);
  if (!second || !third) throw new Error('The series is too short');
  await switchOnOfflineMode(host);
  await openSynced(page);
  await loseNetwork(host, page);
  const form = new EventPageScreen(page);
  await goTo(page, getEditRoute(third));
  await expect(form.title).toHaveValue(third.title);
  await form.chooseFromMenu('Удалить');
  await form.chooseRange('Только это событие', 'Удалить');
  await expect(page).toHaveURL(/#\/agenda/);
  const { uid, calendar, recurrenceID } = second;
  const uri = { uid, calendar: calendar.uid, recurrenceID };
  // From here on both times belong to a new series with another uid, while the waiting deletion
  // still names the old one.
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $newUID: UID!) { splitFromFollowing(uri: $uri, newUID: $newUID) { uid } }',
    { uri, newUID: `LATER-${uid}` },
  );
  await host.repair();
  await expect(page.getByText(SYNC_SUCCESS)).toBeVisible({ timeout: 40_000 });
  // The last time left begins where the last but one did, so the deletion has found its time in
  // the new series and touched nothing else there.
  expect((await readEvents(host, 'Зарядка')).at(-1)?.from).toBe(second.from);
});

test('a link accepts an invitation again that was declined on another device', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'offline-first': true });
  const event = await findEvent(host, invitation);
  const answerElsewhere = (status: string) =>
    host.runElsewhere('mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { uid } }', {
      input: { uid: event.uid, calendar: event.calendar.uid, status },
    });
  // Accepted before the sync and declined after it: the copy says yes while the server says no. A
  // page that trusted its copy would find nothing to do for the link.
  await answerElsewhere('ACCEPTED');
  await openSynced(page);
  await page.goto('about:blank');
  await answerElsewhere('DECLINED');
  // Until then the page has only the old copy on the device.
  const release = await host.hold('FetchEvent');
  await page.goto(`/#${getEditRoute(event)}&reactStatus=accepted`);
  // This much the old copy can show already. The proof is the status on the server, read after the
  // held answer has been released.
  await expect(new EventPageScreen(page).getButton('Иду')).toHaveAttribute('aria-pressed', 'true');
  await waitFor(page, 'isOfflineDataReady');
  release();
  await expect.poll(() => readEvents(host, invitation)).toMatchObject([{ status: 'ACCEPTED' }]);
});

for (const isOnItsPage of [false, true])
  test(`whoever declines a time of a series that is moved meanwhile is told only that they are asked anew, ${isOnItsPage ? 'on its page' : 'in the list'}`, async ({
    page,
    host,
  }) => {
    const team = 'Встреча команды';
    await switchOnOfflineMode(host);
    await openSynced(page);
    await loseNetwork(host, page);
    const list = new AgendaScreen(page);
    const form = new EventPageScreen(page);
    // The same answer given in two places: on the event's own page, or from the list without
    // opening it.
    if (isOnItsPage) {
      await list.open(team);
      await form.getButton('Не иду').tap();
    } else await list.answer(team, 'Не иду');
    await form.chooseRange('Только это событие', 'Сохранить');
    const declined = page.getByText(`Вы не идёте 19 марта: «${team}»`);
    if (!isOnItsPage) await expect(declined).toBeVisible();

    // Looked up from the account that moves the meeting, because the change needs the uid and
    // calendar as that account has them.
    const meeting = await findMeeting(host, team, OLEG);
    const move = `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
    updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
  }`;
    const uri = { uid: meeting?.uid, calendar: meeting?.calendar.uid };
    const event = { from: '2027-03-19T17:00:00+03:00', to: '2027-03-19T17:45:00+03:00' };
    await host.runElsewhere(move, { uri, event }, OLEG);
    await host.repair();
    // The answer was meant for the old time, so it is not applied to the new one; the person is
    // asked again.
    await expect(page.getByText(/^Событие перенесли.*Ответьте на приглашение ещё раз$/)).toBeVisible({
      timeout: 40_000,
    });
    // Returns to the list first, so that the absence of the older message is checked there too.
    if (isOnItsPage) {
      await page.goBack();
      await expect(list.row(team).first()).toBeVisible();
    }
    await expect(declined).toHaveCount(0);
  });

test('a change that the server refuses is told and undone', async ({ page, host }) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  await host.fail({ request: 'services', kind: 'drop' });
  // Two faults at once: the first keeps the page offline while the change is made, the second
  // makes the server refuse the change later.
  await host.fail({
    request: 'UpdateEvent',
    kind: 'graphql-error',
    value: { message: 'no', type: 'forbidden' },
  });
  await waitFor(page, 'isOnline', false);
  await rename(page, lunch, 'Поздний обед');

  // The faults are listed in the order they were set, so the first is the missing network. Only
  // that one is taken away; host.repair() would lift the refusal as well.
  const [network] = await (await page.request.get('/host/control/faults')).json();
  await page.request.delete(`/host/control/faults/${network.id}`);

  await expect(page.getByText(SYNC_FAILURE)).toBeVisible();
  // The old title is back, so the device has undone the change it had already shown.
  await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
  await expect(page.getByText(SYNC_SUCCESS)).toHaveCount(0);
});

for (const [place, features] of Object.entries({
  'in the page': {},
  'in the worker on SQLite, local answers first': { ...IN_WORKER, ...ON_SQLITE, 'offline-first': true },
})) {
  test(`a change that the server does not take holds up no other, and waits for the person, ${place}`, async ({
    page,
    context,
    host,
  }) => {
    test.setTimeout(300_000);
    await switchOnOfflineMode(host, { ...features, 'foundation-back-sync-m-rtrs': 1 });
    await openSynced(page);
    const other = await context.newPage();
    await openSynced(other);
    const views = [page, other].map((view) => ({ view, agenda: new AgendaScreen(view) }));
    await loseNetwork(host, page, other);
    await create(page, tea);
    await rename(page, lunch, 'Поздний обед');
    await host.repair();
    // Set after the repair, which would otherwise clear it along with the lost network.
    await host.fail({ request: 'CreateEvent', kind: 'status', value: 404 });

    const toast = page.getByRole('alert').filter({ hasText: SYNC_FAILURE });
    await expect(toast).toContainText(`Сервер пока не принимает изменения: «${tea}»`, { timeout: 40_000 });
    // The creation stands first in the queue and keeps failing, yet the rename behind it has to
    // arrive.
    await expect.poll(() => readEvents(host, 'Поздний обед')).toHaveLength(1);
    const times = { from: '2027-03-17T17:00:00+03:00', to: '2027-03-17T17:30:00+03:00' };
    await host.runElsewhere('mutation ($input: EventInput!) { createEvent(event: $input) { uid } }', {
      input: { uid: 'NEWS', title: 'Новость', description: '', ...times },
    });
    // After a reload both tabs must put together three sources without doubling any: the event
    // that is still waiting, the rename already sent, and the news from elsewhere.
    for (const { view, agenda } of views) {
      await view.reload();
      for (const title of [tea, 'Поздний обед', 'Новость'])
        await expect(agenda.row(title)).toHaveCount(1, { timeout: 60_000 });
    }

    // The message has to come back after the reload, as the change still waits and the person has
    // decided nothing.
    await expect(toast).toBeVisible({ timeout: 60_000 });
    // Giving up a change takes two steps, because it cannot be had back: the first button only
    // brings up the question.
    await toast.getByRole('button', { name: 'Не сохранять' }).click();
    const question = page.getByRole('alert').filter({ hasText: `Не сохранять изменения: «${tea}»?` });
    await question.getByRole('button', { name: 'Не сохранять' }).click();
    await expect(new AgendaScreen(page).row(tea)).toHaveCount(0, { timeout: 60_000 });
    // The other tab has to drop the event too, while what came from the server stays in both.
    await other.reload();
    for (const { agenda } of views) {
      await expect(agenda.row('Новость')).toHaveCount(1, { timeout: 60_000 });
      await expect(agenda.row(tea)).toHaveCount(0);
    }
    expect(await readEvents(host, tea)).toEqual([]);
  });
}

test('of the times of a series whose changes are not taken the days are named', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'foundation-back-sync-m-rtrs': 1 });
  await openSynced(page);
  const lessons = await readEvents(host, 'Английский');
  await loseNetwork(host, page);
  const form = new EventPageScreen(page);
  // Two times of one series get the same text but are saved one by one, so two changes with the
  // same title wait in the queue.
  for (const lesson of lessons.slice(0, 2)) {
    await goTo(page, getEditRoute(lesson));
    await expect(form.title).toHaveValue('Английский');
    await form.description.fill('Взять словарь');
    await form.saveFor('Только это событие');
    await expect(form.form).toHaveCount(0);
  }
  await host.repair();
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 404 });
  // The title alone would appear twice in the message and tell nothing, so each name carries its
  // day.
  const names = '«Английский, 17 марта», «Английский, 24 марта»';
  const toast = page.getByRole('alert').filter({ hasText: SYNC_FAILURE });
  await expect(toast).toContainText(`Сервер пока не принимает изменения: ${names}`, { timeout: 40_000 });
});

test.describe('in the phone', () => {
  test.use(desk);

  test('a form that closes before its change has left hands it to the calendar', async ({ page, host }) => {
    await switchOnOfflineMode(host, {
      ...IN_WORKER,
      'offline-first': true,
      'open-in-new-webview-enabled': true,
    });
    const phone = new Phone(page);
    await phone.open('/day/2027/3/27');
    await expect
      .poll(async () => (await host.read('request')).some(({ name }) => name === 'HolidaysQuery'))
      .toBe(true);
    // Nothing of the form's own requests arrives, whether they leave before it closes or not.
    await page.route('**/calendar/graphql', async (route) => {
      // Tells the form's requests from the calendar's by the name of the frame they come from.
      const isOfForm = route.request().frame().name().startsWith('popup');
      // A CreateEvent from the form is neither passed on nor aborted and simply stays open. If the
      // event reaches the server all the same, the calendar must have sent it.
      if (!isOfForm || route.request().postDataJSON().operationName !== 'CreateEvent') await route.fallback();
    });

    await phone.calendar.getByText('15:00', { exact: true }).scrollIntoViewIfNeeded();
    const hour = await phone.calendar.getByText('15:00', { exact: true }).boundingBox();
    if (!hour) throw new Error('The grid has no such hour');
    // Clicks 180 pixels right of the hour's label and a little below its middle, to hit the free
    // grid beside it and not the label or the line.
    await page.mouse.click(hour.x + 180, hour.y + hour.height / 2 + 8);
    const form = new EventPageScreen(phone.popup);
    await form.title.fill(tea);
    await form.save.click();

    await expect(phone.popups).toHaveCount(0);
    await expect(phone.calendar.getByText(tea)).toBeVisible();
    // One event and no second: the form's own attempt and the one handed over must not both count.
    await expect.poll(() => readEvents(host, tea)).toHaveLength(1);
  });
});

test('an open time of a series follows it to the hour that others have given it while changes waited', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  const [, lesson] = await readEvents(host, 'Английский');
  if (!lesson) throw new Error('The series has one time only');
  const { uid, calendar } = lesson;
  await loseNetwork(host, page);
  const form = new EventPageScreen(page);
  await goTo(page, getEditRoute(lesson));
  await form.title.fill(tea);
  const times = { from: '2027-03-17T20:15+03:00', to: '2027-03-17T21:00+03:00' };
  // Names no single time, so it moves the whole series to 20:15 while this page is offline and has
  // a new title in the form.
  await changeElsewhere(host, { uid, calendar }, times);
  await form.save.click();
  await form.chooseRange('Все события', 'Изменить');
  await expect(form.title).toBeHidden();

  // Opened by the time the lesson had before. The page is still offline, so the form shows the new
  // title with the old hour.
  await goTo(page, getEditRoute(lesson));
  await expect(form.title).toHaveValue(tea);
  await host.repair();
  // The form is neither closed nor reloaded: once the changes have been exchanged, it has to take
  // over the new hour by itself.
  await expect(form.startTime).toHaveValue('20:15', { timeout: 30_000 });
});
