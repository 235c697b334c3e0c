/*
 * Breaks one thing at a time, such as a bundle, a stored copy, the network or the store, and
 * checks that the user is left with a way on, often the button openCalendar of the apology.
 * page.route takes away or alters what the app loads, host.fail spoils requests and messages, and
 * a fault is in place before the step that runs into it. Where the loaded document has to survive,
 * the tests change only the hash of the address. The lunch event in view is the sign that the
 * calendar works.
 */
import { readFile } from 'node:fs/promises';
import { createOpenPromise } from '@/foundation/async';
import { openNewEvent } from '../event-form/open-new-event';
import { findEvent, getEditRoute, openEvent, readEvents } from '../event-pages/server-events';
import { ApologyScreen } from '../screens/apology-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { getSentNames } from '../support/journal';

const lunch = 'Обед с Олегом';

test('a stored copy that cannot be drawn costs one apology, and is gone after it', async ({ page, host }) => {
  const key = `calendar-cache-${host.email}`;
  // A missing copy reads as an empty string, so the same function can wait for the copy to appear
  // and, later, to be gone.
  const readCopy = async () => (await host.getStore())[key] ?? '';
  await page.goto('/');
  await expect.poll(readCopy).toContain(lunch);
  // With the app left, nothing of it can write over the copy while it is being spoiled.
  await page.goto('about:blank');
  // The quotes are part of what is replaced: a string becomes an object, the JSON stays valid, and
  // the failure comes only when the title is drawn.
  await host.store({ [key]: (await readCopy()).replaceAll(`"${lunch}"`, '{"broken":true}') });

  // Fresh events could take the place of the spoiled copy before it is drawn, so their request
  // gets no answer.
  await host.fail({ request: 'FetchEvents', kind: 'hang' });
  await page.goto('/');
  const apology = new ApologyScreen(page);
  await expect(apology.screen).toBeVisible();
  await expect(apology.saveLogs).toHaveCount(0);
  await expectAccessible(page);
  await expect.poll(readCopy).toBe('');
  expect((await host.getLog()).join()).toContain('[ErrorBoundary#componentDidCatch] react error');

  await host.repair();
  await apology.openCalendar.click();
  await expect(page.getByText(lunch)).toBeVisible();
});

test('a page whose code cannot be had gives an apology with a way on, and costs no stored events', async ({
  page,
  host,
}) => {
  const readCopy = async () => (await host.getStore())[`calendar-cache-${host.email}`];
  await page.goto('/');
  await expect.poll(readCopy).toContain(lunch);

  await page.route(/\/js\/CreateEventPage\./, (route) => route.abort());
  // From "/" to "/#/create" only the hash differs, which loads nothing anew. The blank page in
  // between makes it a full start.
  await page.goto('about:blank');
  await page.goto('/#/create');
  const apology = new ApologyScreen(page);
  await expect(apology.screen).toBeVisible();
  expect(await getSentNames(host)).toContain('HideSpinner');
  // Unlike the copy in the test before, this one is sound, so the apology must not delete it.
  expect(await readCopy()).toContain(lunch);

  await host.deliver('BackPressed');
  await expect
    .poll(async () => (await host.getMessages('out')).find(({ name }) => name === 'onBackPressed')?.args)
    .toEqual([true]);

  await page.unrouteAll();
  await apology.openCalendar.click();
  await expect(page.getByText(lunch)).toBeVisible();
  await page.evaluate(() => {
    location.hash = '/create';
  });
  await expect(page.getByRole('textbox', { name: 'Название' })).toBeVisible();
});

test('code that a moment without a network has kept away is there when it is needed', async ({
  page,
  host,
}) => {
  const lost = new Set<string>();
  let isOffline = true;
  await page.route(/\/js\/(?:RequestCode|saved-event)\./, (route) => {
    const request = route.request();
    const url = request.url();
    if (isOffline) lost.add(url);
    // As in trains, which want to be asked for the network first.
    if (isOffline && url.includes('RequestCode'))
      return route.fulfill({ contentType: 'text/html', body: '<h1>Wi-Fi</h1>' });
    // As in browsers that remember which modules have failed.
    const isRemembered = request.resourceType() === 'script' && lost.has(url);
    // Only script requests for exactly a noted address stay refused once the network is back. The
    // same file asked for by fetch, or under an address with another query, gets through, and that
    // leaves the app a way to recover.
    return isOffline || isRemembered ? route.abort() : route.fallback();
  });
  const form = await openNewEvent(page);
  // Both files must have been missed before the network returns, or the test would prove nothing.
  // The set counts an address once, however often it is tried.
  await expect.poll(() => lost.size, 'a bundle, and one that others need too').toBe(2);
  isOffline = false;
  await form.title.fill('Чай в поезде');
  await form.save.click();
  await expect.poll(async () => (await readEvents(host, 'Чай в поезде')).length).toBe(1);
});

test('a form whose files a release has removed asks all the same, saves, deletes and answers', async ({
  page,
  host,
}) => {
  const [lessons, late] = ['Английский', 'Поздний английский'];
  await openEvent(page, host, lessons, 1);
  const form = new EventPageScreen(page);
  const readBundles = () =>
    page.evaluate(() =>
      performance
        .getEntriesByType('resource')
        .map(({ name }) => name)
        .join(),
    );
  for (const bundle of [
    'ModalRoots',
    'AskToLeave',
    'EditPopups',
    'DeletePopups',
    'ReactionPopups',
    'move-series',
  ])
    await expect.poll(readBundles).toContain(`/${bundle}.`);
  // From here on new files under bundles are refused, so the wait above for each of the named ones
  // must come first: they have to be in the page already.
  await page.route('**/bundles/**', (route) => route.fulfill({ status: 404 }));

  await form.title.fill(late);
  await form.startDate.fill('2027-03-25');
  await host.deliver('BackPressed');
  await form.getButton('Остаться').click();
  await form.saveFor('Все события');
  await expect.poll(async () => (await readEvents(host, late)).length).toBe(3);
  await expect(form.form).toHaveCount(0);
  // Assigning a hash keeps the document, and with it the code that is already loaded; a full load
  // would ask for the removed files.
  await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(await findEvent(host, late)));
  await expect(form.title).toHaveValue(late);
  await form.chooseFromMenu('Удалить');
  await form.chooseRange('Все события', 'Удалить');
  await expect.poll(() => readEvents(host, late)).toHaveLength(0);

  // Counting starts at 0, so this is the second of three meetings. Refusing only this one must
  // leave the status of the first and the third as it was.
  const meeting = await findEvent(host, 'Встреча команды', 1);
  await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(meeting));
  await form.getButton('Не иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  await expect
    .poll(async () => (await readEvents(host, meeting.title)).map(({ status }) => status))
    .toEqual([meeting.status, 'DECLINED', meeting.status]);
});

for (const isKnown of [true, false]) {
  test(`without a network, ${isKnown ? '' : 'of which the browser does not know, '}the way on from missing code does not lead out of the calendar`, async ({
    page,
    context,
    host,
  }) => {
    await page.goto('/');
    await expect(page.getByText(lunch)).toBeVisible();
    const openForm = () =>
      page.evaluate(() => {
        location.hash = '/create';
      });
    // setOffline tells the browser, so navigator.onLine turns false. Dropped requests leave the
    // browser believing that it is online, and the app has to notice by the failures alone.
    await (isKnown ? context.setOffline(true) : host.fail({ request: '*', kind: 'drop' }));
    await openForm();
    await new ApologyScreen(page).openCalendar.click();
    await expect(page.getByText(lunch)).toBeVisible();
    await context.setOffline(false);
    await host.repair();
    await openForm();
    await expect(page.getByRole('textbox', { name: 'Название' })).toBeVisible();
  });
}

test('on a silent network the apology shows that it is trying', async ({ page }) => {
  await page.route(/\/js\/CreateEventPage\./, (route) => route.abort());
  await page.goto('/#/create');
  const apology = new ApologyScreen(page);
  await expect(apology.screen).toBeVisible();
  // A handler that neither answers nor aborts leaves the request open. It is set only now because
  // the first load needs the same document.
  await page.route(
    ({ pathname }) => pathname === '/',
    () => undefined,
  );
  await apology.openCalendar.click();
  await expect(apology.screen.getByRole('status')).toBeVisible();
  // Reached although the document still has no answer, so the way on does not hang with it.
  await expect(page.getByText(lunch)).toBeVisible();
});

test('an apology gives way to the page that the address names next', async ({ page, host }) => {
  await page.route('**/calendar/graphql', async (route) => {
    // Only the request for the single event is altered. The true answer is fetched and loses its
    // organizer, without which the page cannot be drawn.
    if (route.request().postDataJSON().operationName !== 'FetchEvent') return route.fallback();
    const json = await (await route.fetch()).json();
    json.data.event.organizer = null;
    return route.fulfill({ json });
  });
  await openEvent(page, host, lunch);
  await expect(new ApologyScreen(page).screen).toBeVisible();
  await page.evaluate(() => {
    location.hash = '/agenda/2027-03-17';
  });
  await expect(page.getByText(lunch)).toBeVisible();
});

test('a page on its way is announced in its place', async ({ page, host }) => {
  await host.change({ profile: 'full' });
  await page.goto('/');
  await expect(page.getByText(lunch)).toBeVisible();
  const sign = page.getByRole('main').getByRole('progressbar', { name: 'Загружается...' });
  await expect(sign).toBeHidden();

  // The bundle is held until release is called, which gives the sign time to be seen and checked.
  const { promise: released, resolve: release } = createOpenPromise();
  await page.route(/\/js\/SettingsPage\./, async (route) => {
    await released;
    await route.fallback();
  });
  await page.evaluate(() => {
    location.hash = '/settings';
  });
  await expect(sign).toBeVisible();
  await expectAccessible(page);
  release();
  await expect(page.getByRole('button', { name: 'Основные' })).toBeVisible();
  await expect(sign).toBeHidden();
});

test.describe('with a silent store', () => {
  test.use({ keepsStoreTimeout: true });

  test('every page still opens', async ({ page, host }) => {
    await host.change({ profile: 'full' });
    // Neither of these messages gets an answer, so the event awaited below has to appear without
    // them.
    for (const message of ['ReadData', 'ReadDataV2']) await host.fail({ message, kind: 'hang' });
    await page.goto('/');
    await expect(page.getByText(lunch)).toBeVisible();
    // Each of these reads more of the store.
    for (const [route, text] of [
      ['/year/2027/3/17', 'Рассчитать отпускные'],
      ['/day/2027/3/17', lunch],
      ['/calendar/edit/WORK', 'Доступ к редактированию'],
      ['/settings', 'Основные'],
    ] as const) {
      await page.evaluate((hash) => void location.assign(`#${hash}`), route);
      await expect(page.getByText(text)).toBeVisible();
    }
  });
});

test('the saved logs tell of the failure and hold no token', async ({ page, host }) => {
  await host.change({
    features: {
      'error-boundary-send-log': true,
      'persisted-logs': true,
      'log-apollo-cache-enabled': true,
    },
  });
  await page.route(/\/js\/NotFoundPage\./, (route) => route.abort());
  await page.goto('/#/agenda/1?silent_token=SILENT123&act_token=ACT123');
  await expect.poll(async () => (await host.getLog()).join()).toContain('mailapi flags initialized');
  // It has files.
  const route = getEditRoute(await findEvent(host, 'Разбор договора'));
  await page.evaluate((hash) => void location.assign(`#${hash}`), route);
  await expect(new EventPageScreen(page).title).toHaveValue('Разбор договора');
  await page.evaluate(() => {
    location.hash = '/404';
  });
  // The wait for the download begins before the click, since the event could otherwise pass
  // unnoticed.
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    new ApologyScreen(page).saveLogs.click(),
  ]);
  await expect(page.getByRole('status')).toContainText('Логи сохранены');

  const text = await readFile(await download.path(), 'utf8');
  // The file begins with a byte order mark, which JSON.parse does not accept; hence slice(1)
  // below.
  expect([download.suggestedFilename(), text[0]]).toEqual(['calendar-logs.json', '\uFEFF']);
  expect(Object.keys(JSON.parse(text.slice(1)))).toEqual([
    'email',
    'ts',
    'sessionStartTs',
    'version',
    'main',
    'offline',
    'cache',
  ]);
  expect(text).toContain('A part of the app could not be loaded');
  const oauthToken = (await host.getMessages('in')).find(({ name }) => name === 'SetOauthToken')?.args[0];
  // The last ones open a shared calendar and a file to anybody.
  for (const secret of ['SILENT123', 'ACT123', String(oauthToken), 'work-link', 'Ab12']) {
    expect(text).not.toContain(secret);
  }
});

test('a login page that answers in place of the mail API does not load the form anew', async ({
  page,
  host,
}) => {
  const request = '/host/api/api/v1/*';
  // If this markup were put into the page, its refresh would lead away after 0 seconds and the
  // typed text would be lost.
  await host.fail({
    request,
    kind: 'body',
    value: '<html><meta http-equiv="refresh" content="0; url=/wifi">',
  });
  const answered = page.waitForResponse(/\/host\/api\/api\/v1\//);
  await page.goto('/#/create');
  const title = page.getByRole('textbox', { name: 'Название' });
  await title.fill('Долгий рассказ');
  await (await answered).finished();
  // Either wording will do: the entry shows that the app has dealt with the answer, so the check
  // after it does not come too early.
  await expect.poll(async () => (await host.getLog()).join()).toMatch(/mailapi flags (not )?initialized/);
  await expect(title).toHaveValue('Долгий рассказ');
});
