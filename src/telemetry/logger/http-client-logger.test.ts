/*
 * Runs the interceptor on axios clients with fake adapters and checks what ends up in a silent
 * logger. The first test holds all answers back and releases them in another order; the second
 * rejects a request and then saves the log as a blob.
 */
import axios, { type AxiosAdapter, AxiosError } from 'axios';
import { expect, it } from 'vitest';
import { cleanLogEntry } from './cleaning/clean-log-entries';
import { createLogger } from './create-logger';
import { addHttpClientLoggerInterceptor } from './http-client-logger';
import { createLevelMethods } from './level-methods';
import { saveLogAsBlob } from './save-log-as-blob';

/**
 * The expected answers below lack 'x-other': only the two named headers are logged.
 */
const headers = { 'x-host': 'h1', 'x-request-id': 'r1', 'x-other': 'o' };

function start(adapter: AxiosAdapter) {
  const logger = createLogger({ silent: true }, createLevelMethods);
  const client = axios.create({ adapter });
  addHttpClientLoggerInterceptor(client, { logger });
  return { logger, client };
}

it('logs answers below their own requests, whatever comes first', async () => {
  // One resolver per URL lets the test decide when each request is answered. The URLs must differ,
  // or a later request would replace the resolver of an earlier one.
  const answers = new Map<string | undefined, () => void>();
  const { logger, client } = start(
    (config) =>
      new Promise((resolve) =>
        answers.set(config.url, () => resolve({ config, data: '', status: 200, statusText: '', headers })),
      ),
  );
  // As JSON text, this body is parsed and its members join the logged request, while 'a=1' cannot
  // be parsed and is logged under data.
  const body = JSON.stringify({ operationName: 'FetchEvents', variables: {}, query: '{ a }' });
  const requests = [
    client.post('/api/graphql', body),
    client.get('/user', { params: { a: 1 } }),
    client.post('/x', 'a=1'),
    // Of a file that anybody could open with it.
    client.post('/v1/weblink/download', { path: 'Ab12/a' }),
  ];
  await Promise.resolve().then(() => undefined);
  // '/x' was sent third but is answered first. The poll waits until the adapter has been called,
  // as there is no resolver before that.
  for (const url of ['/x', '/user', '/api/graphql', '/v1/weblink/download']) {
    await expect.poll(() => answers.has(url)).toBe(true);
    answers.get(url)?.();
  }
  await Promise.all(requests);

  const answer = { status: 200, headers: { 'x-host': 'h1', 'x-request-id': 'r1' } };
  // Entries stay in the order of sending, each with its answer as first child; the weblink request
  // is logged without its data.
  expect(logger.entries().map((entry) => [entry.args, entry.entries[0]?.args])).toEqual([
    [
      [
        "[GraphQL] Request 'FetchEvents'",
        { kind: 'gql', url: '/api/graphql', method: 'post', ...JSON.parse(body) },
      ],
      ["[GraphQL] Response 'FetchEvents'", answer],
    ],
    [
      ["[XHR] Request 'get /user'", { kind: 'xhr', url: '/user', method: 'get', params: { a: 1 } }],
      ["[XHR] Response 'get /user'", answer],
    ],
    [
      ["[XHR] Request 'post /x'", { kind: 'xhr', url: '/x', method: 'post', data: 'a=1' }],
      ["[XHR] Response 'post /x'", answer],
    ],
    [
      [
        "[XHR] Request 'post /v1/weblink/download'",
        { kind: 'xhr', url: '/v1/weblink/download', method: 'post' },
      ],
      ["[XHR] Response 'post /v1/weblink/download'", answer],
    ],
  ]);
});

it('passes a failure on, and writes the log as a file', async () => {
  const failure = new AxiosError('Network Error');
  const { logger, client } = start((config) => {
    // The interceptor finds the request's scope through the failure's config; without it no answer
    // would be logged.
    failure.config = config;
    return Promise.reject(failure);
  });
  await expect(client.get('/user?token=abc')).rejects.toBe(failure);
  // No response came, so the status is undefined, yet the entry still lands below its request.
  const [answer] = logger.last()?.entries ?? [];
  expect(answer).toMatchObject({
    level: 'error',
    badge: '❌ ',
    args: [expect.any(String), { status: undefined }],
  });

  const file = saveLogAsBlob({ detail: { a: 1 }, logger, cleaner: cleanLogEntry });
  const text = await file.text();
  expect(file.type).toBe('application/json;charset=utf-8');
  // The text is indented by two spaces and starts with the time.
  expect(text).toMatch(/^\{\n {2}"ts"/);
  expect(JSON.parse(text)).toMatchObject({
    detail: { a: 1 },
    logger: { entries: [{ args: ["[XHR] Request 'get /user?token=<<CUT>>", { kind: 'xhr' }] }] },
  });
});
