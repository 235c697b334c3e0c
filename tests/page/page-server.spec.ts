/*
 * Runs the calendar on documents drawn by the page server instead of the packaged one. The tests
 * cover taking over the served markup, signing in and losing the sign-in, shared calendars, error
 * pages, the way round a failing CDN, and going on without a network. Many of them hold or refuse
 * chosen requests through `page.route`. What has to be caught during a navigation is set up before
 * it starts.
 */
import type { Page } from '@playwright/test';
import { compileInlineScript } from '../../scripts/build/inline-scripts';
import { readEvents } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { ApologyScreen } from '../screens/apology-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

// A test that needs another document changes it again before its first navigation.
test.beforeEach(({ host }) => host.change({ document: 'server' }));

/**
 * Listens from the moment of the call, so call it before the navigation. The returned array is
 * live and goes on filling, so an emptiness check belongs after the page has settled.
 */
function collectComplaints(page: Page): string[] {
  const complaints: string[] = [];
  page.on('console', (message) => {
    if (/Content Security Policy|hydrat|React error|🆘/i.test(message.text()))
      complaints.push(message.text());
  });
  return complaints;
}

test('the calendar takes a served document over, under a policy that refuses foreign scripts', async ({
  page,
  host,
}) => {
  await host.change({ profile: 'full' });
  const complaints = collectComplaints(page);
  // Held back, so that what the server has drawn can be looked at.
  let release = () => {};
  // The resolver is handed out so that the test decides when the held script may go on.
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(/\/js\/CalendarRoot\./, (route) => released.then(() => route.continue()));
  // Waiting for `load` could hang on the held script, which is released only after the checks
  // below.
  const response = await page.goto('/?theme=dark', { waitUntil: 'domcontentloaded' });
  // The response is read as it was sent, so the progress bar in it cannot come from a script in
  // the browser.
  expect(await response?.text()).toContain('<div id="__ROOT__"><div role="progressbar"');
  await expect(page.getByRole('progressbar', { name: 'Календарь загружается' })).toBeVisible();
  release();

  await expect(page.getByRole('main')).toContainText('Обед с Олегом');
  await expect(page.getByRole('main')).toHaveCSS('color-scheme', 'dark');
  // Must stay ahead of the image below, which provokes a complaint on purpose.
  expect(complaints).toEqual([]);

  // The image fails to load and would run its inline handler. If the policy let it, the title
  // would become "1".
  await page.evaluate(() =>
    document.body.insertAdjacentHTML('beforeend', '<img src="/bundles/none" onerror="document.title=1">'),
  );
  await expect.poll(() => complaints.join()).toContain('Content Security Policy');
  await expect(page).toHaveTitle('Календарь Korvalo');
});

test('a visitor who is not signed in is led to the sign-in, and counted', async ({ page, host }) => {
  await host.change({ document: 'server-signed-out' });
  // Awaited only at the end, but created before the navigation, as the page may send it while it
  // is being led away.
  const hit = page.waitForRequest(/\/update\?p=calendar-superapp&v=1&t=meta-redirect-account_redirect&/);
  await page.goto('/day/2027/3/17?a=%27', { waitUntil: 'commit' });
  await expect(page.getByRole('heading')).toHaveText('Вход в аккаунт');
  // Reading the parameter decodes it once. That `%27` is still there shows the address was encoded
  // as a whole and comes back unchanged.
  expect(new URL(page.url()).searchParams.get('page')).toMatch(/\/day\/2027\/3\/17\?a=%27$/);
  await hit;
});

test.describe('a sign-in that has run out', () => {
  /** The sign-in is a cookie; what is refused waits for `answered`. */
  async function openSignedIn(page: Page, host: TestHost, path: string, answered = Promise.resolve()) {
    await host.change({ features: { 'external-auth': false, 'open-in-new-webview-enabled': false } });
    // Shared by reference: the handler below looks at it on each request, so a test ends or renews
    // the sign-in by setting `isValid`.
    const signIn = { isValid: true };
    await page.route(
      ({ pathname }) => pathname === '/graphql',
      async (route) => {
        const data = route.request().postDataJSON();
        if (!signIn.isValid) {
          // Only these two wait for `answered`, while any other operation is refused at once. That
          // lets a test have the agenda's refusal come before the form's. The default promise is
          // already resolved and delays nothing.
          if (['FetchEvent', 'UpdateEvent'].includes(data.operationName)) await answered;
          return route.fulfill({ json: { errors: [{ message: 'no_auth' }] } });
        }
        // Sent by the test on behalf of the user; such a request does not pass through the page's
        // routes again.
        const response = await page.request.post(`/host/control/calendar/as/${host.email}`, { data });
        return route.fulfill({ response });
      },
    );
    await page.goto(`${path}?source=touch`);
    return signIn;
  }

  // Renews the sign-in and repeats the refused save. The sign-in must be valid before the click,
  // or the repeated request would be refused too. One event with the title proves that the change
  // was kept and was not saved twice.
  async function saveOnceSignedIn(page: Page, host: TestHost, signIn: { isValid: boolean }, title: string) {
    const alert = page.getByRole('alert').filter({ hasText: 'Войдите снова' });
    const retry = alert.getByRole('button', { name: 'Повторить' });
    await expect(retry).toBeVisible();
    // In another tab.
    signIn.isValid = true;
    await retry.click();
    await expect.poll(async () => (await readEvents(host, title)).length).toBe(1);
  }

  test('takes along nothing that was typed', async ({ page, host }) => {
    const form = new EventPageScreen(page);
    const places = [
      { path: '/create', title: 'Чай' },
      { path: '/', title: 'Поздний обед' },
    ];
    // Each round adds another route for the same requests. Playwright asks the newest first, and
    // it answers them all, so the `signIn` of the earlier round has no more say.
    for (const { path, title } of places) {
      const signIn = await openSignedIn(page, host, path);
      // The first round saves a new event, the second a changed one.
      if (path === '/') await new AgendaScreen(page).open('Обед с Олегом');
      await form.title.fill(title);
      // Without its calendar it would have nothing to save.
      await expect(form.reminders).toBeVisible();
      signIn.isValid = false;
      await form.save.click();
      await saveOnceSignedIn(page, host, signIn, title);
    }
  });

  // A changed text is sent only once the newest one is known.
  for (const [first, text] of [
    ['UpdateEvent', ''],
    ['FetchEvent', 'Столик у окна'],
  ] as const) {
    test(`takes along no change whose form was left during ${first}`, async ({ page, host }) => {
      let answer = () => {};
      const answered = new Promise<void>((resolve) => (answer = resolve));
      const signIn = await openSignedIn(page, host, '/', answered);
      const agenda = new AgendaScreen(page);
      await agenda.open('Обед с Олегом');
      const form = new EventPageScreen(page);
      await form.title.fill('Поздний обед');
      // An empty text leaves the description untouched, so the save goes straight to
      // `UpdateEvent`; a filled one makes it begin with `FetchEvent`.
      if (text) await form.description.fill(text);
      signIn.isValid = false;
      // The quotes match the whole operation name in the body. The wait begins before the click so
      // as not to miss the request.
      const sent = page.waitForRequest((request) => Boolean(request.postData()?.includes(`"${first}"`)));
      await form.save.click();
      await sent;
      // The agenda asks for its events, and is refused first.
      const refused = page.waitForResponse('**/graphql');
      // The form is left while its request is still held.
      await page.goBack();
      await refused;
      // Now the save is refused too, with its form gone and the agenda already refused; its change
      // must still be there to retry.
      answer();
      await saveOnceSignedIn(page, host, signIn, 'Поздний обед');
    });
  }
});

test('a shared calendar opens for anybody, but only while sharing is on', async ({ page, host }) => {
  await host.change({ document: 'package' });
  await page.goto('/shared-calendar/abc?a=1', { waitUntil: 'commit' });
  // With sharing off, the address leads to the calendar's root and keeps its query.
  await page.waitForURL((url) => url.pathname === '/' && url.search.includes('a=1'));

  await host.change({
    document: 'server-signed-out',
    features: { 'sharing-calendar-with-no-auth-enabled': true },
  });
  // Starts here, so only the shared page is held to an empty list.
  const complaints = collectComplaints(page);
  const asked = page.waitForRequest((request) => /"Public(User|Events)"/.test(request.postData() ?? ''));
  await page.goto('/shared-calendar/abc');
  // The last part of the path must reach the server as the key of the calendar.
  expect((await asked).postData()).toContain('"abc"');
  await expect(page.getByText('Ссылка недействительна')).toBeVisible();
  expect((await host.getMessages('out')).map(({ name }) => name)).not.toContain('onErrorOccurred');
  expect(complaints).toEqual([]);
});

test('an unknown route and a failing page tell nothing in production', async ({ page, host }) => {
  // Fetches the text without a browser page. Server variables are set anew for each question, and
  // the address stays the same.
  const ask = async (serverVariables: Record<string, unknown>) => {
    await host.change({ serverVariables });
    return (await page.request.get('/themes/757699')).text();
  };
  // The first makes the server see another, unknown address; the second gives a slot that cannot
  // be parsed. Without `TestServer` both answers stay bare, with it they show routes or the
  // failing template.
  const [unknown, failing] = [{ __HEADER_X_ORIGINAL_URI: '/a b' }, { SLOT_757699: 'no JSON' }];
  expect(await ask(unknown)).toBe('<h2>PARVO NEXT: 404</h2>\n');
  expect(await ask(failing)).toBe('Internal Server Error');
  expect(await ask({ ...unknown, TestServer: 1 })).toContain('<h4>Routes</h4>');

  await host.change({ serverVariables: { ...failing, TestServer: 1 } });
  await page.goto('/themes/757699');
  await expect(page.getByRole('heading')).toHaveText('🛑 Internal Error (parvo)');
  await expect(page.locator('pre').nth(1)).toContainText('Template execute failed');
  await expect(page.locator('pre div')).toContainText('JSON.parse(');
});

for (const when of ['from the start', 'from now on']) {
  test(`files that fail on the CDN ${when} come through the host of the page`, async ({
    page,
    host,
    baseURL,
  }) => {
    // Only the host name is replaced; scheme and port stay those of `baseURL`.
    const staticHost = String(baseURL).replace('localhost', 'static.korvalo.example');
    const chronel = {
      staticHost,
      'mc-cdn-retry': true,
      'disable-tutorial': true,
      'mc-cdn-fallback-attempt': 2,
      'default-source': 'superapp',
    };
    await host.change({ serverVariables: { frontend_features: JSON.stringify({ chronel }) } });
    // "From the start" refuses even the first files; "from now on" serves them until the agenda is
    // shown.
    let isCdnUp = when === 'from now on';
    await page.route(`${staticHost}/**`, async (route) => {
      if (!isCdnUp) return route.abort();
      // While it is up, the CDN is played by the page's own host, which has the same files under
      // `/bundles`.
      const response = await page.request.get(
        route.request().url().replace(staticHost, `${baseURL}/bundles`),
      );
      // The files count as coming from another origin, so the header is needed for the page to be
      // allowed to read them.
      return route.fulfill({
        response,
        headers: { ...response.headers(), 'access-control-allow-origin': '*' },
      });
    });
    await page.goto('/');
    await expect(page.getByRole('main')).toContainText('Обед с Олегом');
    // From here on, code that the event page still has to load can come only by the fallback.
    isCdnUp = false;
    await page.getByText('Обед с Олегом').click();
    await expect(page.getByRole('textbox', { name: 'Название' })).toHaveValue('Обед с Олегом');
    // Shows that a retry really took place, and that the files were not simply there already.
    await expect
      .poll(async () => (await host.read('statistic')).map(({ name }) => name).join())
      .toContain('chunk-load-retry');
  });
}

test('in the Bralden super-app the calendar waits for its flags, and starts without them too', async ({
  page,
  host,
}) => {
  await host.fail({ request: '/api/v1/utils/ostrel', kind: 'status', value: 500 });
  const complaints = collectComplaints(page);
  await page.goto('/?source=bralden-superapp');
  await expect(page.getByRole('progressbar', { name: 'Календарь загружается' })).toHaveCount(0);
  // The names are joined in the order recorded, so the pattern also demands that `ostrel_init`
  // comes before `ostrel_data`.
  await expect
    .poll(async () => (await host.read('statistic')).map(({ name }) => name).join())
    .toMatch(/ostrel_init.*ostrel_data/);
  expect(complaints).toEqual([]);
});

test('a wrapped lookup of descriptors is replaced by an untouched one, for good', async ({ page }) => {
  const { code } = await compileInlineScript(
    'src/page/templates/inline/guards/lock-get-own-property-descriptor.ts',
  );
  // Stands for a wrapper installed before the guard. It returns nothing, so the lookup below would
  // fail if it were still in place.
  await page.evaluate('Object.getOwnPropertyDescriptor = function _getOwnPropertyDescriptor() {}');
  await page.evaluate(code);
  // A later replacement must not take hold either: it would return null, and reading `.value`
  // would throw.
  await page.evaluate('Object.getOwnPropertyDescriptor = () => null');
  expect(await page.evaluate("Object.getOwnPropertyDescriptor({ a: 1 }, 'a').value")).toBe(1);
  // Whatever the guard uses to get at an untouched function, no frame may stay behind.
  await expect(page.locator('iframe')).toHaveCount(0);
});

test.describe('in the phone', () => {
  test.use(desk);

  test("the calendar starts from the page server, in the phone's theme", async ({ page, host }) => {
    await host.change({ theme: 'dark' });
    const phone = new Phone(page);
    await phone.open();
    await expect(phone.calendar.getByRole('main')).toContainText('Обед с Олегом');
    await expect(phone.calendar.getByRole('main')).toHaveCSS('color-scheme', 'dark');
    await expect(phone.calendar.locator('#__clnd-config-features__')).toHaveCount(1);
  });
});

test('without a network, each way on from a page whose code is missing leads to the calendar', async ({
  page,
  context,
}) => {
  const lunch = page.getByText('Обед с Олегом');
  const { screen, openCalendar } = new ApologyScreen(page);
  await page.goto('/');
  await expect(lunch).toBeVisible();
  await context.setOffline(true);
  // Functions, so that each way is taken in its own round, after the apology has appeared. The
  // second round also shows that the agenda still works after the first return.
  for (const goOn of [() => openCalendar.click(), () => page.goBack()]) {
    await lunch.click();
    await expect(screen).toBeVisible();
    await goOn();
    await expect(screen).toHaveCount(0);
    await expect(lunch).toBeVisible();
  }
});
