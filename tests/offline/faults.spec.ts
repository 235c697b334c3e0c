/*
 * Drives the calendar in a real browser while its network, server, worker, database or sign-in
 * fails, and checks that stored events stay visible and changes reach the server exactly once.
 * Most tests follow one path: set the feature switches on the host, open the page until it has
 * synced, inject a failure, act through the screens, then repair and poll the server's events. The
 * order matters, because a failure set before the first sync leaves the device with nothing to
 * show. Page, browser context and host each hold state of their own, so cookies, routes, storage
 * and host failures are changed and undone separately.
 */
import type { BrowserContext, Page } from '@playwright/test';
import { readEvents } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import {
  goTo,
  IN_WORKER,
  loseNetwork,
  loseServer,
  ON_SQLITE,
  openReady,
  openSynced,
  switchOnOfflineMode,
  waitFor,
} from './offline-mode';

/**
 * Title of an event that no test here creates, so it must come from the prepared data. Seeing its
 * row is the usual sign that the agenda has been drawn from real content.
 */
const lunch = 'Обед с Олегом';
const workerScript = '*/offline-worker.*.js';

// Two ways to fail: in the first the worker never answers, in the second its script request gets a
// 404. Both must end in the same fallback, with the work done in the tab.
for (const fault of [{ kind: 'worker-silent' }, { kind: 'status', value: 404 }]) {
  test(`the page does the work of a worker that fails by "${fault.kind}"`, async ({ page, host }) => {
    await switchOnOfflineMode(host, { ...IN_WORKER, 'ww-msg-max-w': 1500 });
    await host.fail({ request: workerScript, ...fault });
    await openSynced(page);
    // The network goes only after the sync, so the lunch row after the reload has to come from the
    // device.
    await loseNetwork(host, page);

    await page.reload();

    await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
    await expect
      .poll(async () => (await host.getLog()).join())
      .toContain('web worker unavailable. switch to tab work');
  });
}

// Whether or not the layer is disposed of after the error, the user must see the same result, so
// both variants share every expectation.
for (const isDisposed of [true, false]) {
  test(`after a damaged database the calendar goes on online, ${isDisposed ? 'without' : 'with'} the layer`, async ({
    page,
    host,
  }) => {
    test.setTimeout(120_000);
    await switchOnOfflineMode(host, {
      ...IN_WORKER,
      ...ON_SQLITE,
      'offline-first': true,
      'unrecoverable-error-notify': true,
      'unrecoverable-error-dispose': isDisposed,
    });
    await openSynced(page);
    // This is how SQLite itself reports a corrupt database file: result code 11 with this text.
    const error = { type: 1, code: 11, text: 'database disk image is malformed' };
    // Set after the sync, so the database works at first and breaks under a calendar that is
    // already running.
    await host.fail({ message: 'DB::Execute*', kind: 'answer', value: { result: { isError: true, error } } });
    const [agenda, form] = [new AgendaScreen(page), new EventPageScreen(page)];

    await agenda.open(lunch);
    // Several database calls may fail in a row, yet the person is to be told once, hence a count
    // and not just visibility.
    await expect(page.getByText('Ошибка при обращении к локальному хранилищу')).toHaveCount(1);
    await expect(form.title).toHaveValue(lunch);
    await form.title.fill('Поздний обед');
    await form.save.click();

    await expect(agenda.row('Поздний обед')).toBeVisible();
    expect(await readEvents(host, 'Поздний обед')).toHaveLength(1);
  });
}

/**
 * Makes IndexedDB writes fail as on a full disk. The patch lives in the current document only: a
 * reload or page.goto brings the real methods back, and workers are not affected. Call it after
 * the sync, so that there is stored data to read.
 */
async function fillDisk(page: Page): Promise<void> {
  await page.evaluate(() => {
    // Only adding and putting fail; reads and deletes go on working, so the page can still answer
    // from what it stored earlier.
    for (const name of ['add', 'put'] as const) {
      IDBObjectStore.prototype[name] = () => {
        throw new DOMException('The disk is full', 'QuotaExceededError');
      };
    }
  });
}

test('with a full disk the calendar shows what the server has', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'offline-first': true });
  await openSynced(page);
  await fillDisk(page);

  await goTo(page, '/create');
  const form = new EventPageScreen(page);
  await form.title.fill('Чай');
  await form.save.click();

  await expect(new AgendaScreen(page).row('Чай')).toBeVisible();
  expect(await readEvents(host, 'Чай')).toHaveLength(1);
});

test('a calendar that learns of the full disk only from an answer shows that answer', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host, { 'offline-first': true });
  await openSynced(page);
  await fillDisk(page);
  const times = { from: '2027-03-17T17:00:00+03:00', to: '2027-03-17T17:30:00+03:00' };
  // Created outside the page, so the device cannot know this event. Its row can appear only if the
  // server's answer is shown although it cannot be stored.
  await host.runElsewhere('mutation ($input: EventInput!) { createEvent(event: $input) { uid } }', {
    input: { uid: 'NEWS', title: 'Новость', description: '', ...times },
  });
  // The device answers first.
  const release = await host.hold('FetchEvents');
  // The wait starts before the event that triggers the query; started afterwards, it could miss a
  // quick request. The quotes in the search text keep longer operation names from matching.
  const asked = page.waitForRequest((request) => Boolean(request.postData()?.includes('"FetchEvents"')));
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await asked;
  // The held answer is let go only once the request is known to be out, which gives the local
  // answer time to come first.
  release();

  await expect(new AgendaScreen(page).row('Новость')).toBeVisible();
});

test.describe('without any server', () => {
  // Here the native store is on the server too.
  test.use({ keepsStoreTimeout: true });

  // Expects a page that has been online and ready before. The full load of the start page and then
  // the create screen must both work from what was kept, so it covers the start files as well as a
  // part loaded on demand.
  async function startWithoutServer(page: Page, host: TestHost): Promise<void> {
    await loseServer(page, host);

    await page.goto('/');

    await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
    // A screen that had never been opened.
    await goTo(page, '/create');
    await expect(new EventPageScreen(page).title).toBeVisible();
  }

  test('the service worker lets the calendar start, and what is made there is sent later', async ({
    page,
    context,
    host,
  }) => {
    await openReady(page, host);
    await startWithoutServer(page, host);
    const form = new EventPageScreen(page);
    await form.title.fill('Без сервера');
    await form.save.click();
    await expect(new AgendaScreen(page).row('Без сервера')).toBeVisible();

    // The browser context's offline state and the host's failures are separate, so both have to be
    // undone before anything can be sent.
    await context.setOffline(false);
    await host.repair();
    await expect.poll(() => readEvents(host, 'Без сервера')).toHaveLength(1);
  });

  test('a part that came spoilt is not kept, but fetched again', async ({ page, context, host }) => {
    let spoilt = 0;
    // Routed on the context, not the page, so that requests made by the service worker pass
    // through here too.
    await context.route('**/js/CreateEventPage.*.js', async (route) => {
      spoilt += 1;
      // With the counter raised first, requests one and two get an empty script and the third goes
      // through. The empty answer has status 200 and the right content type, so only its content
      // shows that it is spoilt.
      if (spoilt < 3) await route.fulfill({ contentType: 'text/javascript', body: '' });
      else await route.fallback();
    });
    await openReady(page, host);
    // Opening the create screen needs that very part, so a stored empty copy would make this step
    // fail.
    await startWithoutServer(page, host);
  });

  test('after a release the new build starts too, once it has been online', async ({
    page,
    context,
    host,
  }) => {
    const script = '**/offline-sw.js*';
    await context.route(script, async (route) => {
      const response = await route.fetch();
      // Gives the worker script a different file list, so it stands for an earlier build. The
      // browser compares worker scripts by their bytes, so this difference is what later makes the
      // real script count as an update.
      const body = (await response.text()).replace(/BUILD_FILES=\[.*?\]/, 'BUILD_FILES=["/bundles/last.js"]');
      await route.fulfill({ response, body });
    });
    // The made-up file must be answerable, or the earlier build could not fetch what its list
    // names.
    await context.route('**/bundles/last.js', (route) => route.fulfill({ contentType: 'text/javascript' }));
    await openReady(page, host);
    // From here on the server's own script gets through, and the next update check finds a new
    // worker.
    await context.unroute(script);

    // A worker that took over now would leave a page without an answer that opens meanwhile.
    const findWaiting = () =>
      page.evaluate(async () => {
        const registration = await navigator.serviceWorker.getRegistration();
        await registration?.update();
        return registration?.waiting?.state;
      });
    await expect.poll(findWaiting).toBe('installed');
    await page.reload();
    await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
    // caches.match searches all caches of the origin, so false means that the earlier build's file
    // is gone from every one of them.
    const isLastBuildKept = () => page.evaluate(async () => Boolean(await caches.match('/bundles/last.js')));
    await expect.poll(isLastBuildKept, { timeout: 60_000 }).toBe(false);
    // The new worker is still waiting, so the old file was cleared without a takeover.
    expect(await findWaiting()).toBe('installed');

    // A worker may only go when it has done its work, which takes a while on a slow machine.
    test.setTimeout(180_000);
    const session = await context.newCDPSession(page);
    // The listener is attached before the domain is enabled and before the page leaves, so the
    // change to "activating" cannot slip by unseen.
    const hasTakenOver = new Promise<void>((resolve) => {
      session.on('ServiceWorker.workerVersionUpdated', ({ versions }) => {
        if (versions.some(({ status }) => status === 'activating')) resolve();
      });
    });
    await session.send('ServiceWorker.enable');
    // A waiting worker may take over only when no page uses the old one. A reload does not achieve
    // that, but leaving for a blank page does.
    await page.goto('about:blank');
    await hasTakenOver;

    await startWithoutServer(page, host);
  });

  // Changes the user by overwriting the value of the session cookie and keeping its other
  // attributes. Without such a cookie it does nothing. An open page is not reloaded, so the new
  // user counts from the next request on.
  async function signIn(context: BrowserContext, session: string): Promise<void> {
    const [cookie] = (await context.cookies()).filter(({ name }) => name === 'host-session');
    if (cookie) await context.addCookies([{ ...cookie, value: session }]);
  }

  test('what one user has not sent yet is not sent for the next one', async ({ page, context, host }) => {
    await openReady(page, host);
    await loseNetwork(host, page);
    await goTo(page, '/create');
    const form = new EventPageScreen(page);
    await form.title.fill('Тайна Анны');
    await form.save.click();
    const agenda = new AgendaScreen(page);
    await expect(agenda.row('Тайна Анны')).toBeVisible();
    // Leaving the app first ensures that no running page acts under the next user's cookie.
    await page.goto('about:blank');

    await signIn(context, `${host.session}-next`);
    await switchOnOfflineMode(host, { 'enable-touch-offline-mode': true });
    // So slow that the page starts with what it has kept, the last user's name included.
    await host.fail({ request: '/', kind: 'delay', value: 7000, times: 1 });
    await page.goto('/');
    // The hidden check below would also pass on an empty page, so a visible row has to prove first
    // that the agenda is drawn.
    await expect(agenda.row(lunch)).toBeVisible();
    await expect(agenda.row('Тайна Анны')).toBeHidden();

    await page.goto('about:blank');
    await signIn(context, host.session);
    await host.repair();
    await page.goto('/');
    // The first user's unsent event must have survived the other user's visit and go out once its
    // owner is back.
    await expect.poll(() => readEvents(host, 'Тайна Анны')).toHaveLength(1);
  });

  test('where several people have calendars, none shows before it is known who is signed in', async ({
    page,
    context,
    host,
  }) => {
    test.setTimeout(180_000);
    const agenda = new AgendaScreen(page);
    await signIn(context, `${host.session}-next`);
    // Both users open the calendar in this browser in turn, so the device holds two calendars and
    // cannot tell from its data alone whose to show.
    await openReady(page, host);
    await signIn(context, host.session);
    await openReady(page, host);
    await goTo(page, '/create');
    const form = new EventPageScreen(page);
    await form.title.fill('Тайна Анны');
    await form.save.click();
    await expect(agenda.row('Тайна Анны')).toBeVisible();
    await page.goto('about:blank');

    await signIn(context, `${host.session}-next`);
    await loseServer(page, host);
    await page.goto('/');
    await expect(page.getByText('Не удалось загрузить события')).toBeVisible();
    await goTo(page, '/create');
    await form.title.fill('Первое дело');
    await expect(page.getByRole('button', { name: 'Ждём сеть' })).toBeDisabled();

    await context.setOffline(false);
    await host.repair();
    // The click waits until the button is enabled, which happens only after the network is back.
    // The title typed before must still be in the form.
    await form.save.click({ timeout: 60_000 });
    for (const title of [lunch, 'Первое дело'])
      await expect(agenda.row(title)).toBeVisible({ timeout: 60_000 });
    await expect(agenda.row('Тайна Анны')).toBeHidden();

    // What is typed before that is theirs, and stays.
    await loseServer(page, host);
    await page.reload();
    await goTo(page, '/create');
    await form.title.fill('Дело Бориса');
    // Registered before the network returns, so the response cannot be missed. Waiting for its end
    // makes the save happen after the settings have arrived.
    const settings = page.waitForResponse(/app-config/);
    await context.setOffline(false);
    await host.repair();
    await (await settings).finished();
    await form.save.click();
    await expect(agenda.row('Дело Бориса')).toBeVisible();
  });

  test('somebody whose first start has reached no service does not get the last calendar at the next one', async ({
    page,
    context,
    host,
  }) => {
    await openReady(page, host);
    // Local storage belongs to the origin, not to a user, so the switch set here also holds for
    // the next person, whose first start therefore reaches no service.
    await page.evaluate(() => localStorage.setItem('offline-forced-offline', 'true'));
    await signIn(context, `${host.session}-next`);
    await switchOnOfflineMode(host, { 'enable-touch-offline-mode': true });
    const failure = page.getByText('Не удалось загрузить события');
    await page.goto('/');
    await expect(failure).toBeVisible();

    await loseServer(page, host);
    await page.goto('about:blank');
    await page.goto('/');
    // Waiting for either outcome ends as soon as one appears; the next line then tells whether it
    // was the right one.
    await expect(failure.or(new AgendaScreen(page).row(lunch))).toBeVisible();
    await expect(failure).toBeVisible();
  });
});

// Each entry gives the switches before and after the move. In the first, the event is saved
// without ON_SQLITE and the next start has it; the second goes the other way.
for (const [move, [before, after]] of Object.entries({
  'to the native database': [{}, ON_SQLITE],
  'back from it': [ON_SQLITE, { 'use-tesmar-bridge': true }],
})) {
  test(`what could not be sent is sent also when the calendar has moved ${move}`, async ({ page, host }) => {
    await switchOnOfflineMode(host, before);
    await openSynced(page);
    await loseNetwork(host, page);
    await goTo(page, '/create');
    const form = new EventPageScreen(page);
    await form.title.fill('Без сети');
    await form.save.click();
    await expect(new AgendaScreen(page).row('Без сети')).toBeVisible();
    await page.goto('about:blank');

    // The switches change while the app is closed, so the unsent event lies in the old store when
    // the calendar starts on the new one.
    await switchOnOfflineMode(host, after);
    await host.repair();
    await page.goto('/');

    await expect.poll(() => readEvents(host, 'Без сети')).toHaveLength(1);
    await expect(new AgendaScreen(page).row('Без сети')).toBeVisible();
  });
}

test("the person's own offline switch holds after a restart", async ({ page, host }) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  await page.evaluate(() => localStorage.setItem('offline-forced-offline', 'true'));
  const countQueries = async () =>
    (await host.read('request')).filter(({ path }) => path.endsWith('graphql')).length;
  // The page is left before counting, so that it cannot send a late query and spoil the
  // comparison.
  await page.goto('about:blank');
  const before = await countQueries();

  await page.goto('/');

  await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
  await waitFor(page, 'isOnline', false);
  expect(await countQueries()).toBe(before);
});

test('while the app gets no token the device answers, though the network seems to be there', async ({
  page,
  host,
}) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  await page.goto('about:blank');
  // The network is not cut here; only the request for a token is answered with a failure event.
  const value = { events: [{ type: 'SetOauthTokenFailed' }] };
  await host.fail({ message: 'RefreshOauthToken', kind: 'answer', value });

  await page.goto('/');

  const agenda = new AgendaScreen(page);
  await expect(agenda.row(lunch)).toBeVisible();
  await goTo(page, '/create');
  const form = new EventPageScreen(page);
  await form.title.fill('Без входа');
  await form.save.click();
  await expect(agenda.row('Без входа')).toBeVisible();

  await host.repair();
  await page.reload();
  await expect.poll(() => readEvents(host, 'Без входа')).toHaveLength(1);
});

test('an app that never says that the network is back holds up nothing', async ({ page, host }) => {
  await switchOnOfflineMode(host);
  await openSynced(page);
  // The host reports the network as disabled although requests still work, so the save has to
  // reach the server without waiting for a signal.
  await host.change({ appConfig: { 'qa-enabled': false, networkEnabled: false } });
  await page.reload();
  await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
  await goTo(page, '/create');
  const form = new EventPageScreen(page);
  await form.title.fill('Без сигнала');
  await form.save.click();
  await expect(new AgendaScreen(page).row('Без сигнала')).toBeVisible();
  await expect.poll(() => readEvents(host, 'Без сигнала')).toHaveLength(1);
});

test('without offline mode none of its code is loaded', async ({ page }) => {
  await page.goto('/');
  await expect(new AgendaScreen(page).row(lunch)).toBeVisible();
  const loaded = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  // Matches file names that begin with one of these words followed by a dot, in any letter case:
  // "/Layer.abc.js" counts, "/LayerList.js" does not.
  expect(loaded.filter((name) => /\/(Layer|Backend|Workers|offline-worker)\./i.test(name))).toEqual([]);
});

test('an event that the device does not hold is not called missing without a network', async ({
  page,
  host,
}) => {
  // Two years after the lunch day, so the sync does not bring this event to the device.
  const times = { from: '2029-03-17T10:00:00+03:00', to: '2029-03-17T11:00:00+03:00' };
  const { createEvent: event } = await host.runElsewhere<{
    createEvent: { uid: string; calendar: { uid: string } };
  }>('mutation ($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }', {
    input: { uid: 'FAR', title: 'Юбилей', description: '', ...times },
  });
  await switchOnOfflineMode(host);
  await openSynced(page);
  await loseNetwork(host, page);
  await goTo(page, `/edit?uid=${event.uid}&calendar=${event.calendar.uid}`);
  await expect(page.getByText('Не удалось загрузить событие')).toBeVisible();
  await host.repair();
  // Nothing is reloaded or clicked after the repair, so the open form has to fetch the event by
  // itself.
  await expect(new EventPageScreen(page).title).toHaveValue('Юбилей');
});

for (const [place, features] of Object.entries({
  'the server asked first': ON_SQLITE,
  'local answers first': { ...IN_WORKER, 'offline-first': true },
})) {
  test(`days of which the device holds only a part do not pass for free ones, ${place}`, async ({
    page,
    host,
  }) => {
    test.setTimeout(120_000);
    const times = { from: '2027-08-14T09:00:00+03:00', to: '2027-08-14T12:00:00+03:00' };
    await host.runElsewhere('mutation ($input: EventInput!) { createEvent(event: $input) { uid } }', {
      input: { uid: 'EXAM', title: 'Экзамен', description: '', ...times },
    });
    await switchOnOfflineMode(host, features);
    await openSynced(page);
    const agenda = new AgendaScreen(page);
    // The state of a partly known day: the notice says that loading failed, while the one event
    // the device does hold is still listed.
    const expectPart = async () => {
      await expect(agenda.loadNotice).toBeVisible();
      await expect(agenda.row('Йога', '14 августа')).toBeVisible();
      // Nothing lies over the day at the top.
      await agenda.day('14 августа').getByRole('heading').click({ trial: true });
    };

    await host.fail({ request: 'services', kind: 'drop' });
    await goTo(page, '/agenda/2027-08-14');
    await expectPart();
    await waitFor(page, 'isOnline', false);
    await page.reload();
    await expectPart();
    // On a day that the device holds in full the notice must go, and it must return with the
    // partly known day.
    await goTo(page, '/agenda/2027-03-17');
    await expect(agenda.row(lunch)).toBeVisible();
    await expect(agenda.loadNotice).toBeHidden();
    await goTo(page, '/agenda/2027-08-14');
    await expectPart();
    // The plus sign of the time zone is written as %2B, because a bare plus in a query is read as
    // a space.
    await goTo(page, '/create?from=2027-08-14T18:00:00%2B03:00&to=2027-08-14T19:00:00%2B03:00');
    const form = new EventPageScreen(page);
    await form.title.fill('Билеты');
    await form.save.click();
    await expect(agenda.row('Билеты', '14 августа')).toBeVisible();
    // Adding an event of one's own does not make the day complete, so the notice has to stay.
    await expectPart();

    await host.repair();
    await expect(agenda.row('Экзамен', '14 августа')).toBeVisible();
    await expect(agenda.loadNotice).toBeHidden();
  });
}

for (const [place, features] of Object.entries({
  'the server asked first': {},
  'local answers first': { 'offline-first': true },
})) {
  test(`invitations that the device has never had are not called absent, ${place}`, async ({
    page,
    host,
  }) => {
    await switchOnOfflineMode(host, features);
    // Set before the first load, so the device has never received any invitations and an empty
    // inbox would be a false statement.
    await host.fail({ request: 'services', kind: 'drop' });
    await page.goto('/');
    await goTo(page, '/inbox');
    const agenda = new AgendaScreen(page);
    await expect(agenda.failure).toBeVisible();
    await host.repair();
    await expect(agenda.row('Показ новой версии')).toBeVisible();
    await expect(agenda.failure).toBeHidden();
  });
}
