/*
 * Checks the bridge between the calendar page and the native side by calling it from inside the
 * page. `ask` listens in `window.ExternalRouter`, calls a function of `window.CalendarJsBridge`
 * and resolves with the name and argument of the answer. Tests use it for stored texts and tokens,
 * and compare with the messages and requests that the host has recorded. Bridge settings and
 * missing functions are arranged before the page loads, because the page meets them as it starts.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../support/calendar-test';

/** Asks as the page does, and gives back the native side's call: the function's name and its argument. */
async function ask(page: Page, answers: string[], name: string, ...args: unknown[]): Promise<unknown> {
  return page.evaluate(
    ([names, method, values]) =>
      new Promise((resolve) => {
        // With no router the handlers land on an object nobody calls, so the page must have set up
        // its own first.
        const router = window.ExternalRouter ?? {};
        for (const answer of names) {
          // The former handler is kept and called first, so the page goes on working. Wrappers
          // stay after the answer, and a second `ask` wraps the first; a promise already resolved
          // ignores later calls.
          const ofPage = router[answer];
          // After asking for 'draft', an answer with the key 'cache' goes to the page but does not
          // resolve. A token is a plain string without a key, so the first one to come is taken.
          router[answer] = (payload?: { key?: string }) => {
            ofPage?.(payload as never);
            // The page reads values of its own meanwhile.
            if (payload?.key === undefined || payload.key === values[0]) resolve([answer, payload]);
          };
        }
        // Sent only once the handlers are in place, so an immediate answer is heard. If the
        // function is missing, nothing is sent and the promise stays open until the test times
        // out.
        const send = window.CalendarJsBridge?.[method];
        if (typeof send === 'function') send(...values);
      }),
    [answers, name, args] as const,
  );
}

test('keeps texts over a reload and shares them between web views', async ({ page, host }) => {
  await page.goto('/');
  // So slow that the reload always cuts the post off.
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Network.enable');
  // Throughput is in bytes per second: 200,000 characters need about two thirds of a second at
  // 300,000. The value -1 leaves downloads unlimited.
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: 300_000,
  });
  await page.evaluate(() => {
    const store = window.CalendarJsBridge?.StoreDataV2 as (key: string, data: string) => void;
    store('draft', 'first');
    // Longer than a request may be that outlives its page.
    store('cache', 'x'.repeat(200_000));
    // Written behind the long text, so reading 'second' after the reload shows that the last write
    // survived and that the order was kept.
    store('draft', 'second');
  });
  await page.reload();
  // The throttling ends with the session, so the reads below run at full speed.
  await devtools.detach();
  await expect(page.getByRole('main')).toBeVisible();
  await expect(ask(page, ['ReadDataResult'], 'ReadDataV2', 'draft')).resolves.toEqual([
    'ReadDataResult',
    { key: 'draft', data: 'second' },
  ]);

  await page.evaluate(() => {
    const open = window.CalendarJsBridge?.OpenPopup as (address: string) => void;
    open(`${location.origin}/create?title=%D0%9E%D0%B1%D0%B5%D0%B4`);
  });
  const popup = await host.openPopup();
  await expect(popup.getByRole('main')).toBeVisible();
  // The address given to `OpenPopup` had `/create` as its path, and the pop-up carries it behind
  // the hash. The escaped bytes decode to "Обед", which has to end the route.
  expect(decodeURIComponent(new URL(popup.url()).hash)).toMatch(/^#\/create\?.*title=Обед$/);
  expect(await page.evaluate(() => document.visibilityState)).toBe('hidden');
  // Read in the pop-up though the first view wrote it, so the store is shared. The letter x needs
  // no escaping in JSON, so the length is exactly the text plus its wrapping.
  await ask(popup, ['ReadDataResult'], 'ReadDataV2', 'cache').then((answer) =>
    expect(JSON.stringify(answer)).toHaveLength(
      200_000 + '["ReadDataResult",{"key":"cache","data":""}]'.length,
    ),
  );
  await host.closePopup(popup);
  expect(await page.evaluate(() => document.visibilityState)).toBe('visible');
  // A view that is back on the screen may read its texts anew.
  const told = (await host.getMessages('in')).filter(({ name }) => name !== 'ReadDataResult');
  expect(told.pop()?.name).toBe('Poll');
});

test('the page works over the current path and with the older store alone', async ({ page, host }) => {
  await host.change({ bridgePath: 'current' });
  await page.goto('/');
  await expect(page.getByRole('listitem').first()).toBeVisible();
  // On this path there is no such object at all, so `ask` cannot be used here.
  expect(await page.evaluate(() => window.CalendarJsBridge)).toBeUndefined();

  await host.change({ bridgePath: 'legacy' });
  await host.fail({ message: 'ReadDataV2', kind: 'missing' });
  await host.fail({ message: 'StoreDataV2', kind: 'missing' });
  await page.reload();
  await expect(page.getByRole('listitem').first()).toBeVisible();
  expect((await host.getMessages('out')).map(({ name }) => name)).toContain('ReadData');
});

test('gives a token, refuses it, and fails on command', async ({ page, host }) => {
  await page.goto('/');
  const answers = ['SetOauthToken', 'SetOauthTokenFailed'];
  // The page asks for a token of its own as it starts.
  const hasToken = async () => (await host.getMessages('in')).some(({ name }) => answers.includes(name));
  // Waits until the page's own request is answered. Otherwise that answer could settle the `ask`
  // below, as tokens carry no key to tell them apart.
  await expect.poll(hasToken).toBe(true);
  const [, token] = (await ask(page, answers, 'RefreshOauthToken')) as [string, string];
  expect(token).toMatch(/^t-/);

  await host.fail({
    message: 'RefreshOauthToken',
    kind: 'answer',
    value: { events: [{ type: 'SetOauthTokenFailed' }] },
    times: 1,
  });
  // The fault gives the event no value, hence undefined, and `times: 1` uses it up, so the next
  // request gets a token again.
  expect(await ask(page, answers, 'RefreshOauthToken')).toEqual(['SetOauthTokenFailed', undefined]);
  expect(await ask(page, answers, 'RefreshOauthToken')).toEqual(['SetOauthToken', expect.any(String)]);
});

test('services go down and lose answers while the page still loads', async ({ page, host }) => {
  // `fetch` rejects only when no response comes; a 404 is still a status. Both become plain values
  // that can be compared.
  const probe = () =>
    page.evaluate(() =>
      fetch('/host/api/try').then(
        ({ status }) => status,
        () => 'no answer',
      ),
    );
  await page.goto('/');
  await host.fail({ request: 'services', kind: 'drop' });
  expect(await probe()).toBe('no answer');
  await page.reload();
  await expect(page.getByRole('main')).toBeVisible();

  await host.repair();
  // `after: 1` lets one request through and `times: 1` spoils the one that follows, so three
  // probes give 404, no answer, 404.
  await host.fail({ request: '/host/api/try', kind: 'lost-answer', after: 1, times: 1 });
  expect([await probe(), await probe(), await probe()]).toEqual([404, 'no answer', 404]);
  // The page has calls of its own.
  const calls = (await host.read('request')).filter(({ path }) => path === '/host/api/try');
  // The record outlasts the reload and the repair. The first 0 is the probe dropped at the start,
  // then come the three later ones, with 0 for the lost answer.
  expect(calls.map(({ status }) => status)).toEqual([0, 404, 0, 404]);
});
