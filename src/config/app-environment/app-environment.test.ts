/*
 * Tests the app configuration and the platform checks. Both take their values from globals or
 * build variables, so a test stubs these first and then imports the modules afresh.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

beforeEach(() => {
  // Without this an import would return the module already evaluated under an earlier test's
  // stubs.
  vi.resetModules();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

/**
 * Called without a config it leaves the global unset, as on a page that no native app has
 * prepared.
 */
async function loadSuperappConfig(config?: Record<string, unknown>) {
  if (config) vi.stubGlobal('__INJECTED_APP_CONFIG__', { config });
  return import('./superapp-config');
}

it('has an answer for everything that the native app leaves out', async () => {
  const { superappConfig } = await loadSuperappConfig();
  expect({ ...superappConfig, has: superappConfig.has(), get: superappConfig.get() }).toEqual({
    has: false,
    get: {},
    SUPERAPP_OPEN_MODE: 'portal',
    QA_ENABLED: false,
    SUPERAPP_THEME: null,
    SUPERAPP_USER_EMAIL: null,
    SUPERAPP_NETWORK_ENABLED: true,
    SKIP_TUTORIAL: false,
    IS_TABLET: false,
  });
});

it('takes only real booleans for switches', async () => {
  // Two texts and a number, none a boolean, so the defaults stand: network on, the others off.
  const { superappConfig } = await loadSuperappConfig({
    networkEnabled: 'false',
    'skip-tutorial': 'true',
    'is-pad': 1,
  });
  expect(superappConfig).toMatchObject({
    SUPERAPP_NETWORK_ENABLED: true,
    SKIP_TUTORIAL: false,
    IS_TABLET: false,
  });
});

it('the address fills gaps and overrides nothing', async () => {
  const injected = await loadSuperappConfig({ theme: 'dark', 'skip-tutorial': true });
  // Theme and tutorial are already injected and stay; the email is missing, so it is added under
  // the name userEmail.
  injected.fillSuperappConfigFromUrl({ theme: 'light', skip_tutorial: 'false', email: 'a@b.example' });
  expect(injected.superappConfig.get()).toEqual({
    theme: 'dark',
    'skip-tutorial': true,
    userEmail: 'a@b.example',
  });

  vi.resetModules();
  const empty = await loadSuperappConfig({});
  // The unknown theme ends as light, and '1' sets no tutorial switch.
  empty.fillSuperappConfigFromUrl({ theme: 'pink', skip_tutorial: '1' });
  expect(empty.superappConfig.get()).toEqual({ theme: 'light' });
});

it('another packaging changes the addresses and the platform', async () => {
  vi.stubEnv('VITE_PACKAGING', 'ios');
  expect(await import('../build-constants')).toMatchObject({
    IS_ANDROID_BUNDLE: false,
    IS_BUNDLE: true,
    BUNDLE_CONFIG_BASE: 'calendarhandler-webview://',
    CUSTOM_STATIC_BASE: '',
  });
  const { isAndroid, isIOS } = await import('./platform-checks');
  // A name passed in counts beside the build's platform, whatever its case.
  expect([isIOS(), isAndroid(), isAndroid('Android')]).toEqual([true, false, true]);
});
