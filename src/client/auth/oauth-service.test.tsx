/*
 * Tests the token service as it runs inside an app, against a simulated page whose native side
 * hands out numbered tokens and whose network records what is sent. Each test loads the modules
 * afresh through `start`, changes how the native side or the network answers, and lets `settle`
 * drive the simulated clock until the work ends. The number in a token tells how often the native
 * side had been asked by then.
 */
import { AxiosError } from 'axios';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { type ClientPage, closePage, loseAnswer, openPage } from '../testing/client-page';
import type { OAuthRequest } from './oauth-request';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

/**
 * Two addresses matter below: the first is where endpoints lie, the second is another that may get
 * the token.
 */
const flags = {
  'all-hosts': { 'oauth-url': 'https://api.test' },
  'cloud-url': 'https://cloud.test/api',
  'network-status-provider': 'navigator',
};
const request: OAuthRequest = { method: 'POST', apiPrefix: 'gql', endpoint: '/graphql' };

let page: ClientPage;
let asked: number;

beforeEach(() => {
  vi.useFakeTimers();
  page = openPage();
  asked = 0;
  page.onTokenAsked = (answer) => {
    asked += 1;
    // The number is fixed when the question comes, not when the answer leaves. The 10 ms between
    // them let several callers meet in one pending fetch.
    const token = `token-${asked}`;
    setTimeout(() => answer('SetOauthToken', token), 10);
  };
});

afterEach(closePage);

/**
 * The flags have to be in place before the modules load, so everything is imported inside the
 * callback; the bridge is then the same one that the service uses.
 */
async function start(moreFlags = {}) {
  return loadWithFlags({ ...flags, ...moreFlags }, async () => {
    const { MailCoreBridge } = await import('@/storage/bridge');
    MailCoreBridge.get().initializeApp();
    const { getOAuthApiService } = await import('./index');
    return getOAuthApiService();
  });
}

/** Lets the clock run until the work has ended. */
async function settle<T>(work: Promise<T>): Promise<T> {
  // Both outcomes become undefined, so that watching the work raises no unhandled rejection. The
  // caller still gets the real outcome from `work` itself.
  const done = work.then(
    () => undefined,
    () => undefined,
  );
  let isDone = false;
  void done.then(() => {
    isDone = true;
  });
  // At most 1000 steps of 100 ms, which is 100 seconds on the simulated clock: more than the
  // longest wait that a test allows.
  for (let step = 0; !isDone && step < 1000; step += 1) await vi.advanceTimersByTimeAsync(100);
  return work;
}

const sentTokens = () => page.network.sent.map(({ headers }) => headers.get('Authorization'));

it('asks once for all who wait, and again only for a new token', async () => {
  const service = await start();
  expect([service.tokenState, service.accessToken]).toEqual(['idle', null]);
  // The second call wants a new token, but joins the fetch that is already under way.
  expect(await settle(Promise.all([service.fetchToken(), service.refreshToken()]))).toEqual([
    'token-1',
    'token-1',
  ]);
  // After a second the last fetch no longer answers everybody. The plain call still gets the kept
  // token, while the refresh drops it and asks again.
  await vi.advanceTimersByTimeAsync(1000);
  expect(await settle(service.fetchToken())).toBe('token-1');
  expect(await settle(service.refreshToken())).toBe('token-2');
  // The burst of refusals that follows means the old one.
  expect(await service.refreshToken()).toBe('token-2');
  expect([asked, service.tokenState]).toEqual([2, 'ok']);
});

it.each([
  ['refuses', 'Set oauth token failed'],
  ['is silent', 'OAuth token request timeout timed out after 30000ms'],
])('fails when the native side %s, then tries anew', async (_name, message) => {
  const service = await start();
  // In the silent case nothing is answered, so the limit of 30 seconds ends the fetch.
  page.onTokenAsked = (answer) => {
    if (message.startsWith('Set')) answer('SetOauthTokenFailed');
  };
  const failure = await settle(service.fetchToken()).catch((error: unknown) => error);
  expect(failure).toMatchObject({ name: 'FetchTokenError', cause: { message } });
  expect(service.tokenState).toBe('err');
  // This answers within the question itself, which works only because the service listens before
  // it asks.
  page.onTokenAsked = (answer) => answer('SetOauthToken', 'late');
  // For a short while a failed fetch answers later callers too; this lets that time pass.
  await vi.advanceTimersByTimeAsync(200);
  expect(await settle(service.fetchToken())).toBe('late');
  // One entry for the failure, none for the success that follows.
  expect(page.statistics).toEqual([
    ['fetch_token_failed', expect.objectContaining({ rlog: 'clnd_oauth_err' })],
  ]);
});

it('renews a refused token once for all its requests', async () => {
  const service = await start();
  page.network.answerWith(async ({ headers, url }) => {
    // The slow request is refused when the other has already renewed the token. It finds token-2
    // in place and takes that, so the native side is asked twice, not three times.
    if (url?.includes('slow')) await new Promise((resolve) => setTimeout(resolve, 500));
    const isRefused = headers.get('Authorization') === 'Bearer token-1';
    return { status: isRefused ? 401 : 200, data: '{"data":{}}' };
  });
  const answers = await settle(
    Promise.all([service.request(request), service.request({ ...request, endpoint: 'slow' })]),
  );
  expect(answers.map(({ data }) => data)).toEqual([{ data: {} }, { data: {} }]);
  expect(sentTokens()).toEqual(['Bearer token-1', 'Bearer token-1', 'Bearer token-2', 'Bearer token-2']);
  expect(asked).toBe(2);
});

it('gives up after four refusals', async () => {
  const service = await start();
  // A 403 counts as a refused token just as the 401 above does.
  page.network.answerWith(() => ({ status: 403, data: '' }));
  await expect(settle(service.request(request))).rejects.toMatchObject({
    name: 'InvalidTokenError',
    message: '[InvalidTokenError#constructor] Invalid access token. Reason: access token denied',
  });
  // One attempt and three repeats, each with a token newer than the one just refused.
  expect(sentTokens()).toEqual([1, 2, 3, 4].map((count) => `Bearer token-${count}`));
});

it('tries a new token also when only the last attempt has found a network, and the old one refused', async () => {
  const service = await start();
  page.network.answerWith((config) => {
    // The request in hand is already counted, so three answers are lost and the fourth attempt is
    // the first to reach the server.
    if (page.network.sent.length < 4) return loseAnswer(config);
    const isRefused = config.headers.get('Authorization') === 'Bearer token-1';
    return { status: isRefused ? 403 : 200, data: 'ok' };
  });
  expect(await settle(service.request(request))).toMatchObject({ data: 'ok' });
  // The fourth attempt was the last regular one. Its refusal follows a failure of another kind,
  // which earns a fifth attempt with a new token.
  expect(sentTokens()).toEqual([...Array(4).fill('Bearer token-1'), 'Bearer token-2']);
});

it('repeats a request that fails otherwise, never one that was given up', async () => {
  const service = await start();
  const controller = new AbortController();
  page.network.answerWith((config) => {
    // Only the second request carries a signal; it is given up while it is on its way.
    if (config.signal) {
      controller.abort();
      throw new AxiosError('canceled', AxiosError.ERR_CANCELED, config, {});
    }
    return page.network.sent.length < 3 ? loseAnswer(config) : { data: 'ok' };
  });
  expect(await settle(service.request(request))).toMatchObject({ data: 'ok' });
  expect(page.network.sent).toHaveLength(3);

  const aborted = service.request({ ...request, axiosConfig: { signal: controller.signal } });
  await expect(settle(aborted)).rejects.toThrow();
  // Three from the first request and one from the second, which was not repeated.
  expect(page.network.sent).toHaveLength(4);
});

it('tries once while the network is known to be missing', async () => {
  const service = await start();
  const { networkStatus } = await import('@/client/network');
  // The token can still be fetched, as only the network status is forced; the first network error
  // then ends the retries.
  networkStatus.realStatus.setForcedState('offline');
  page.network.answerWith(loseAnswer);
  await expect(settle(service.request(request))).rejects.toThrow('Network Error');
  expect(page.network.sent).toHaveLength(1);
});

it('says so in time when a server is silent, also to the second try', async () => {
  const service = await start();
  // The server never answers, so the request ends only when the client cancels it.
  page.network.answerWith(
    ({ cancelToken }) => new Promise((_resolve, reject) => cancelToken?.subscribe(reject)),
  );
  const ask = () => settle(service.request({ ...request, params: { query: 'query A { a }' } }));
  const startedAt = Date.now();
  const answers = await Promise.allSettled([ask(), ask(), ask()]);
  expect(answers).toMatchObject(Array(3).fill({ reason: { message: 'Network Error' } }));
  // Three requests with two attempts each: a second silence in a row stops the retries.
  expect(page.network.sent).toHaveLength(6);
  expect(Date.now() - startedAt).toBeLessThan(65_000);
});

it('says so in time when the native side is silent', async () => {
  const service = await start();
  page.onTokenAsked = () => undefined;
  const startedAt = Date.now();
  await expect(settle(service.request(request))).rejects.toMatchObject({ name: 'FetchTokenError' });
  // Room for one wait of 30 seconds, not for two: silence of the native side is not followed by
  // another question.
  expect(Date.now() - startedAt).toBeLessThan(35_000);
});

// Each case gives a name, what it changes in the request, and the part of the sent settings that
// must match. The first also shows that a caller's content type wins over the default in spite of
// its small letters.
it.each<[string, Partial<OAuthRequest>, object]>([
  [
    'in the header',
    { endpoint: '/a/b', headers: { 'content-type': 'text/plain', 'X-CSRF-Token': 'c' }, params: { x: 1 } },
    {
      url: 'https://api.test/a/b',
      data: '{"x":1}',
      headers: { 'Content-Type': 'text/plain', Authorization: 'Bearer token-1' },
    },
  ],
  [
    'among the data of a text',
    { authorizationType: 'param', url: 'https://cloud.test/x', axiosConfig: { data: '{"y":2}' } },
    { url: 'https://cloud.test/x', data: '{"y":2,"access_token":"token-1"}' },
  ],
  [
    'in the query',
    { method: 'GET', authorizationType: 'param', params: { z: 3 } },
    { params: { z: 3, access_token: 'token-1' } },
  ],
  [
    'in every subscription',
    { authorizationType: 'subscription', params: { subscriptions: [{ id: 1 }, { id: 2 }] } },
    { data: '[{"id":1,"access_token":"token-1"},{"id":2,"access_token":"token-1"}]' },
  ],
])('sends the token %s', async (_name, change, sent) => {
  const service = await start();
  await settle(service.request({ ...request, ...change }));
  const [config] = page.network.sent;
  // The headers are spread into a plain object, to be compared with the plain ones expected.
  expect({ ...config, headers: { ...config?.headers } }).toMatchObject(sent);
  // The first case passes this header in, and it must be gone from what is sent.
  expect(config?.headers.has('x-csrf-token')).toBe(false);
});

// The second address takes its protocol from the page. The third begins with the text of a
// permitted address, so only comparing whole origins tells it apart.
it.each(['https://evil.test/x', '//evil.test/x', 'https://api.test.evil.test/'])(
  'keeps the token from %s',
  async (url) => {
    const service = await start();
    await expect(settle(service.request({ ...request, url }))).rejects.toMatchObject({
      kind: 'OAUTH/FOREIGN_ADDRESS',
    });
    // The address is checked before the HTTP client is called, and this failure is not retried.
    expect(page.network.sent).toHaveLength(0);
  },
);

it('runs a function with the token, and once more when it says that this was refused', async () => {
  const service = await start();
  await settle(service.fetchToken());
  await vi.advanceTimersByTimeAsync(200);
  // Both runs get the same further arguments; the first ends by refusing token-1, which makes the
  // service fetch token-2.
  const run = service.withToken(({ accessToken, throwTokenError }, name: string) =>
    accessToken === 'token-1' ? throwTokenError() : `${name} ${accessToken}`,
  );
  expect(await settle(run('with'))).toBe('with token-2');
});

it('hands out what it has while there is no network, if told so', async () => {
  vi.stubGlobal('navigator', { onLine: false });
  const service = await start({ 'oauth-token-skip-token-fetch-in-offline': true });
  // No token was fetched before, so what it has is null, and the native side is not asked.
  expect(await service.fetchToken()).toBeNull();
  expect(asked).toBe(0);
});
