/*
 * Runs the clients of `getHttpInstances` and the REST proxy against the test network in faked
 * time, and checks what their interceptors do together: repeats, token removal, network reports,
 * statistics and time limits. A test loads the modules through `start`, sends, and moves the clock
 * by hand. The page keeps what was sent and counted, and the expectations read it there. The
 * clients live in a module variable, so a fresh load is what gives a test clients of its own.
 */
import { inspect } from 'node:util';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { noop } from '@/foundation/functions';
import { type ClientPage, closePage, loseAnswer, openPage } from '../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

let page: ClientPage;

beforeEach(() => {
  vi.useFakeTimers();
  page = openPage();
});

afterEach(closePage);

/**
 * Both modules come from one load, so that the `networkStatus` a test spies on or changes is the
 * one the clients use. Repeats are on unless a test's flags say otherwise.
 */
const start = (flags = {}) =>
  loadWithFlags({ 'is-retry-network-error-enabled': true, ...flags }, async () => ({
    ...(await import('./index')),
    ...(await import('../network')),
  }));

const body = (query: string) => JSON.stringify({ query });

async function sendGraphql(data: string, flags = {}) {
  const { getHttpInstances } = await start(flags);
  const headers = { 'keeper-gql-op-name': 'FetchEvents' };
  // The failure is caught before the clock moves; a rejection during the wait would otherwise have
  // no handler. It comes back as a value.
  const failure = getHttpInstances()
    .graphql.post('/graphql', data, { headers })
    .catch((error: unknown) => error);
  await vi.advanceTimersByTimeAsync(60_000);
  return failure;
}

it('sends a query without an answer again, with growing waits', async () => {
  // The waits have a random part, which has to stand still for exact times.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const sentAt: number[] = [];
  page.network.answerWith((config) => {
    sentAt.push(Date.now());
    return loseAnswer(config);
  });
  expect(await sendGraphql(body('  query FetchEvents { events { uid } }'))).toMatchObject({
    message: 'Network Error',
  });
  // Four attempts: the first repeat goes out at once, the second 1500 ms later, the third 3000 ms
  // after that.
  expect(sentAt.map((time) => time - (sentAt[0] ?? 0))).toEqual([0, 0, 1500, 4500]);
  const name = 'FetchEvents';
  // Each repeat is counted with its number, and the final failure once more under a name of its
  // own.
  expect(page.statistics).toEqual([
    ...[1, 2, 3].map((retryCount) => ['rt-ntwk-err-ht', { dwh: { retryCount, name } }]),
    ['mx-rt-ntwk-err-excd', { dwh: { retryCount: 3, name } }],
  ]);
  // The header that `sendGraphql` sets is for the client itself and must not reach the network
  // with any attempt.
  expect(page.network.sent.some(({ headers }) => headers.has('keeper-gql-op-name'))).toBe(false);
});

// A mutation whose answer got lost may have been carried out, so a repeat could do it twice. An
// error status is an answer, and ends the query at the first attempt.
it.each([
  ['a mutation', body('mutation CreateEvent { a }'), loseAnswer, {}],
  ['a query that was answered', body('query A { a }'), () => ({ status: 500, data: '' }), {}],
  [
    'a query when it is switched off',
    body('query A { a }'),
    loseAnswer,
    { 'is-retry-network-error-enabled': false },
  ],
])('does not repeat %s', async (_name, data, answer, flags) => {
  page.network.answerWith(answer);
  await sendGraphql(data, flags);
  expect(page.network.sent).toHaveLength(1);
});

// The count is that of attempts: one and three repeats without an answer, a single one after a
// 401. If the token were taken out of the request before the last repeat, the later attempts would
// go without it.
it.each([
  ['nobody answers', loseAnswer, 4],
  ['the server refuses', () => ({ status: 401, data: '' }), 1],
])('keeps the token until the last repeat, and not in the failure, when %s', async (_name, answer, count) => {
  const { getHttpInstances } = await start();
  page.network.answerWith(answer);
  const [token, url] = ['sEcReT', '/graphql?token=sEcReT'];
  const failure = getHttpInstances()
    .graphql.post(url, body('query A { a }'), {
      headers: { Authorization: `Bearer ${token}` },
      params: { access_token: token },
    })
    .catch((error: unknown) => error);
  await vi.advanceTimersByTimeAsync(60_000);
  const sent = page.network.sent.map(({ headers, params }) => [headers.get('Authorization'), params]);
  expect(sent).toEqual(Array(count).fill([`Bearer ${token}`, { access_token: token }]));
  expect(await failure).toMatchObject({ name: 'AxiosError', config: { method: 'post' } });
  // `inspect` goes down to any depth and into hidden properties, so a token left in the address,
  // the headers, the parameters or a nested request would show up.
  expect(inspect(await failure, { depth: null, showHidden: true })).not.toContain(token);
});

// Only a good answer proves the network to be there. An answer made offline proves nothing, and
// 591 means an error also where `validateStatus` lets it through as a success.
it.each<[string, Parameters<ClientPage['network']['answerWith']>[0], string, boolean?]>([
  ['an answer', () => ({ status: 404, data: '' }), ''],
  ['a good answer', () => ({ data: '' }), 'ok'],
  ['an answer made offline', () => ({ headers: { 'x-offline-request-id': '1' }, data: '' }), ''],
  ['a status for no network', () => ({ status: 591, data: '' }), 'error'],
  ['the same where every status is an answer', () => ({ status: 591, data: '' }), 'error', true],
  ['no answer', loseAnswer, 'error'],
])('learns about the network from %s', async (_name, answer, expected, takesEveryStatus) => {
  const { getHttpInstances, networkStatus } = await start();
  const heard: string[] = [];
  vi.spyOn(networkStatus, 'reportNetworkOk').mockImplementation(() => void heard.push('ok'));
  vi.spyOn(networkStatus, 'reportNetworkError').mockImplementation(() => void heard.push('error'));
  page.network.answerWith(answer);
  await getHttpInstances()
    .base.get('/x', takesEveryStatus ? { validateStatus: () => true } : {})
    .catch(() => undefined);
  // Joined, the reports also show their number: two errors would read `error,error`.
  expect(heard.join()).toBe(expected);
});

// Both refusals are counted by status, but only the unexpected one carries a log record with the
// request's details. Without an answer the record has status 0 and no response.
it.each<[string, string, Parameters<ClientPage['network']['answerWith']>[0], unknown[], object]>([
  ['an answer', '/graphql', () => ({ data: '{}' }), ['p_resp_code_200'], { ok: true, status: 200 }],
  [
    'a refusal',
    '/x',
    () => ({ status: 404, headers: { 'x-request-id': 'r' }, data: '{"a":1}' }),
    [
      'p_resp_code_404',
      {
        rlog: 'p_resp_code_404',
        rlog_message: expect.objectContaining({
          status: 404,
          url: '/x',
          reqId: 'r',
          data: '{"a":1}',
        }),
      },
    ],
    { ok: false, status: 404 },
  ],
  [
    'an expected refusal',
    '/api/v1/user/info',
    () => ({ status: 404, data: '' }),
    ['p_resp_code_404'],
    { ok: false, status: 404 },
  ],
  [
    'no answer',
    '/x',
    loseAnswer,
    ['p_network_error', expect.objectContaining({ rlog: 'p_network_error' })],
    { ok: false, status: 0, response: null },
  ],
])('counts %s and gives it as a record', async (_name, url, answer, statistic, expected) => {
  const { getRestProxy } = await start();
  page.network.answerWith(answer);
  // There is no `catch` here: the proxy resolves for failures too, and `ok` tells them apart.
  expect(await getRestProxy().call('p', { url })).toMatchObject(expected);
  expect(page.statistics).toEqual([statistic]);
});

it('gives up what nobody answers, a change later than a query, but no long answer', async () => {
  const { getHttpInstances } = await start({ 'is-retry-network-error-enabled': false });
  // This network stays silent: the promise settles only when the client cancels the request, so
  // whatever ends here was ended by a limit.
  page.network.answerWith(
    ({ cancelToken }) => new Promise((_resolve, reject) => cancelToken?.subscribe(reject)),
  );
  const ended: string[] = [];
  const send = (query: string) =>
    getHttpInstances()
      .graphql.post('/graphql', body(query))
      .catch(({ message }: Error) => ended.push(`${query}: ${message}`));
  void send('mutation Change { a }');
  void send('query Dead { a }');
  await vi.advanceTimersByTimeAsync(20_000);
  // After 20 seconds the query is over and the mutation still waits. The caller reads `Network
  // Error`, as with a lost answer, and nothing of a cancellation.
  expect(ended).toEqual(['query Dead { a }: Network Error']);

  // The network may be slow only.
  void send('query Next { a }');
  // `Next` outlasts the 20 seconds in which `Dead` ended: its limit has grown after that silence.
  await vi.advanceTimersByTimeAsync(30_000);
  const progress = { loaded: 1, bytes: 1, lengthComputable: false };
  // Index 2 is `Next`, as repeats are off and `Dead` was sent once. A first piece of the answer
  // lifts its limit, so it is still running 60 seconds later, when the mutation has ended.
  page.network.sent[2]?.onDownloadProgress?.(progress);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(ended.slice(1)).toEqual(['mutation Change { a }: Network Error']);
});

it('gives up in seconds what is without a word when the network goes, comes back, or is missing', async () => {
  const { getHttpInstances, networkStatus } = await start({ 'is-retry-network-error-enabled': false });
  page.network.answerWith(
    ({ cancelToken }) => new Promise((_resolve, reject) => cancelToken?.subscribe(reject)),
  );
  const ended: string[] = [];
  const send = (query: string) => {
    const { graphql } = getHttpInstances();
    void graphql.post('/graphql', body(query)).catch(() => ended.push(query));
  };
  // The state changes a second after sending, while the request is under way; the next five
  // seconds must be enough to end it.
  const sendAndWait = async (state: 'online' | 'offline', query: string) => {
    send(`mutation ${query}`);
    await vi.advanceTimersByTimeAsync(1000);
    networkStatus.realStatus.setForcedState(state);
    await vi.advanceTimersByTimeAsync(5000);
  };
  await sendAndWait('offline', 'Gone');
  send('query Missing');
  await vi.advanceTimersByTimeAsync(4000);
  await sendAndWait('online', 'Back');
  send('query Slow');
  await vi.advanceTimersByTimeAsync(10_000);
  // `Missing` was sent while offline and ends without a change of state. `Slow` goes out with the
  // network back, and ten silent seconds do not end it.
  expect(ended).toEqual(['mutation Gone', 'query Missing', 'mutation Back']);
});

// The two address book calls get 20 seconds and another call 80. A file has no limit, as its
// upload may take long: `endedAfter` then keeps its initial infinity through the 200 seconds.
it.each<[string, string, unknown, number]>([
  ['a search for people', '/api/v1/ab/smart/suggest?search=a', '{}', 20_000],
  ['all of the address book', '/api/v1/ab/smart?limit=20', '{}', 20_000],
  ['another call', '/notes', '{}', 80_000],
  ['a file', '/create', new Blob(['text']), Number.POSITIVE_INFINITY],
])('waits for the answer to %s no longer than it may take', async (_name, url, data, limitMs) => {
  const { getHttpInstances } = await start();
  page.network.answerWith(
    ({ cancelToken }) => new Promise((_resolve, reject) => cancelToken?.subscribe(reject)),
  );
  let endedAfter = Number.POSITIVE_INFINITY;
  const sentAt = Date.now();
  void getHttpInstances()
    .base.post(url, data)
    .catch(() => {
      endedAfter = Date.now() - sentAt;
    });
  await vi.advanceTimersByTimeAsync(200_000);
  expect(endedAfter).toBe(limitMs);
});

// Only three of the address book's calls may be under way at once; the others wait in the client,
// so that calls such as `/notes` still find a connection.
it('leaves connections to the calendar while the address book is silent', async () => {
  const { getHttpInstances } = await start();
  const { OAUTH_URL } = await import('@/config/constants');
  page.network.answerWith(
    ({ cancelToken }) => new Promise((_resolve, reject) => cancelToken?.subscribe(reject)),
  );
  const post = (path: string) => getHttpInstances().base.post(`${OAUTH_URL}${path}`, '{}').catch(noop);
  for (const text of 'abcde') void post(`/api/v1/ab/smart/suggest?search=${text}`);
  void post('/notes');
  // The last letter of an address stands for its request: `a` to `e` for the searches, `s` for
  // `/notes`.
  const readSent = () => page.network.sent.map(({ url = '' }) => url.slice(-1)).join('');
  await vi.advanceTimersByTimeAsync(19_000);
  // `d` and `e` are held back, while `/notes`, asked for last, has overtaken them.
  expect(readSent()).toBe('abcs');
  await vi.advanceTimersByTimeAsync(1000);
  // At 20 seconds the first three reach their limit, and their failure makes room for `d` and `e`.
  // A place has to be freed by failures too, or the queue would stand still.
  expect(readSent()).toBe('abcsde');
});
