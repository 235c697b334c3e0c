import type { Frame, Page } from '@playwright/test';
import { Phone } from '../screens/phone';
import { expect } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

interface OfflineDevtools {
  isOfflineDataReady?(): boolean;
  isOfflineReady?(): boolean;
  isOnline(): boolean;
}

declare const __APP_DEVTOOLS: OfflineDevtools | undefined;

export const SYNC_SUCCESS = 'Локальные изменения успешно синхронизированы';
export const SYNC_FAILURE = 'Не получилось синхронизировать локальные изменения с сервером';

export const IN_WORKER = { 'foundation-exec': 'ww', 'ww-enabled': true };
export const ON_SQLITE = { 'foundation-use-bridge-db': true, 'use-tesmar-bridge': true };

/** Offline mode with waits short enough for a test. */
export async function switchOnOfflineMode(
  host: TestHost,
  features: Record<string, unknown> = {},
): Promise<void> {
  await host.change({
    bridgePath: features['use-tesmar-bridge'] ? 'current' : 'legacy',
    appConfig: { 'qa-enabled': false },
    features: {
      'foundation-default-precache-offset': 1,
      'foundation-enabled': true,
      'expose-app-devtools': true,
      'open-in-new-webview-enabled': false,
      'foundation-sleep-time': 0,
      'xhr-network-status-check-interval': 500,
      'xhr-network-status-debounce-delay': 100,
      ...features,
    },
  });
}

export async function waitFor(
  page: Page | Frame,
  state: keyof OfflineDevtools,
  expected = true,
): Promise<void> {
  const read = () =>
    page.evaluate(
      (name) => (typeof __APP_DEVTOOLS === 'object' ? __APP_DEVTOOLS[name]?.() : undefined),
      state,
    );
  await expect.poll(read, { timeout: 60_000, message: state }).toBe(expected);
}

/** Opens the calendar and waits for its first sync. */
export async function openSynced(page: Page): Promise<void> {
  await page.goto('/');
  await waitFor(page, 'isOfflineDataReady');
}

/** The same with the page's own files, which the service worker keeps. */
export async function openReady(page: Page, host: TestHost): Promise<void> {
  await switchOnOfflineMode(host, { 'enable-touch-offline-mode': true, 'notify-offline-ready': true });
  await page.goto('/');
  await expect(page.getByText('Календарь готов к использованию без интернета')).toBeVisible({
    timeout: 60_000,
  });
}

/** Opens the phone's calendar, whose device answers before the server does, and waits for its first sync. */
export async function openOfflineFirst(page: Page, host: TestHost): Promise<Phone> {
  await switchOnOfflineMode(host, { 'offline-first': true });
  const phone = new Phone(page);
  await phone.open();
  await waitFor(phone.getCalendarFrame(), 'isOfflineDataReady');
  return phone;
}

/** Only what is kept on the device is left. */
export async function loseServer(page: Page, host: TestHost): Promise<void> {
  const context = page.context();
  await (await context.newCDPSession(page)).send('Network.clearBrowserCache');
  await host.fail({ request: '*', kind: 'drop' });
  await context.setOffline(true);
}

/** The services are gone; the page's own files, which the app serves, still load. */
export async function loseNetwork(host: TestHost, ...pages: Page[]): Promise<void> {
  await host.fail({ request: 'services', kind: 'drop' });
  for (const page of pages) await waitFor(page, 'isOnline', false);
}

/** The names of the changes that the server has answered, in their order. */
export async function readChanges(host: TestHost): Promise<string[]> {
  return (await host.read('request'))
    .filter(({ name, status }) => status === 200 && /^(Create|Update|Delete|React)Event$/.test(name))
    .map(({ name }) => name);
}

/** Within the page, as a tap would. */
export async function goTo(page: Page, route: string): Promise<void> {
  await page.evaluate((hash) => location.assign(`#${hash}`), route);
}
