/*
 * Checks how API calls become measures, from the naming of addresses up to the hooks of a real
 * axios client. A timer tree with a recording add-on stands where radars would be made: when a
 * top-level timer ends, its children land in `measures` and its meta in `meta`, and the tests read
 * them right after the call. No network is used, as requests are plain objects or come from a fake
 * adapter.
 */
import axios, { type AxiosAdapter, AxiosError } from 'axios';
import { afterEach, expect, it, vi } from 'vitest';
import { createTimerTree, type TimerMeta } from '../timers/timer-tree';
import { createApiMetrics } from './api-metrics';
import { compactUrl } from './compact-url';
import { addHttpKeeperGqlInterceptor, addHttpKeeperInterceptor } from './http-keeper';
import { combine, responseRpcLike, responseSwaLike } from './status-parsers';

/**
 * Overwritten by each finished call, so an expectation sees only the latest one.
 */
let measures: Record<string, number>;
let meta: TimerMeta | undefined;
const dispatchError = vi.fn();

const system = createTimerTree({
  addons: [
    {
      start() {},
      end(timer) {
        if (timer.parent) return;
        // `createApiMetrics` starts its measures at 0, so a child's end is its value.
        measures = Object.fromEntries((timer.entries ?? []).map(({ name, end = 0 }) => [name, end]));
        meta = timer.meta;
      },
    },
  ],
});
const api = createApiMetrics(system, { parseStatus: combine(responseRpcLike, responseSwaLike) });

const xhr = (fields: object) => ({
  status: 200,
  statusText: 'OK',
  readyState: 4,
  responseText: '',
  ...fields,
});

// Clearing the calls of `dispatchError` lets a test count them from zero. `measures` and `meta`
// are kept.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

it.each([
  ['', 'unk'],
  ['https://a.ru/calendar/graphql/UpdateEventAttendeesDecision', 'clndr_gql_updtvntndsdcsn'],
  ['/calendar/graphql/FetchEvents', 'calendar_gql_fetchevents'],
  ['//a.ru/api/v1/user/12345/events?token=x', 'user_id_events'],
  ['/event/0d1f5a1c-1111-4222-8333-abcdefabcdef/x', 'event_uid_x'],
  ['/cgi-bin/auth', 'pl_auth'],
  ['https://cloud.korvalo.example/x/api//v1/folder/add', 'cloud_folder_add'],
  ['https://thumb.korvalo.example/thumb/xw28/a/b.png', 'thumb_a_b.png'],
])('"%s" is called %s', (url, name) => {
  expect(compactUrl(url)).toBe(name);
});

// Without a duration the value is 1. 3000 bytes lie between 1 and 5 KB, hence `l_5`, and 95
// seconds round up to `s_2m`. The 404 has no `a_` measure because that needs an HTTP status from
// 200 to 299, and the request with status 0 falls back to "unk".
it.each<[string, unknown, Parameters<typeof api>[1], Record<string, number>]>([
  ['a status alone', 404, { duration: 50 }, { 'x-unk-hit': 50, 'x-unk-r_unset': 50, 'x-unk-h_404': 50 }],
  [
    'a slow answer of 3000 bytes',
    { request: xhr({ responseText: 'x'.repeat(3000), responseURL: '/a' }), status: 200 },
    { duration: 95_000 },
    { 'x-a-hit': 95_000, 'x-a-l_5': 3000, 'x-a-h_200': 95_000, 'x-a-a_200': 95_000, 'x-a-s_2m': 95_000 },
  ],
  [
    'an answer that says that it failed',
    { request: xhr({ getResponseHeader: () => '600000' }), data: { status: 500, body: '' }, status: 200 },
    { url: '/a' },
    { 'x-a-hit': 1, 'x-a-l_max': 600_000, 'x-a-h_200': 1, 'x-a-a_500': 1, 'status-a_5xx': 1 },
  ],
  [
    'a lost connection',
    xhr({ status: 0 }),
    { url: '/a', error: new TypeError('x') },
    { 'x-a-hit': 1, 'x-a-h_unk': 1, 'x-a-e_TypeError': 1 },
  ],
  [
    'a fetched answer',
    { ok: true, status: 503, url: '/b' },
    {},
    { 'x-b-hit': 1, 'x-b-h_503': 1, 'status-h_5xx': 1 },
  ],
])('measures %s', (_name, subject, options, expected) => {
  api(subject, options);
  expect(measures).toEqual(expected);
});

it('reports server errors with what helps to find them, and no secret', () => {
  vi.stubGlobal('coreLogger', { dispatchError });
  const getResponseHeader = (name: string) => (name === 'x-request-id' ? 'r1' : null);
  const request = xhr({
    status: 503,
    statusText: 'Service Unavailable',
    responseText: 'x'.repeat(200),
    getResponseHeader,
  });
  // Two kinds of failure: here HTTP itself fails, while in the next call HTTP says 200 and only
  // the answer holds a 500. The two messages below differ accordingly.
  api({ request, status: 503 }, { log5XX: true, url: '/a?access_token=secret' });
  api({ request: xhr({}), data: { status: 500, body: '' } }, { log5XX: true, url: '/a' });
  expect(dispatchError.mock.calls.map(([error]) => error.message)).toEqual([
    '[HTTP] 503 Service Unavailable',
    '[API] 500 ([HTTP] 200 OK)',
  ]);
  // The 200 characters of the answer must arrive cut to 140.
  expect(dispatchError.mock.calls[0]?.slice(1)).toEqual([
    expect.objectContaining({ sender: 'api', status: 503, response: 'x'.repeat(140) }),
    { tag: 'api', category: '5XX', silent: true, log: true },
  ]);
  // Without `log5XX` no error is dispatched, yet the failed call still carries its details in
  // `meta`, with the token cut out of the address.
  api({ request, status: 503 }, { url: '/a?access_token=secret' });
  expect(meta?.dwh).toEqual({ url: '/a?access_token=<<CUT>>', status: 503, apiStatus: 503 });

  // A parser that throws must not break the call: its error is logged, and `apiStatus` stays at
  // the HTTP status.
  const broken = createApiMetrics(system, {
    parseStatus() {
      throw new Error('parser');
    },
  });
  // The subject holds a header that must not reach the log; the exact detail expected below would
  // fail if it did.
  broken({ config: { headers: { authorization: 'secret' } }, status: 200 }, { url: '/b' });
  expect(dispatchError).toHaveBeenLastCalledWith(
    new Error('parser'),
    { url: '/b', status: 200, apiStatus: 200 },
    { category: 'api', tag: 'core' },
  );
});

it('feeds on the hooks of the HTTP client, which change neither answers nor failures', async () => {
  vi.stubGlobal('coreKeeper', { api });
  // Only `performance` is faked, so promises and ordinary timers run as usual.
  vi.useFakeTimers({ toFake: ['performance'] });
  const adapter: AxiosAdapter = async (config) => {
    // Each request takes 40 ms on the faked clock, which is where the 40s below come from.
    vi.advanceTimersByTime(40);
    const request = xhr({ responseURL: config.url });
    if (config.url?.includes('lost'))
      throw new AxiosError('Network Error', 'ERR_NETWORK', config, xhr({ status: 0 }));
    return { config, request, data: { errors: [] }, status: 200, statusText: 'OK', headers: {} };
  };
  const client = axios.create({ adapter });
  // `responseToStatus` gives 400 for an answer of HTTP 200, so the measures show `h_200` beside
  // `a_400`, while the caller still receives 200.
  addHttpKeeperGqlInterceptor(client, { responseToStatus: () => 400, sendOperationNameHeader: false });
  const headers = { 'keeper-gql-op-name': 'FetchEvents' };
  const response = await client.post('/graphql', {}, { headers });
  expect(response).toMatchObject({ status: 200, config: { operationName: 'FetchEvents' } });
  // The header only names the operation for the measures and must be gone from the request.
  expect(response.config.headers.has('keeper-gql-op-name')).toBe(false);
  expect(measures).toEqual({
    ...{ 'x-gql_fetchevents-hit': 40, 'x-gql_fetchevents-h_200': 40, 'x-gql_fetchevents-a_400': 40 },
  });
  await expect(client.post('/lost/graphql', {}, { headers })).rejects.toThrow('Network Error');
  expect(measures).toMatchObject({ 'x-lost_gql_fetchevents-hit': 40 });
  // Emptied first, since leftovers of the lost call would hide whether the next request was
  // measured. It has no operation name and must add nothing.
  measures = {};
  await client.get('/other');
  expect(measures).toEqual({});

  const plain = axios.create({ adapter, baseURL: 'https://a.ru/api' });
  addHttpKeeperInterceptor(plain);
  // The failure must reach the caller unchanged, and the parameter must not show up in the
  // measure's name, which is `x-api_lost`.
  await expect(plain.get('/lost', { params: { access_token: 'secret' } })).rejects.toThrow('Network Error');
  expect(measures).toMatchObject({ 'x-api_lost-hit': 40, 'x-api_lost-h_unk': 40 });
  // `afterEach` does not bring the real clock back, so it happens here.
  vi.useRealTimers();
});
