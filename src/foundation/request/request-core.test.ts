import axios from 'axios';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { plexolog } from './log/plexolog';
import { request } from './request';
import { createTestNetwork, jsonAnswer, type TestNetwork } from './testing/test-network';

let network: TestNetwork;
const ownAdapter = axios.defaults.adapter;

// A new network per test makes `sent` start empty, which the checks on `sent[0]` and on its length
// rely on.
beforeEach(() => {
  network = createTestNetwork();
  axios.defaults.adapter = network.adapter;
});

afterEach(() => {
  axios.defaults.adapter = ownAdapter;
  request.mock.clear();
  // Left on, safe mode would send the POSTs of later tests through the queue.
  request.setup('safeMode', false);
  plexolog.reset();
});

/**
 * Turns a rejection into a plain value to inspect. `expect.fail` sits in the first handler of the
 * same `then`, so its throw is not taken for the expected reason and still fails the test.
 */
const failureOf = (promise: PromiseLike<unknown>) =>
  Promise.resolve(promise).then(
    () => expect.fail('did not fail'),
    (reason: unknown) => reason,
  );

it('decodes the answer and tells how the exchange went', async () => {
  network.answerWith(() => ({
    headers: { 'content-type': 'application/json', 'x-host': 'h1', 'x-korvalo-request-id': 'r1' },
    data: '{"token":"t"}',
  }));
  const answer = await request.post('/api/x', { a: [1, 2], b: '' });

  expect(answer.body).toEqual({ token: 't' });
  expect(answer.get('body.token')).toBe('t');
  expect(answer).toMatchObject({ status: 200, requestID: 'r1', host: 'h1', error: null, pending: false });
  // The list becomes repeated `a[]` pairs, and the empty `b` is written as a bare name without
  // "=".
  expect(network.sent[0]).toMatchObject({ url: '/api/x', method: 'post', data: 'a[]=1&a[]=2&b' });
  expect(network.sent[0]?.headers.get('X-Request-Id')).toBe(answer.uuid);
});

it.each([
  ['an HTTP error', { status: 404, data: 'gone' }, {}, { status: 404, responseText: 'gone', error: /404/ }],
  [
    'a text that is no JSON',
    { data: '<html>' },
    { dataType: 'json' },
    { status: 200, error: /^parsererror$/ },
  ],
  [
    'a custom transport',
    { data: '' },
    { transport: (_c: unknown, cb: (a: { status: number }) => void) => cb({ status: 500 }) },
    { status: 500, error: /500/ },
  ],
])('fails with the request for %s', async (_name, answer, options, expected) => {
  network.answerWith(() => answer);
  const failed = await failureOf(request('/api/x', {}, options));
  // The later `error` key replaces the pattern from the table with a matcher, since a RegExp would
  // not equal the error text.
  expect(failed).toMatchObject({ ...expected, error: expect.stringMatching(expected.error) });
});

it('ends with the reason when it takes too long or is aborted', async () => {
  // The answer never comes, so only the timeout or the abort can end these requests.
  network.answerWith(() => new Promise(() => undefined));
  const controller = new AbortController();
  const aborted = request('/api/b', {}, { signal: controller.signal });
  controller.abort('changed my mind');

  expect(await failureOf(request('/api/a', {}, { timeout: 10 }))).toMatchObject({
    status: 0,
    error: 'timeout',
  });
  expect(await failureOf(aborted)).toMatchObject({ status: 0, error: 'changed my mind', aborted: true });
});

it('shares equal reads while they are on their way', async () => {
  const first = request.get('/api/x', { q: 1 });
  expect(request.get('/api/x', { q: 1 })).toBe(first);
  expect(request.get('/api/x', { q: 2 })).not.toBe(first);
  await first;
  expect(request.get('/api/x', { q: 1 })).not.toBe(first);
  // A GET carries its data as params, and without the `cache` option a changing number is added
  // under `_`.
  expect(network.sent[0]?.params).toEqual({ q: 1, _: expect.any(Number) });
});

it('spares others the abort of an equal read', async () => {
  const controller = new AbortController();
  const aborted = failureOf(request.get('/api/x', {}, { signal: controller.signal }));
  const other = request.get('/api/x', {});
  controller.abort();
  expect(await aborted).toMatchObject({ aborted: true });
  expect(await other).toMatchObject({ status: 200 });

  const given = request.get('/api/x', {});
  given.abort();
  // Asked for in the same turn as the abort, before `given` has settled, and it still must not
  // join the dying exchange.
  const again = request.get('/api/x', {});
  expect(await failureOf(given)).toMatchObject({ error: 'abort' });
  expect(await again).toMatchObject({ status: 200 });
});

it('names the type of the form that it sends, whatever the method', async () => {
  await request('/api/x', { id: 1 }, { type: 'DELETE' });
  // Only a GET puts its data in the params; a DELETE sends it as the body.
  expect(network.sent[0]).toMatchObject({ method: 'delete', data: 'id=1' });
  expect(network.sent[0]?.headers.getContentType()).toBe('application/x-www-form-urlencoded');
});

it('sends what a batch callback asks for as one request and deals the answers out', async () => {
  network.answerWith(() => jsonAnswer([{ id: 1 }, { error: 'no', data: 'why' }]));
  const answers = await request.batch(() => [
    request('/one', { a: 1 }),
    request('/two').catch((reason) => reason),
    request('/three').catch((reason) => reason),
  ]);
  // The batch resolves to what its callback returned, here a list whose members still have to be
  // awaited one by one.
  const [one, two, three] = await Promise.all(answers);

  expect(network.sent).toHaveLength(1);
  expect(network.sent[0]?.url).toBe('/batch');
  expect(one).toMatchObject({ body: { id: 1 }, batched: true });
  expect(two).toMatchObject({ error: 'no' });
  // The server left this one out: it must not look like an empty success.
  expect(three).toMatchObject({ error: 'batch-answer-missing' });
});

it('ends every request of a failed batch, and sends nothing for an empty one', async () => {
  network.answerWith(() => ({ status: 500, data: '' }));
  // The batch rejects, so the callback's return value is lost and the member's outcome has to be
  // carried out through a variable.
  let member: PromiseLike<unknown> = Promise.resolve();
  const failedBatch = failureOf(
    request.batch(() => {
      member = failureOf(request('/one'));
    }),
  );
  expect(await failedBatch).toMatchObject({ status: 500 });
  // The member's error is the failed batch request itself, recognised by its url.
  expect(await member).toMatchObject({ status: 500, error: expect.objectContaining({ url: '/batch' }) });
  await expect(request.batch(() => 'nothing')).resolves.toBe('nothing');
  expect(network.sent).toHaveLength(1);
});

it('sends writes one after the other in safe mode, neighbouring reads together', async () => {
  request.setup('safeMode', true);
  const open: (() => void)[] = [];
  // Holds back the answers: `open[0]` releases the first exchange sent, `open[1]` the second.
  network.answerWith(() => new Promise((resolve) => open.push(() => resolve({ data: '' }))));
  const all = [request.post('/1'), request.post('/2'), request.get('/3'), request.get('/4')];
  const urls = () => network.sent.map(({ url }) => url);

  // The exact list matters: had "/2" gone out along with "/1", this would never match.
  await vi.waitFor(() => expect(urls()).toEqual(['/1']));
  open[0]?.();
  await vi.waitFor(() => expect(urls()).toEqual(['/1', '/2']));
  open[1]?.();
  await vi.waitFor(() => expect(urls()).toEqual(['/1', '/2', '/3', '/4']));
  // Resolving the first two again has no effect; this releases the reads.
  for (const answer of open) answer();
  await Promise.all(all);
});

it('takes the outcome of a retry that an error listener starts', async () => {
  network.answerWith(() => (network.sent.length < 2 ? { status: 500, data: '' } : { data: 'fine' }));
  // Without a wait the same object is sent again at once, and the returned promise becomes the
  // event's result, which `end` then follows.
  const retry = (_event: unknown, failed: { retry: (wait: undefined, isInPlace: boolean) => unknown }) =>
    failed.retry(undefined, true);
  request.on('error', retry);
  try {
    expect(await request('/api/x')).toMatchObject({ body: 'fine', retries: 0 });
    network.answerWith(() => ({ status: 500, data: '' }));
    expect(await failureOf(request('/api/x'))).toMatchObject({ status: 500 });
    // Two exchanges per request: with one retry allowed, the second failure finds none left and
    // `retry` rejects, which ends the request.
    expect(network.sent).toHaveLength(4);
  } finally {
    request.off('error', retry);
  }
});

it('does not repeat a request that was aborted while it waited for its retry', async () => {
  const controller = new AbortController();
  network.answerWith(() => ({ status: 500, data: '' }));
  const failed = request('/api/x', {}, { signal: controller.signal });
  await failureOf(failed);
  const retried = failureOf(failed.retry(Promise.resolve(), true));
  // The request has already ended, so `abort` would do nothing; `retry` looks at the signal itself
  // after the wait, and the status stays 500 from the first exchange.
  controller.abort();
  expect(await retried).toMatchObject({ status: 500, aborted: true });
  expect(network.sent).toHaveLength(1);
});

it('reloads the page for a Wi-Fi login page unless a listener prevents it', async () => {
  const reload = vi.fn();
  request.setup('locationReload', reload);
  // The page is no JSON, which gives "parsererror", and its refresh tag then turns that into
  // "losswifiauth". The upper-case tag shows that case is ignored.
  network.answerWith(() => ({ data: '<html><META http-equiv="refresh" content="0; url=//wifi">' }));
  expect(await failureOf(request('/api/x', {}, { dataType: 'json' }))).toMatchObject({
    error: 'losswifiauth',
  });
  expect(reload).toHaveBeenCalledTimes(1);

  // Preventing the default skips only the reload; the request still fails, and the count stays at
  // 1.
  request.one('losswifiauth', (event: { preventDefault: () => void }) => event.preventDefault());
  await failureOf(request('/api/x', {}, { dataType: 'json' }));
  expect(reload).toHaveBeenCalledTimes(1);
});

it('keeps tokens, sessions and addresses out of the log', async () => {
  const data = { token: 'SECRET', session: 'SECRET', email: 'SECRET', q: 'seen' };
  await request('/api/x?access_token=SECRET', data, { headers: { 'X-Csrf-Token': 'SECRET' } });
  network.answerWith(() => jsonAnswer([{}], 500));
  await failureOf(request.batch(() => void failureOf(request('/api/y', data))));

  const log = plexolog.serialize();
  // Proves that the request data did reach the log, so the missing secret below is not just an
  // empty log.
  expect(log).toContain('seen');
  expect(log).toContain('[[request:done]]');
  expect(log).not.toContain('SECRET');
});

it('answers from test definitions and lets other requests through', async () => {
  request.mock({ url: '/api/*/info', type: 'GET', data: { id: 5 }, response: () => 'mocked' });
  request.mock.once({ url: '/once', status: 500, responseText: '' });
  expect((await request.get('/api/v1/info', { id: 5 })).body).toBe('mocked');
  // The id differs from the definition's data, so the request reaches the network and gets its
  // empty default answer.
  expect((await request.get('/api/v1/info', { id: 6 })).body).toBe('');
  expect(await failureOf(request('/once'))).toMatchObject({ status: 500 });
  // The definition was used up by the request before, so this one goes to the network.
  expect((await request('/once')).status).toBe(200);
});
