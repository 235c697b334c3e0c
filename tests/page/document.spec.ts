/*
 * Checks the served document itself: the globals it publishes for the bundles, how it bears a
 * damaged configuration, and how it fills the screen. Values are gathered inside the page in a
 * single evaluation and compared in the test afterwards.
 */
import { expect, test } from '../support/calendar-test';

test('publishes the configuration that the bundles read', async ({ page, host }) => {
  await page.goto('/');
  // Identity and frozenness must be judged in the page, because the result reaches the test as a
  // copy.
  const globals = await page.evaluate(() => {
    const read = (name: string) => Reflect.get(window, name);
    const clndConfig = read('__CLND_CONFIG');
    // On a frozen object `Reflect.set` returns false, where a plain assignment could throw and end
    // the evaluation.
    Reflect.set(clndConfig, 'added', true);
    return {
      isSameEachTime: clndConfig === read('__CLND_CONFIG'),
      isFrozen: !('added' in clndConfig),
      mayBeDeleted: Reflect.deleteProperty(window, '__CLND_CONFIG'),
      radar: clndConfig.vexorCfgOver.vexor,
      overrides: read('__APP_CONFIG_OVERRIDES'),
      remoteSource: read('__CLND_CONFIG_NEW').appSource,
      defaultFeatures: read('__DEFAULT_FEATURES__'),
      pageId: Number.parseInt(read('pgid'), 36),
      startedAt: read('TS'),
      packages: read('requirejs').paths,
      translated: read('i18n')('Сегодня'),
    };
  });
  const radar = {
    defaultParams: { p: 'calendar-android', email: host.email },
    vexorRadarUrl: '/host/api/utils/vexor',
    radarPrefix: '',
  };
  expect(globals).toMatchObject({
    isSameEachTime: true,
    isFrozen: true,
    mayBeDeleted: false,
    radar,
    overrides: { vexor: radar, coreKeeper: { timespent: { login: host.email } } },
    remoteSource: 'superapp_android_bundle',
    defaultFeatures: { 'network-status-provider': 'xhr' },
    packages: { 'themes.outsource': expect.stringMatching(/\/themes\.outsource\/3\.10\.1\/ru_RU\/$/) },
    translated: 'Сегодня',
  });
  // `pgid` is a time written in base 36, where "zz" would be 1295. Parsed back, it must lie less
  // than a second from `TS`.
  expect(Math.abs(globals.pageId - globals.startedAt)).toBeLessThan(1000);
});

test('starts in spite of a configuration element that cannot be read', async ({ page }) => {
  const errors: string[] = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await page.route('/', async (route) => {
    const response = await route.fetch();
    const html = await response.text();
    // Dropping one quote before the first key makes the JSON invalid and leaves the rest of the
    // document as served.
    await route.fulfill({ response, body: html.replace('{"vexorCfgOver"', '{vexorCfgOver') });
  });
  await page.goto('/');
  await expect(page.getByRole('main')).toBeVisible();
  expect(errors.some((text) => text.startsWith('Config parse __clnd-config__ failed:'))).toBe(true);
  expect(errors.some((text) => text.startsWith('vexor override failed:'))).toBe(true);
});

test('the page takes the whole screen and scrolls inside', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('main')).toBeVisible();
  const sizes = await page.evaluate(() => {
    const root = document.getElementById('__ROOT__');
    document.body.style.setProperty('--app-top-offset', '30px');
    return { root: root?.clientHeight, window: innerHeight, page: document.documentElement.scrollHeight };
  });
  // With a window 720 high, the root must be 690 and the document 720. A taller document would
  // mean that the page scrolls as well as its content.
  expect(sizes).toEqual({ root: sizes.window - 30, window: sizes.window, page: sizes.window });
});
