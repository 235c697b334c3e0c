/*
 * Throws a random bad start for each seed and checks that the calendar recovers once the trouble
 * is over. A first start without faults leaves stored data behind, or has it wiped again, and its
 * duration sets the time limit. Then the test adds events the page has not seen, sets the faults,
 * loads the page, waits, and repairs the host. What follows shares one time limit: the new event
 * shows, the hidden one does not, the stored view opens, and a new event reaches the server.
 */
import type { Page } from '@playwright/test';
import { Dice } from '../../host/offline/random/dice';
import type { Fault } from '../../host/server/faults/faults';
import { createElsewhere, readEvents } from '../event-pages/server-events';
import { IN_WORKER, switchOnOfflineMode, waitFor } from '../offline/offline-mode';
import { EventPageScreen } from '../screens/event-page-screen';
import { Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

const firstSeed = Number(process.env.START_SEED ?? 0);
/**
 * A given seed runs alone, even "0", as it is a string that is not empty. Without one, seeds 0 to
 * 3 run. START_SEED=40 with START_RUNS=3 gives 40, 41 and 42.
 */
const runs = Number(process.env.START_RUNS ?? (process.env.START_SEED ? 1 : 4));

/** From the end of the trouble until the calendar shows what is true, and has taken a change. */
const HEALING_MS = 15_000;
const LONGEST_TROUBLE_MS = 15_000;

/** What the page waits for by default, which offline mode's tests shorten. */
const OWN_PACE = { 'xhr-network-status-check-interval': 60_000, 'xhr-network-status-debounce-delay': 5000 };

declare global {
  interface Window {
    isBrowserOnline?: boolean;
  }
}

/**
 * The keys must match what throwStart picks from; undefined stands for no fault at all.
 */
const storeFaults = { quick: undefined, slow: { kind: 'delay', value: 3000 }, silent: { kind: 'hang' } };
const networkFaults = { good: undefined, missing: { kind: 'drop' }, silent: { kind: 'hang' } };

/**
 * A seed stands for the same start only while the throws keep their number and order. One put in
 * between changes what every later field gets.
 */
function throwStart(dice: Dice) {
  // What they say at the start need not be true, and not everybody tells when it changes.
  const throwWitness = () => ({ saysOnline: dice.percent(50), tellsOfReturn: dice.percent(50) });
  return {
    offlineMode: dice.pick(['off', 'in the page', 'in a worker']),
    hasStoredData: dice.percent(50),
    hasAccount: dice.percent(67),
    store: dice.pick(['quick', 'slow', 'silent'] as const),
    network: dice.pick(['good', 'missing', 'silent'] as const),
    app: throwWitness(),
    browser: throwWitness(),
    troubleMs: dice.below(LONGEST_TROUBLE_MS),
    isRetryTapped: dice.percent(50),
  };
}

type Start = ReturnType<typeof throwStart>;

/**
 * A slow store, a good network and no account give three faults: a delay for each of the two read
 * messages, and no-account.
 */
function getFaults({ hasAccount, store, network }: Start): Fault[] {
  const ofStore = storeFaults[store];
  const ofNetwork = networkFaults[network];
  return [
    ...(ofStore ? ['ReadData', 'ReadDataV2'].map((message) => ({ message, ...ofStore })) : []),
    ...(ofNetwork ? [{ request: 'services', ...ofNetwork }] : []),
    ...(hasAccount ? [] : [{ kind: 'no-account' }]),
  ];
}

// The native store is to be as silent for the page as it is in the app.
test.use({ keepsStoreTimeout: true, actionTimeout: 60_000 });

for (let seed = firstSeed; seed < firstSeed + runs; seed++) {
  const start = throwStart(new Dice(seed));

  test(`a start heals itself once its trouble is over: seed ${seed}`, async ({ page, host }) => {
    test.setTimeout(240_000);
    const phone = new Phone(page);
    const { calendar } = phone;
    // If the sound start takes 8 seconds, the limit becomes 15,000 + 2 * 8,000 = 31,000 ms.
    const startedAt = Date.now();
    await makeSoundStart(page, host, phone, start);
    // A busy machine needs its time for a start and for a form by themselves.
    const limitMs = HEALING_MS + 2 * (Date.now() - startedAt);

    const { calendars } = await host.runElsewhere<{ calendars: { uid: string }[] }>('{ calendars { uid } }');
    const hidden = calendars[1]?.uid ?? '';
    const [from, to] = ['2027-03-17T15:00:00+03:00', '2027-03-17T16:00:00+03:00'];
    // Made after the sound start, so stored data cannot hold it. Seeing it later proves that the
    // page has read from the server again.
    await createElsewhere(host, 'Новость', from, to);
    await createElsewhere(host, 'Скрытое', from, to, { calendar: hidden });
    // Must follow makeSoundStart, which may blank every key in the store.
    await host.store({ hiddenCalendars: hidden, 'super-app-view': 'day' });
    await host.change({ appConfig: { 'qa-enabled': false, networkEnabled: start.app.saysOnline } });
    await page.addInitScript((isOnline) => {
      window.isBrowserOnline = isOnline;
      // The getter reads the flag anew each time, so the browser's answer can change later without
      // a reload.
      Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => window.isBrowserOnline });
    }, start.browser.saysOnline);
    for (const fault of getFaults(start)) await host.fail(fault);

    try {
      await page.goto('/host/');
      await phone.glass.waitFor();
      await page.waitForTimeout(start.troubleMs);
      await host.repair();
      // Nobody but the page can end that.
      if (!start.hasAccount) await host.fail({ kind: 'no-account' });
      const frame = phone.getCalendarFrame();
      if (start.app.tellsOfReturn) await frame.evaluate(() => window.hostView?.deliver('Poll'));
      // If the browser does not tell, the flag stays as it was. With saysOnline false the page has
      // to recover although navigator.onLine is false to the end.
      if (start.browser.tellsOfReturn) {
        await frame.evaluate(() => {
          // Set before the event, because listeners run during dispatchEvent and may ask
          // navigator.onLine at once.
          window.isBrowserOnline = true;
          window.dispatchEvent(new Event('online'));
        });
      }
      const retry = calendar.getByRole('button', { name: 'Повторить' });
      // The event is sent without waiting for the button to be ready for a real click.
      if (start.isRetryTapped && (await retry.count()) > 0) await retry.first().dispatchEvent('click');

      const healingSince = Date.now();
      // The checks share one limit: of 31,000 ms, 12,000 already spent leave 19,000. It stays at 1
      // or more, as 0 would let a poll wait without end.
      const getTimeLeft = () => ({ timeout: Math.max(1, limitMs - (Date.now() - healingSince)) });
      await expect(calendar.getByText('Новость')).toBeVisible(getTimeLeft());
      // An empty page would pass this too, so it has to come after the visible event.
      await expect(calendar.getByText('Скрытое')).toHaveCount(0, getTimeLeft());
      await expect.poll(() => frame.url(), getTimeLeft()).toContain('#/day/');
      await phone.goTo('/create');
      const form = new EventPageScreen(calendar);
      await form.title.fill('Дело');
      await form.save.click();
      // Exactly one: a save that was sent twice and stored twice fails as well. The time spent on
      // filling the form counts against the limit.
      await expect.poll(async () => (await readEvents(host, 'Дело')).length, getTimeLeft()).toBe(1);
    } catch (error) {
      console.log(`START_SEED=${seed} ${JSON.stringify(start, null, 2)}`);
      throw error;
    }
  });
}

/** Leaves behind what the next start finds on the phone. */
async function makeSoundStart(page: Page, host: TestHost, phone: Phone, start: Start): Promise<void> {
  const features = {
    ...OWN_PACE,
    'open-in-new-webview-enabled': false,
    ...(start.offlineMode === 'in a worker' && IN_WORKER),
  };
  if (start.offlineMode === 'off') await host.change({ features });
  else await switchOnOfflineMode(host, features);
  await phone.open();
  await expect(phone.calendar.getByText('Обед с Олегом')).toBeVisible({ timeout: 90_000 });
  const frame = phone.getCalendarFrame();
  // Waits until the data is really stored, as leaving the page earlier could cut that short. Where
  // it is stored depends on the mode.
  if (start.hasStoredData && start.offlineMode === 'off')
    await expect
      .poll(async () => Object.keys(await host.getStore()))
      .toContain(`calendar-cache-${host.email}`);
  else if (start.hasStoredData) await waitFor(frame, 'isOfflineDataReady');
  // Has to be read before the page goes to about:blank, which has no origin of its own to clear.
  const origin = new URL(page.url()).origin;
  // With the calendar gone, it cannot write anything back while its data is being wiped.
  await page.goto('about:blank');
  if (start.hasStoredData) return;
  const keys = Object.keys(await host.getStore());
  await host.store(Object.fromEntries(keys.map((key) => [key, ''])));
  const client = await page.context().newCDPSession(page);
  await client.send('Storage.clearDataForOrigin', { origin, storageTypes: 'local_storage,indexeddb' });
}
