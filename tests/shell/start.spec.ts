/*
 * Checks how the calendar page starts and how it is steered from outside: its start tasks and
 * first requests, a start without network, account or storage, back presses, and links that carry
 * a token. The tests load the page directly, without a phone around it. Whatever the start should
 * meet, such as features, stored values, faults or held requests, is set on the host before the
 * page is loaded. Results are then read from the screen, from the route in the address fragment,
 * and from the messages, statistics and log lines that the host has recorded.
 */
import type { Page, Route } from '@playwright/test';
import { countRequests, findEvent, getEditRoute, readEvents } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { DateStrip } from '../screens/date-strip';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, TEST_NOW, test } from '../support/calendar-test';
import { getSentNames, getStatisticNames } from '../support/journal';
import type { TestHost } from '../support/native-host';

/**
 * Many tests use this event as the sign that the calendar has started and has its events.
 */
const lunch = (page: Page) => page.getByText('Обед с Олегом');
/**
 * The app keeps its route in the fragment, query included. An address ending in /#/day/2027/3/18
 * gives /day/2027/3/18.
 */
const getRoute = (page: Page) => new URL(page.url()).hash.slice(1);

/**
 * Changes the fragment from inside the page, which does not reload it, so the running app has to
 * react. A value that begins with a slash is a route of the app itself; one that begins with path=
 * is the form in which the native app hands a route over.
 */
function steer(page: Page, hash: string): Promise<void> {
  return page.evaluate((value) => {
    location.hash = value;
  }, hash);
}

test('runs every task, opens the agenda of today, and uncovers the page once', async ({ page, host }) => {
  await page.goto('/');
  await expect(lunch(page)).toBeVisible();
  expect(getRoute(page)).toMatch(/^\/agenda\/2027-03-17\?theme=light&source=touch$/);
  expect((await getSentNames(host)).filter((name) => name === 'HideSpinner')).toHaveLength(1);

  // Takes the first name that follows "run task" in a log entry. The s flag lets the search cross
  // line breaks within an entry, and entries without a match add nothing to the list.
  const getTasks = async () =>
    (await host.getLog()).flatMap((line) => /run task.*?"name":\s*"([\w-]+)"/s.exec(line)?.[1] ?? []);
  // Compares the full list, so a task that is missing, extra or out of order fails. The two groups
  // are spread into one list of fourteen names; the grouping itself is not checked.
  await expect
    .poll(getTasks)
    .toEqual([
      ...[
        'daro-reza-bridge-init',
        'app-logger',
        'log-offline-bundle',
        'appearance',
        'rpc',
        'flags',
        'workers',
      ],
      ...[
        '3promo',
        'offline',
        'offline-attaches',
        'hidden-calendars',
        'view-mode',
        'planner-switch',
        'user-load',
      ],
    ]);
  // Here other statistics may be sent as well, and the order is free.
  await expect
    .poll(() => getStatisticNames(host))
    .toEqual(expect.arrayContaining(['app_start-android', 'injected_app_config_received', 'hddn_clnds_ldd']));
  await expect.poll(async () => (await host.getLog()).join()).toContain('mailapi flags initialized');
});

test('the first events are asked for once, before the agenda is there', async ({ page, host }) => {
  // Held before the page is loaded, so that even the earliest request for events is caught.
  const release = await host.hold('FetchEvents');
  await page.goto('/');
  await expect(page.locator('[aria-busy=true]').first()).toBeVisible();
  // The strip's answer is the lighter one, and comes first on a slow network.
  await expect(new DateStrip(page, host).dots('2027-03-18').first()).toBeAttached();
  release();
  await expect(lunch(page)).toBeVisible();
  // The agenda appears after the request has been sent and has to use its answer. Asking again on
  // its own would make this two.
  expect(await countRequests(host, 'FetchEvents')).toBe(1);
});

// The stored day view is switched on and is opened again. The week view is not, so the same start
// falls back to the agenda.
for (const [stored, route] of [
  ['day', /^\/day\/2027\/3\/17\?/],
  ['week', /^\/agenda\//],
] as const) {
  test(`a user who left the view "${stored}" comes back to it if it is switched on`, async ({
    page,
    host,
  }) => {
    await host.store({ 'super-app-view': stored });
    await page.goto('/');
    await expect(lunch(page)).toBeAttached();
    expect(getRoute(page)).toMatch(route);
  });
}

test('a start without a network says so, and a tap opens the way as soon as there is one', async ({
  page,
  host,
}) => {
  // The host tells the page that there is no network, and the fault below makes its requests fail
  // to match.
  await host.change({ appConfig: { 'qa-enabled': false, networkEnabled: false } });
  await host.fail({ request: 'services', kind: 'drop' });
  await page.goto('/');
  await expect(new AgendaScreen(page).failure).toBeVisible();
  // The page is not loaded again after the repair, so it is the tap that has to fetch the events.
  await host.repair();
  await page.getByRole('button', { name: 'Повторить' }).click();
  await expect(lunch(page)).toBeVisible();
});

test('what nobody has kept says so without a network, and comes with it', async ({ page, host }) => {
  const edit = getEditRoute(await findEvent(host, 'Обед с Олегом'));
  await host.change({
    appConfig: { 'qa-enabled': false, networkEnabled: false },
    features: { 'new-public-calendars-view-touch': true },
  });
  for (const [route, failure, content] of [
    ['/inbox', 'Не удалось загрузить события', page.getByText('Показ новой версии')],
    [edit, 'Не удалось загрузить событие', page.getByRole('textbox', { name: 'Название' })],
    ['/publicCalendars', 'Не удалось открыть события', page.getByText('Праздники разных стран')],
    [
      '/tutorial?settings=true',
      'Не удалось открыть события',
      page.getByRole('button', { name: 'Ночное небо' }),
    ],
  ] as const) {
    // Set anew in each round, because the repair at the end of the round before has lifted it.
    await host.fail({ request: 'services', kind: 'drop' });
    // Two of these addresses differ only in their fragment, and going from one to the other would
    // not reload the page. The blank page between them forces a real start for each route.
    await page.goto('about:blank');
    await page.goto(`/#${route}`);
    await expect(page.getByText(failure, { exact: true })).toBeVisible();
    await host.repair();
    // No button is pressed here: the content has to replace the failure after this message from
    // the native side.
    await host.deliver('Poll');
    await expect(content).toBeVisible();
  }
});

/** The calendar comes back with what it has kept, which has to include the named text. */
async function restartWithoutNetwork(page: Page, host: TestHost, kept: string): Promise<void> {
  const readCopy = async () => (await host.getStore())[`calendar-cache-${host.email}`];
  // The copy is written some time after the events show on the screen. Going offline before it
  // holds the named text would restart the calendar with an older copy, or with none.
  await expect.poll(readCopy).toContain(kept);
  await host.change({ appConfig: { 'qa-enabled': false, networkEnabled: false } });
  await host.fail({ request: 'services', kind: 'drop' });
  await page.goto('about:blank');
  await page.goto('/');
  await expect(lunch(page)).toBeVisible();
}

test('what is saved before there is a network fails as it does later, and is made by the next attempt', async ({
  page,
  host,
}) => {
  const form = new EventPageScreen(page);
  await page.goto('/');
  await expect(lunch(page)).toBeVisible();
  // Opens the form once while there is a network, so that what it needs gets into the kept copy.
  // The restart below waits for a text of that data.
  await steer(page, '/create');
  await expect(form.save).toBeEnabled();
  await restartWithoutNetwork(page, host, 'receiveSharedReminders');
  await steer(page, '/create');
  await form.title.fill('Дело');
  await form.save.click();
  await expect(page.getByText('Подключитесь к интернету, чтобы сохранить событие')).toBeVisible();
  await host.repair();
  await form.save.click();
  // Exactly one event: the attempt that failed must not be carried out as well once the network is
  // back.
  await expect.poll(() => readEvents(host, 'Дело')).toHaveLength(1);
  await expect(form.form).toBeHidden();
});

test('an answer that is given before there is a network says that it waits for one, and arrives once', async ({
  page,
  host,
}) => {
  const invitation = 'Показ новой версии';
  const notice = page.getByRole('status').filter({ hasText: 'Ждём сеть, чтобы отправить ответ' });
  await page.goto('/');
  await restartWithoutNetwork(page, host, invitation);
  await new AgendaScreen(page).answer(invitation, 'Иду');
  await expect(notice).toBeVisible();
  await host.repair();
  // Nothing is pressed after the repair, so the waiting answer has to leave by itself.
  await expect.poll(async () => (await findEvent(host, invitation)).status).toBe('ACCEPTED');
  await expect(notice).toBeHidden();
  expect(await countRequests(host, 'ReactEvent')).toBe(1);
});

test('a newcomer gets an account, however often that has failed', async ({ page, host }) => {
  await host.fail({ kind: 'no-account' });
  // Five attempts to create the account are dropped, and the sixth gets through.
  await host.fail({ request: 'CreateUser', kind: 'drop', times: 5 });
  await page.goto('/');
  // The server is asked again twice a minute.
  await expect(lunch(page)).toBeVisible({ timeout: 60_000 });
  const answers = (await host.read('request')).filter(({ name }) => name === 'CreateUser');
  // A dropped request is recorded with status 0. The list therefore shows five failures and one
  // success, and also that nothing more is sent after the success.
  expect(answers.map(({ status }) => status)).toEqual([0, 0, 0, 0, 0, 200]);
});

test('starts although nothing can be read from storage', async ({ page, host }) => {
  // Both messages that read from the native storage go unanswered, and the script below breaks
  // reading from IndexedDB, which the feature selects for the cache.
  await host.fail({ message: 'ReadDataV2', kind: 'missing' });
  await host.fail({ message: 'ReadData', kind: 'missing' });
  await host.change({ features: { 'apollo-cache-use-indexed-db': true } });
  // Runs before the page's own scripts, so not even the first read escapes it. The error is thrown
  // by the call itself and does not come as a failed request.
  await page.addInitScript(() => {
    IDBObjectStore.prototype.get = () => {
      throw new DOMException('The disk is damaged', 'UnknownError');
    };
  });
  await page.goto('/');
  await expect(lunch(page)).toBeVisible();
  // Each reader has to report its own failure and let the start go on; the planner switch does so
  // in the log.
  await expect
    .poll(() => getStatisticNames(host))
    .toEqual(expect.arrayContaining(['err_from_storage_work', 'get_view_mode_err', 'hddn_clnds_err']));
  await expect
    .poll(async () => (await host.getLog()).join())
    .toContain('failed to get planner switch state from storage');
});

test('the native app steers the open page by fragments and by messages', async ({ page, host }) => {
  await page.goto('/');
  await expect(lunch(page)).toBeVisible();
  // The route is encoded so that its own slashes, question marks and ampersands stay part of the
  // one value.
  await steer(page, `path=${encodeURIComponent('/day/2027/3/18')}`);
  await expect.poll(() => getRoute(page)).toBe('/day/2027/3/18');
  await expect(page.getByText('Разбор договора')).toBeAttached();
  await steer(page, `path=${encodeURIComponent('/inbox')}`);
  await expect(page.getByText('Показ новой версии')).toBeVisible();
  await host.deliver('BackPressed');
  await expect.poll(() => getRoute(page)).toBe('/day/2027/3/18');
  const event = await findEvent(host, 'Обед с Олегом');
  await steer(page, `path=${encodeURIComponent(getEditRoute(event))}`);
  await expect(new EventPageScreen(page).title).toHaveValue(event.title);
  await host.deliver('BackPressed');
  await expect.poll(() => getRoute(page)).toBe('/day/2027/3/18');

  // The date in the message decides the route: noon of 2027-03-05 becomes /day/2027/3/5, without
  // leading zeros. Given a string, toMatch looks for it literally, so the question mark is no
  // pattern.
  await host.deliver('OpenAgendaView', TEST_NOW);
  await expect.poll(() => getRoute(page)).toMatch('/agenda/2027-03-17?theme=light');
  await host.deliver('OpenDayView', '2027-03-05T12:00:00');
  await expect.poll(() => getRoute(page)).toMatch('/day/2027/3/5?theme=light');
});

test('what the native app asks for while the calendar starts is opened', async ({ page, host }) => {
  const route = getEditRoute(await findEvent(host, 'Обед с Олегом'));
  // The function runs in the browser and cannot see the variables of the test, so the fragment is
  // handed over as an argument.
  await page.addInitScript(
    (fragment) => {
      // Waits until the app has written its first route, which begins with #/, and then sets the
      // fragment once. Set earlier, it would be read as the address the page was opened with,
      // which is another case.
      const timer = setInterval(() => {
        if (!location.hash.startsWith('#/')) return;
        // The start has read its own address.
        clearInterval(timer);
        location.hash = fragment;
      }, 1);
    },
    `path=${encodeURIComponent(route)}`,
  );
  await page.goto('/');
  await expect(new EventPageScreen(page).title).toHaveValue('Обед с Олегом');
});

test('"back" is answered before the first screen is there', async ({ page, host }) => {
  const release = await host.holdRequests('**/TouchApp*.js');
  // Waits only until the navigation is committed. The held script could keep the load event from
  // coming, and the test would get no further.
  await page.goto('/', { waitUntil: 'commit' });
  await expect.poll(() => getSentNames(host)).toContain('onAppLoaded');
  await host.deliver('BackPressed');
  await expect.poll(() => getSentNames(host)).toContain('onBackPressed');
  release();
});

test('"back" leads out of every view, also of one above the event that the calendar was opened with', async ({
  page,
  host,
}) => {
  await host.change({ features: { 'enabled-touch-view-modes': 'mlEvents' } });
  const route = getEditRoute(await findEvent(host, 'Обед с Олегом'));
  const readAnswers = async () =>
    (await host.getMessages('out')).filter(({ name }) => name === 'onBackPressed').map(({ args }) => args[0]);
  for (const [index, [view, path]] of Object.entries({
    yearView: '/year/',
    mlEvents: '/mlevents/',
  }).entries()) {
    // The stored view is what has to lie beneath the event, although the page is opened at the
    // event directly.
    await host.store({ 'super-app-view': view });
    await page.goto('about:blank');
    await page.goto(`/#${route}`);
    await expect(new EventPageScreen(page).title).toHaveValue('Обед с Олегом');
    await host.deliver('BackPressed');
    await expect.poll(() => getRoute(page)).toContain(path);
    await host.deliver('BackPressed');
    // Answers add up over both rounds: false for the step from the event to the view, true for
    // leaving the view. The first round expects two of them, the second all four.
    await expect.poll(readAnswers).toEqual([false, true, false, true].slice(0, 2 * index + 2));
  }
});

test('an unknown path leads to the calendar, and a step back does not lead to it again', async ({ page }) => {
  await page.goto('/#/day/2027/3/18');
  await expect(page.getByText('Разбор договора')).toBeAttached();
  await steer(page, '/updates');
  await expect.poll(() => getRoute(page)).toMatch(/^\/day\/2027\/3\/17/);
  // Had the unknown path stayed in the history, this step would reach it and be led to the 17th
  // once more, not to the 18th.
  await page.goBack();
  await expect.poll(() => getRoute(page)).toMatch(/^\/day\/2027\/3\/18/);
});

for (const link of ['/?action=eventView&uid', `/#/agenda/${TEST_NOW}?action=openEvent&shar_uid`]) {
  test(`a link whose token names no event ends at the page that says so, and in no log: ${link}`, async ({
    page,
    host,
  }) => {
    // Starts listening before the page is loaded, since the request may be sent early in the
    // start.
    const asked = page.waitForRequest(/ampToken=/);
    await page.goto(`${link}=secret%26token`);
    // The token contains an encoded ampersand. It has to be sent encoded again, or the server
    // would see the token end before it.
    expect((await asked).url()).toContain('ampToken=secret%26token');
    await expect.poll(() => getRoute(page)).toBe('/404');
    await expect.poll(() => getStatisticNames(host)).toContain('ampev__open_touch');
    const readLog = async () => (await host.getLog()).join('\n');
    // The entry with the start's address parameters is where the token could show up. Checking
    // before it is written would prove nothing.
    await expect.poll(readLog).toContain('initial url params');
    expect(await readLog()).not.toContain('secret');
  });
}

test('the link of a letter that gets no answer does not say that its event is gone', async ({
  page,
  host,
}) => {
  const ampEvent = await findEvent(host, 'Обед с Олегом');
  // Four answers that do not tell whether the event exists: no connection, a gateway error, a web
  // page in place of data, and an internal error. The fifth brings the event.
  const answers = [
    (route: Route) => route.abort(),
    (route: Route) => route.fulfill({ status: 502 }),
    (route: Route) => route.fulfill({ contentType: 'text/html', body: '<h1>Hotel</h1>' }),
    (route: Route) => route.fulfill({ json: { errors: [{ extensions: { type: 'internal' } }] } }),
    (route: Route) => route.fulfill({ json: { data: { ampEvent } } }),
  ];
  // Each request uses up one answer in order, whether a tap or the page itself has caused it.
  await page.route(/ampToken=/, (route) => answers.shift()?.(route));
  await page.goto('/?action=openEvent&shar_uid=TOKEN');
  const failure = page.getByRole('alert').filter({ hasText: 'Не удалось загрузить событие' });
  // Repeats the round until the event is shown, because the number of taps needed is not fixed.
  // The short timeout ends a round quickly, and once the answers are used up it only waits for the
  // title.
  await expect(async () => {
    if (answers.length > 0) await failure.getByRole('button', { name: 'Повторить' }).click();
    await expect(new EventPageScreen(page).title).toHaveValue('Обед с Олегом', { timeout: 1000 });
  }).toPass();
});

test('the link of a letter opens its event in the running calendar, too', async ({ page, host }) => {
  const ampEvent = await findEvent(host, 'Разбор договора');
  await page.route(/ampToken=/, (route) => route.fulfill({ json: { data: { ampEvent } } }));
  await page.goto('/');
  // Another event is open when the link arrives, so the title at the end shows that the link has
  // replaced it.
  await lunch(page).click();
  const { title } = new EventPageScreen(page);
  await expect(title).toHaveValue('Обед с Олегом');
  await steer(page, `path=${encodeURIComponent('/?action=openEvent&shar_uid=TOKEN')}`);
  await expect(title).toHaveValue('Разбор договора');
});

test('the link of a letter does not stay with an event that is opened in its place', async ({ page }) => {
  // The request for the linked event fails, so the link is still unresolved when another event is
  // tapped.
  await page.route(/ampToken=/, (route) => route.abort());
  await page.goto(`/#/agenda/${TEST_NOW}?action=eventView&uid=TOKEN`);
  await lunch(page).click();
  await expect(new EventPageScreen(page).title).toHaveValue('Обед с Олегом');
  // After a reload it would be followed again.
  expect(getRoute(page)).not.toContain('eventView');
});

test('a new release is noticed when the page is hidden, and loaded', async ({ page, host }) => {
  await host.change({
    features: { 'new-web-release-detector': true, 'new-web-release-detector-allow-reload-page': true },
  });
  // Reports a build other than the one that is running, which is what the detector looks for.
  await host.fail({ request: '/srv-st/', kind: 'body', value: '{"build":"next","buildTime":2}' });
  await page.goto('/');
  await expect.poll(() => getStatisticNames(host)).toContain('rds-reinit');
  // It asks no sooner after its start.
  await page.waitForTimeout(5000);
  // Listens before the page is hidden, as the reload may follow at once.
  const reloaded = page.waitForEvent('load');
  await page.evaluate(() => window.hostView?.setHidden(true));
  await expect.poll(() => getStatisticNames(host)).toContain('rds-build-changed-next-ok');
  await reloaded;
});
