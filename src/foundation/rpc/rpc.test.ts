import axios from 'axios';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { createTestNetwork, jsonAnswer, type TestNetwork } from '../request/testing/test-network';
import { createMailapiBackend } from './backends/mailapi-backend';
import { createRestBackend } from './backends/rest-backend';
import { createRpc, type RpcOptions } from './create-rpc';
import { mailapiTokenHook } from './hooks/mailapi-token-hook';
import { noSDCHook } from './hooks/no-sdc-hook';
import { type OAuthState, oauthTokenHook } from './hooks/oauth-token-hook';
import { processingHook } from './hooks/processing-hook';
import { isRpcResponse } from './rpc-response';
import { createRpcScopeLogger } from './scope-logger';

const jsonp = vi.hoisted(() => vi.fn());
vi.mock('../request/jsonp', () => ({ loadJsonp: jsonp }));

let network: TestNetwork;
const ownAdapter = axios.defaults.adapter;

beforeEach(() => {
  network = createTestNetwork();
  axios.defaults.adapter = network.adapter;
  jsonp.mockReset();
});

afterEach(() => {
  axios.defaults.adapter = ownAdapter;
});

const createRest = (options: RpcOptions, baseUrl = 'http://localhost:8080/api/') =>
  createRpc(createRestBackend({ timeout: 0 })({ baseUrl }), options);

/** Answers in turn; the last answer stays. */
const answerInTurn = (...answers: [status: number, body: unknown][]) => {
  network.answerWith(() => {
    const [status, body] = answers[Math.min(network.sent.length, answers.length) - 1] ?? [200, null];
    return jsonAnswer(body, status);
  });
};

it.each([
  ['users/not_exists', undefined, 'http://localhost:8080/api/users/not_exists'],
  ['/users//x', undefined, 'http://localhost:8080/api/users/x'],
  ['//other:81/a//:id', { id: 1 }, '//other:81/a//1'],
  ['event/:uid/{part}', { uid: 42, part: 'info' }, 'http://localhost:8080/api/event/42/info'],
  ['event/:uid/info', undefined, 'http://localhost:8080/api/event//info'],
  ['event/:uid', { uid: 'a/b?c#d:e' }, 'http://localhost:8080/api/event/a%2Fb%3Fc%23d%3Ae'],
  ['event/:uid/x', { uid: '..' }, 'http://localhost:8080/api/event/%252E%252E/x'],
  ['list?ids=[:1,{2}]', { 2: 3 }, 'http://localhost:8080/api/list?ids=[:1,{2}]'],
])('addresses %s', (path, data, expected) => {
  expect(createRest({ hooks: [processingHook()] }).url(path, data)).toBe(expected);
});

it('sends paths where the latest matching proxy rule says', () => {
  const client = createRest({
    hooks: [processingHook()],
    proxy: [
      { from: /^a\/(\w+)/, to: 'b/$1' },
      { from: 'a/1', to: 'first' },
      { from: 'a/1', to: 'off', active: false },
      { from: 'a/1', to: 'post', type: 'POST' },
      (path) => path.startsWith('own/') && 'd',
    ],
  });
  expect(client.url('a/1')).toMatch(/\/first$/);
  expect(client.url('a/1', null, 'post')).toMatch(/\/post$/);
  expect(client.url('a/2')).toMatch(/\/b\/2$/);
  expect(client.url({ url: 'own/1' })).toMatch(/\/d$/);
});

it('completes with a success and fails with any other answer', async () => {
  const client = createRest({
    hooks: [processingHook()],
    extraData: { a: 1, x: 1 },
    extraHeaders: { H: '1' },
  });
  answerInTurn([204, null], [404, { why: 'gone' }]);
  await expect(client.get('x', 'b=1&b=2&a=3', { data: { a: 2 } })).resolves.toMatchObject({
    status: 204,
    isOK: true,
  });
  expect(network.sent[0]).toMatchObject({ params: { a: '3', x: 1, b: ['1', '2'] }, headers: { H: '1' } });

  const failure: unknown = await client.put('x').catch((reason: unknown) => reason);
  expect(isRpcResponse(failure, 404) && failure.is('notfound')).toBe(true);
  expect(failure).toMatchObject({ isOK: false, raw: { body: { why: 'gone' } } });

  network.answerWith(() => {
    throw new axios.AxiosError('Network Error');
  });
  await expect(client.post('x')).rejects.toThrow('Network Error');
});

it('opens the envelopes of the mail API, whose payload may look like an envelope itself', async () => {
  const client = createRpc(createMailapiBackend()({ baseUrl: '/api/v1/' }), { hooks: [processingHook()] });
  answerInTurn(
    [200, { status: '200', body: { status: 7, body: 1 }, email: 'a@b.ru' }],
    [200, { status: 403, body: 'no' }],
  );
  await expect(client.call('x', { ids: [1, 2], q: 't' })).resolves.toMatchObject({
    status: 200,
    body: { status: 7, body: 1 },
    email: 'a@b.ru',
  });
  expect(network.sent[0]?.url).toBe('/api/v1/x');
  expect(new URLSearchParams(String(network.sent[0]?.data)).get('ids')).toBe('[1,2]');
  await expect(client.call('x')).rejects.toMatchObject({ status: 403, body: 'no' });
  network.answerWith(() => ({ status: 502, data: '' }));
  await expect(client.call('x')).rejects.toMatchObject({ status: 502, isOK: false });
});

it('keeps tokens out of the log that it hands out', () => {
  const log = createRpcScopeLogger();
  log.scope('call', { data: { token: 'SECRET', q: 'seen' } }).add('send');
  const [call, send] = log.getEntries();
  expect(send?.parent).toBe(call);
  expect(JSON.stringify(send)).toMatch(/^(?!.*SECRET).*seen/);
});

it('asks again while the server is at work', async () => {
  answerInTurn([102, { retry_after: 5 }], [102, null], [200, 'done']);
  const client = createRest({ hooks: [processingHook({ retryAfter: 1 })] });
  await expect(client.get('x')).resolves.toMatchObject({ body: 'done' });
  expect(new Set(network.sent.map((config) => Reflect.get(config, 'id'))).size).toBe(1);
});

describe('renewals', () => {
  const refuse = (body: unknown) => network.answerWith(() => jsonAnswer(body, 403));

  it('asks for one mail API token for all calls that were refused', async () => {
    const tokens = () => network.sent.filter(({ url }) => url?.endsWith('tokens'));
    const isRenewed = ({ data }: { data?: string }) => data?.includes('"token":"new"');
    network.answerWith((config) => {
      if (config.url?.endsWith('tokens')) return jsonAnswer({ token: 'new' });
      return isRenewed(config) ? jsonAnswer('in') : jsonAnswer('token', 403);
    });
    const client = createRest({ hooks: [mailapiTokenHook({ token: 'old', email: 'a@b.ru' })] });
    const answers = await Promise.all([client.call('a'), client.call('b')]);
    expect(answers.map(({ body }) => body)).toEqual(['in', 'in']);
    expect(tokens()).toHaveLength(1);

    // Also when the question for the token is itself refused for its token.
    refuse('token');
    network.sent.length = 0;
    await expect(client.call('a')).rejects.toMatchObject({ status: 403 });
    expect(tokens()).toHaveLength(3);
  });

  it('renews the sign-in cookie, gives up after three failures and starts afresh afterwards', async () => {
    refuse('nosdc');
    jsonp.mockRejectedValue(new Error('offline'));
    const client = createRest({ hooks: [noSDCHook({ url: '//auth/sdc' })] });
    await expect(client.get('x')).rejects.toMatchObject({ status: 403 });
    expect(jsonp).toHaveBeenCalledTimes(3);

    jsonp.mockResolvedValue(true);
    answerInTurn([403, 'nosdc'], [403, 'nosdc'], [403, 'nosdc'], [403, 'nosdc'], [200, 'in']);
    network.sent.length = 0;
    await expect(client.get('x')).resolves.toMatchObject({ body: 'in' });
    expect(jsonp).toHaveBeenCalledTimes(7);
    expect(jsonp.mock.calls[3]?.[0]).toMatch(/^\/\/auth\/sdc\?from=/);

    // A server that refuses every renewed cookie is not asked without end.
    refuse('nosdc');
    await expect(client.get('x')).rejects.toMatchObject({ status: 403 });
  });

  it('gives the third refused OAuth token in a row to the caller, and only that', async () => {
    const provider = vi.fn((callback: (state: OAuthState) => void) => {
      callback({ status: 'connected', access_token: `t${provider.mock.calls.length}` });
    });
    const client = createRest({ hooks: [oauthTokenHook({ provider })] });
    for (let expiry = 0; expiry < 4; expiry += 1) {
      network.sent.length = 0;
      answerInTurn([403, 'token'], [200, 'in']);
      await expect(client.call('x')).resolves.toMatchObject({ body: 'in' });
    }
    expect(String(network.sent[1]?.data)).toContain('t4');
    refuse('user');
    await expect(client.call('x')).rejects.toMatchObject({ status: 403 });
    expect(provider).toHaveBeenCalledTimes(7);
    expect(() => oauthTokenHook()).toThrow('OAuth2 provider not defined');
  });
});
