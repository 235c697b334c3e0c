/*
 * Tests the cookie service through the script tags it adds to the page, since it asks by JSONP.
 * Nothing is loaded: a test either calls the global callback named in a script's address or lets
 * fake time run out.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { type ClientPage, closePage, openPage } from '../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

let page: ClientPage;

beforeEach(() => {
  // Timeouts and the waits between attempts run on fake time, so five failed attempts take no real
  // time.
  vi.useFakeTimers();
  page = openPage();
});

afterEach(closePage);

const start = () =>
  loadWithFlags({ 'all-hosts': { 'auth-url': 'https://auth.test/cgi-bin/auth' } }, async () => {
    const { SdcService } = await import('./index');
    return SdcService.get();
  });

const scripts = () => [...document.head.querySelectorAll('script')];

it('asks once for an origin, whoever wants it', async () => {
  const service = await start();
  const answers = Promise.all(
    ['https://a.test', 'https://a.test', 'https://b.test'].map((origin) => service.getSdc(origin)),
  );
  // Three askers, two scripts: the two calls for a.test share one request. The scripts are there
  // without any waiting, as the first attempt starts within the call.
  const [first, second, ...others] = scripts();
  expect(others).toHaveLength(0);
  expect(first?.src).toMatch(/^https:\/\/auth\.test\/sdc\?from=https%3A%2F%2Fa\.test&JSONP_call=__jp\d+$/);
  for (const script of [first, second]) {
    // Plays the server's part by calling the callback that the script would have called.
    Reflect.get(window, new URL(script?.src ?? '').searchParams.get('JSONP_call') ?? '')(true);
  }
  expect((await answers).map(({ data }) => data)).toEqual([true, true, true]);
});

it('tries five times and tells why it failed', async () => {
  const service = await start();
  const answer = service.getSdc('https://a.test', 1000);
  // Long enough for five timeouts of 1000 ms and the four waits between them.
  await vi.advanceTimersByTimeAsync(120_000);
  expect(await answer).toMatchObject({
    ok: false,
    error: {
      cause: { message: 'jsonp timeout error' },
      detail: { origin: 'https://a.test', retry: 5 },
    },
  });
  // The first attempt is counted as sdc-retry too, which makes five, and the final failure adds
  // one event.
  expect(page.statistics.map(([name]) => name)).toEqual([...Array(5).fill('sdc-retry'), 'sdc-retry-fail']);
});
