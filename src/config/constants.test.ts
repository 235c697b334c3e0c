/*
 * Checks how the constants come out of flags, host configuration, remote configuration and page
 * address. Flags go in first and the module is imported afterwards, because it works out its rows
 * on loading. Cases that want other values load it again, and browser globals are stubbed before
 * the load that should see them. The expectations rest on a touch build packaged for a mobile
 * host.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags, type PageSetup } from './testing/load-with-flags';

afterEach(() => {
  // Without this a stubbed Worker, navigator or window would still be there for the next test and
  // change what it loads.
  vi.unstubAllGlobals();
});

/**
 * The import sits in a callback so that it runs after the flags are set; a static import would fix
 * the values too early.
 */
const loadConstants = (flags: Record<string, unknown>, setup?: PageSetup) =>
  loadWithFlags(flags, () => import('./constants'), setup);

it('offline work runs where it can', async () => {
  const getExecutor = async (flags: Record<string, unknown>) => (await loadConstants(flags)).FOUNDATION_EXEC;
  expect(await getExecutor({ 'foundation-exec': 'ww', 'ww-enabled': true })).toBe('main');
  vi.stubGlobal('Worker', class {});
  expect(await getExecutor({ 'foundation-exec': 'ww', 'ww-enabled': true })).toBe('ww');
  expect(await getExecutor({ 'foundation-exec': 'ww' })).toBe('main');
  vi.stubGlobal('navigator', { serviceWorker: {} });
  expect(await getExecutor({ 'foundation-exec': 'elsewhere', 'enable-touch-offline-mode': true })).toBe('sw');
});

it('combines keys with what the build and the host say', async () => {
  const flags = {
    draft_event_enable: true,
    is_tablet: true,
    'attendee-menu': true,
    'offline-attaches': true,
  };
  // The menu stays off although its key is true, because this is touch; offline attachments lack
  // the "attaches" key.
  const onTablet = await loadConstants(flags, { appConfig: { 'is-pad': true } });
  expect(onTablet).toMatchObject({
    DRAFT_EVENT_ENABLED: false,
    SHOW_ATTENDEE_MENU: false,
    OFFLINE_ATTACHES: false,
  });
  const onPhone = await loadConstants({ ...flags, attaches: true });
  expect(onPhone).toMatchObject({
    DRAFT_EVENT_ENABLED: true,
    OFFLINE_ATTACHES: true,
    HASH_ROUTER_ENABLED: true,
  });
});

it('reads lists, records and numbers as they are configured', async () => {
  const constants = await loadConstants({
    'grid-options': { cellMinHeightMinutes: 10 },
    'themes-available': { whitelist: ['t1'] },
    'max-first-events': 0,
    'events-poll-interval': null,
    'offline-log-keep-last': '2h',
    'sw-any-content-blacklists': 'https://a.example',
    'allowed-parent-domains-regex': '',
    'ml-events-page-name': 'DELIVERY',
  });
  expect(constants).toMatchObject({
    GRID_OPTIONS: { cellMinHeightMinutes: 10 },
    THEMES_AVAILABLE: { whitelist: ['default', 't1'], colorized: true },
    MAX_FIRST_EVENTS: undefined,
    EVENTS_POLL_INTERVAL: 180_000,
    OFFLINE_LOG_KEEP_LAST_MS: 7_200_000,
    ML_EVENTS_PAGE_NAME: 'Доставки',
  });
  // One configured address replaces the default list, and the bundle adds its four static paths: 1
  // + 4 = 5.
  expect(constants.SW_ANY_CONTENT_BLACKLISTS).toHaveLength(5);
  expect(constants.ALLOWED_PARENT_DOMAINS_REGEX.test('https://stranger.example')).toBe(false);
});

it('loads with a list of themes that is none', async () => {
  const { THEMES_AVAILABLE } = await loadConstants({ 'themes-available': { whitelist: 5 } });
  expect(THEMES_AVAILABLE.whitelist).toEqual(['default']);
});

it('the extra section of the remote configuration wins', async () => {
  vi.stubGlobal('__APP_CONFIG', {
    buildVersion: 'master:1',
    features: {},
    ostrel: { ExtraConfig: { config: { 'sdc-max-retry': 9 } } },
  });
  // The key has 2 here and 9 in the extra section, which is imported last.
  const constants = await loadConstants({ 'sdc-max-retry': 2 });
  expect(constants).toMatchObject({ SDC_MAX_RETRY: 9, BUILD_VERSION: 'master:1:bundle:5.android-0' });
});

it('keeps the known parameters of the address', async () => {
  vi.stubGlobal('window', {
    location: { search: '?ftrs=a&email=b%40c.d&other=1&ftrs=z', origin: 'https://x.example' },
  });
  const { PRESERVED_GET_PARAMS } = await loadConstants({});
  expect(PRESERVED_GET_PARAMS).toEqual({ ftrs: 'a', email: 'b@c.d' });
});
