/*
 * Covers silent sign-on from the token fetch to the redirect, on fake timers and with stubbed
 * `fetch` and `location`. The loop runs with token getters that succeed unless a case replaces
 * them, and its log names and `onFail` calls are compared. The lock tests use the document's real
 * cookie, so two calls in one page compete as two tabs would.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { NetworkState } from '@/storage/db';
import { type AuthFailure, isSsoDisabledError } from './auth-failure';
import { fetchSilentToken } from './fetch-silent-token';
import { runGetAuthLoop } from './get-auth-loop';
import { redirectToSso } from './sso-redirect';
import { SsoRetryState } from './sso-retry-state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe('the loop', () => {
  type Options = Partial<Parameters<typeof runGetAuthLoop<object>>[0]>;

  function start(options: Options) {
    const controller = new AbortController();
    const [events, onFail] = [[] as string[], vi.fn()];
    const ended = runGetAuthLoop<object>({
      getSilentToken: async () => 'silent',
      getAuthCSRFToken: async () => 'act',
      sendRemoteLog: ({ name }) => events.push(name),
      onSuccess: async (tokens) => tokens,
      onFail,
      signal: controller.signal,
      initialRetryCount: 0,
      ...options,
    });
    return { controller, events, onFail, ended };
  }

  // Each case gives the options that break a try, the failure reported for it, and whether that
  // failure means signing in by hand.
  it.each<[Options, AuthFailure, boolean]>([
    [
      { getSilentToken: async () => '', getAuthCSRFToken: () => new Promise(noop) },
      { code: '-1', reason: 'sso-disabled' },
      true,
    ],
    [{ getSilentToken: async () => null }, { reason: 'no-silent-token' }, false],
    [{ getAuthCSRFToken: async () => null }, { reason: 'no-act-token' }, false],
    [{ getSilentToken: () => new Promise<string>(noop) }, { reason: 'getauth-timeout' }, false],
    [{ getSilentToken: () => Promise.reject({ code: '40000' }) }, { reason: 'getauth-unknown' }, false],
    [
      { getSilentToken: () => Promise.reject({ code: '40000', reason: 'r', token: 't' }) },
      { code: '40000', reason: 'r' },
      true,
    ],
    [{ onSuccess: () => Promise.reject(new Error('stayed')) }, {}, false],
  ])(
    'tells why a try has failed, and goes on until it is aborted: %#',
    async (options, error, isDisabled) => {
      const { controller, onFail, ended } = start(options);
      // Long enough for two tries that each run into the 15 s time-out, with their backoffs.
      // Quicker failures leave more calls, so only the first two are compared.
      await vi.advanceTimersByTimeAsync(40_000);
      expect(onFail.mock.calls.slice(0, 2).flat()).toEqual(
        [1, 2].map((retryCount) => ({ retryCount, error })),
      );
      expect(isSsoDisabledError(error)).toBe(isDisabled);
      controller.abort();
      // Lets a pending backoff run out, after which the loop sees the abort and ends with nothing.
      await vi.runAllTimersAsync();
      expect(await ended).toBeUndefined();
    },
  );

  it('waits for the network, and then counts from the start', async () => {
    const networkStatus = new NetworkState({ forcedState: 'offline' });
    // The 7 must not survive the wait: the count falls to 0 once the network is back, and the try
    // makes it 1.
    const { events, ended } = start({ networkStatus, initialRetryCount: 7 });
    await vi.advanceTimersByTimeAsync(100_000);
    networkStatus.setForcedState('online');
    // No time passes, so the first try has to come without a delay.
    await vi.advanceTimersByTimeAsync(0);
    expect(await ended).toEqual({ silentToken: 'silent', actToken: 'act', retryCount: 1 });
    expect(events).toEqual(['zuntal-auth-wait-network', 'zuntal-auth-try', 'zuntal-getauth-success']);
  });
});

// The state is given 30 s: a count of 4 still holds after 10 s and is void after 40 s. Negative
// and broken counts begin at 0 whatever their age.
it.each([
  ['4', 10_000, 4],
  ['4', 40_000, 0],
  ['-1', 0, 0],
  ['2.5', 0, 0],
])('a count of %s in the address, %i ms after the last try, begins at %i', (count, ageMs, expected) => {
  vi.stubGlobal('location', new URL(`https://calendar.example/?ssoRetryCount=${count}`));
  const state = new SsoRetryState(sessionStorage, 30_000);
  state.commitRetry();
  vi.advanceTimersByTime(ageMs);
  expect(state.getInitialRetry()).toBe(expected);
});

it('leaves for the endpoint with a way back, and with the count in the way for a failure', () => {
  const replace = vi.fn();
  vi.stubGlobal(
    'location',
    Object.assign(new URL('https://calendar.example/?a=1&ssoRetryCount=2#/day'), { replace }),
  );
  // Not awaited, since the promise stays open for 100 s while a real page would unload.
  void redirectToSso({ baseUrl: '' }, { silentToken: 's&', actToken: 'a', retryCount: 3 });
  const { origin, pathname, searchParams } = new URL(replace.mock.calls[0]?.[0]);
  expect([origin + pathname, ...searchParams]).toEqual([
    'https://calendar.example/api/v1/silent_auth/sso',
    ['silent_token', 's&'],
    ['act_token', 'a'],
    ['page', 'https://calendar.example/?a=1#/day'],
    ['fail', 'https://calendar.example/?a=1&ssoRetryCount=3#/day'],
  ]);
});

describe('fetching a token', () => {
  // The element's text is the JSON string `"act"`, so `String` is enough to extract the token.
  const page = '<script id="data">"act"</script>';
  const fetchToken = (onError?: (error: unknown) => void) =>
    fetchSilentToken({ url: '/', selector: '#data', extract: String, onError });

  // 503 and 429 are tried again and 404 is not. A page without the element uses up the first try
  // and all three retries.
  it.each([
    [[503, 429, 200], page, 'act', undefined],
    [[404], page, null, 'HTTP 404 on /'],
    [[200, 200, 200, 200], '<p>', null, 'script "#data" not found or empty'],
  ])('with the answers %j', async (statuses, body, token, failure) => {
    const left = [...statuses];
    vi.stubGlobal('fetch', async () => new Response(body, { status: left.shift() }));
    const onError = vi.fn();
    const fetched = fetchToken(onError);
    await vi.runAllTimersAsync();
    // An empty `left` proves that as many requests were sent as the case lists.
    expect([await fetched, left, onError.mock.calls[0]?.[0].message]).toEqual([token, [], failure]);
  });

  it('lets one tab fetch at a time', async () => {
    const steps: string[] = [];
    vi.stubGlobal('fetch', async () => {
      steps.push('asked');
      // Stays well below the lock's lifetime of 10 s, so the second call has to wait for the
      // release.
      await new Promise((resolve) => setTimeout(resolve, 3000));
      steps.push('answered');
      return new Response(page);
    });
    const both = Promise.all([fetchToken(), fetchToken()]);
    await vi.runAllTimersAsync();
    // The empty cookie shows that the last holder has removed its lock.
    expect([await both, steps, document.cookie]).toEqual([
      ['act', 'act'],
      ['asked', 'answered', 'asked', 'answered'],
      '',
    ]);
  });

  it('goes on without the lock where the cookie is refused', async () => {
    vi.spyOn(document, 'cookie', 'set').mockReturnValue();
    vi.stubGlobal('fetch', async () => new Response(page));
    const fetched = fetchToken();
    // A round of the lock's loop sleeps at most 220 + 260 ms, so the last one, begun before 10 s,
    // is over by 10.48 s.
    await vi.advanceTimersByTimeAsync(10_500);
    expect(await fetched).toBe('act');
  });
});
