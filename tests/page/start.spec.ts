/*
 * Follows the start of the calendar from the first message to the native side up to the visible
 * agenda, and then its failures. Good starts are judged by messages, statistics and the log; bad
 * ones are made by refusing chosen scripts. Where a way on is offered, the refusal is lifted and
 * the same page must recover.
 */
import { expect, test } from '../support/calendar-test';

test('starts with the injected user and theme, and hears from the native side', async ({ page, host }) => {
  await host.change({ theme: 'dark' });
  await page.goto('/');
  const screen = page.getByRole('main');
  await expect(screen).toContainText('Обед с Олегом');
  // Polled, as the cache may be written after the agenda is drawn. The key carries the user's
  // address, which keeps users apart.
  await expect.poll(async () => Object.keys(await host.getStore())).toContain(`calendar-cache-${host.email}`);
  await expect(screen).toHaveCSS('color-scheme', 'dark');
  await expect(page.locator('meta[name=theme-color]')).toHaveAttribute('content', '#19191A');
  // Reaches the running page, which must change its theme without a reload.
  await host.deliver('SetTheme', 'light');
  await expect(screen).toHaveCSS('color-scheme', 'light');

  const messages = (await host.getMessages('out')).map(({ name }) => name);
  // Whatever the start needs of the native side is asked earlier; everything else waits.
  const early = ['SendLog', 'ReadDataV2', 'RefreshOauthToken'];
  // With `SendLog`, `ReadDataV2`, `onAppLoaded` the filter drops the first two, and the check
  // passes. Any other message sent ahead of `onAppLoaded` would come first and fail it.
  expect(messages.filter((name) => !early.includes(name))[0]).toBe('onAppLoaded');
  expect(messages).toContain('HideSpinner');
});

test('loads the user and counts the steps of the start', async ({ page, host }) => {
  await page.goto('/');
  // Cuts a numbered ending, so `user-load-t12` counts as `user-load`. Other entries and the order
  // are left open.
  await expect
    .poll(async () => (await host.read('statistic')).map(({ name }) => name.replace(/-t\d+$/, '')))
    .toEqual(expect.arrayContaining(['ostrel-init-full', 'user-load', 'calendar-app-ready', 'user-loadend']));
  expect((await host.read('request')).map(({ name }) => name)).toContain('UserQuery');
});

test('sends people to the second step of their sign-in when their account asks for it', async ({
  page,
  host,
}) => {
  await host.change({ features: { 'use-2fa-check': true } });
  const value = '{"body":{"twostep_preserve":true,"twostep":false}}';
  // Replaces the answer of the check, so this account appears to need the second step.
  await host.fail({ request: '/api/v1/twostep/info', kind: 'body', value });
  await page.goto('/#/day/2026/12/26');
  await page.waitForURL(/\/user\/2-step-auth\/enable\?returnUrl=http/);

  // Lifted before the return, or the calendar would get the same answer and lead away again.
  await host.repair();
  await page.getByRole('link', { name: 'Вернуться в календарь' }).click();
  await expect(page.getByRole('main')).toBeVisible();
  // The day lives in the hash and must survive the trip through the other page.
  expect(page.url()).toContain('#/day/2026/12/26');
});

test('tells the native log of a good start', async ({ page, host }) => {
  await page.goto('/');
  // The log is judged only after this line has appeared; earlier, a lack of errors would prove
  // little.
  await expect.poll(() => host.getLog()).toContain('Calendar loaded successfully');
  const log = await host.getLog();
  expect(log.filter((line) => line.startsWith('Error'))).toEqual([]);
  const bundles = log.filter((line) => /^Existing script detected: .*\/bundles\//.test(line));
  // One line for each bundle script found at the start. Splitting the bundles differently changes
  // this number.
  expect(bundles).toHaveLength(8);
});

// Plain paths, an encoded slash with a query, a hash route and a hash that is no route: the page
// must come up from each, twice.
for (const address of [
  '/week/2026/12/26',
  '/event/a%2Fb?theme=dark',
  '/#/agenda/1798261115026',
  '/#path=%2Fday%2F',
]) {
  test(`a reload at ${address} shows the page again`, async ({ page }) => {
    await page.goto(address);
    await expect(page.getByRole('main')).toBeVisible();
    await page.reload();
    await expect(page.getByRole('main')).toBeVisible();
  });
}

test('a missing bundle is told with every script that needs it, and no success follows', async ({
  page,
  host,
}) => {
  await page.route(/\/js\/vendor-react\./, (route) => route.fulfill({ status: 404 }));
  await page.goto('/', { waitUntil: 'load' });
  const log = await host.getLog();
  // Takes the file name up to its first dot, so `/js/vendor-react.1a.js` gives `vendor-react`.
  // Lines that do not match yield an empty list, which `flatMap` drops.
  const failed = log.flatMap((line) => /^Error loading script: .*\/js\/([\w-]+)\./.exec(line)?.[1] ?? []);
  expect(failed).toContain('vendor-react');
  // Only `vendor-react` was refused, yet `app` depends on it and must be named as well.
  expect(failed).toContain('app');
  expect(log).not.toContain('Calendar loaded successfully');
});

for (const [what, code] of [
  ['code that every other needs', /\/js\/vendor-react\./],
  ['most of the calendar, also what talks to the native side', /\/js\/(?:CalendarRoot|first-view)\./],
] as const) {
  test(`the page tells in words that it lacks ${what}, with a way on`, async ({ page, host }) => {
    await page.route(code, (route) => route.fulfill({ status: 404 }));
    await page.goto('/');
    await expect(page.getByRole('alert')).toContainText('Не удалось загрузить календарь');
    // The native spinner would otherwise cover the words, so it has to be hidden even without the
    // calendar's own code.
    await expect
      .poll(async () => (await host.getMessages('out')).map(({ name }) => name))
      .toContain('HideSpinner');

    // Lifted before the click, so that the retry can find the files.
    await page.unroute(code);
    await page.getByRole('button', { name: 'Повторить' }).click();
    await expect(page.getByRole('main')).toContainText('Обед с Олегом');
  });
}

for (const isSilent of [false, true]) {
  test(`${isSilent ? 'on a silent' : 'without a'} network the way on does not lead out of the calendar`, async ({
    page,
    context,
  }) => {
    const code = /\/js\/vendor-react\./;
    await page.route(code, (route) => route.abort());
    await page.goto('/');
    const retry = page.getByRole('button', { name: 'Повторить' });
    await expect(retry).toBeVisible();
    // Kept in a variable because `unroute` needs the very function that was given to `route`.
    const isDocument = ({ pathname }: URL) => pathname === '/';
    // A handler that does nothing leaves the request pending: neither an answer nor a failure,
    // unlike being offline.
    if (isSilent) await page.route(isDocument, () => undefined);
    else await context.setOffline(true);
    await retry.click();
    // The answer may take long, and must not look like none.
    if (isSilent) await expect(retry).toHaveAttribute('aria-busy');
    await expect(page.getByRole('alert')).toContainText('Что-то с интернетом');

    // Undoes both kinds of trouble; the step that does not apply to this run changes nothing.
    await context.setOffline(false);
    await page.unroute(isDocument);
    await page.unroute(code);
    await retry.click();
    await expect(page.getByRole('main')).toContainText('Обед с Олегом');
  });
}

test.describe('with boot scripts that fail', () => {
  test.use({ expectedErrors: /configuration.* missing/ });

  test('goes on without the configuration that the native side should inject', async ({ page }) => {
    await page.route(/\/(ostrel|app-config)\.js/, (route) => route.fulfill({ status: 404 }));
    const errors: string[] = [];
    page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
    await page.goto('/?theme=light');
    await expect(page.getByRole('main')).toBeVisible();
    expect(errors.join('\n')).toContain('[checkNoInjectedConfigError] injected config not found');
    expect(errors.join('\n')).toContain('vexor override failed:');
    // The injected theme is gone, so the colour has to follow the one in the address.
    await expect(page.locator('meta[name=theme-color]')).toHaveAttribute('content', '#ffffff');
  });
});

test('every file of the start is fetched once', async ({ page }) => {
  const files: string[] = [];
  // Registered before the navigation to catch the first request. Only the path is kept, so the
  // same file with another query counts as a repeat.
  page.on('request', (request) => files.push(new URL(request.url()).pathname));
  await page.goto('/');
  await expect(page.getByRole('main')).toBeVisible();
  const bundles = files.filter((file) => file.startsWith('/bundles/'));
  // A set drops repeats: three requests for two files would give 2 against 3.
  expect(new Set(bundles).size).toBe(bundles.length);
});
