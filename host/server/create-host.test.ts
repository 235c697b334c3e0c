/*
 * Runs the whole host without opening a port and checks it through its HTTP paths: stored texts,
 * page and missing paths, answer order, the journal and the gallery redirect. Each test has a
 * temporary folder of its own that serves as data, page and web folder at once. `start` builds a
 * host over it, `say` posts one bridge message, and `read` asks for a stored text through `say`.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Hono } from 'hono';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ViewMessage } from '../bridge/host-view';
import { createHost } from './create-host';

let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'host-'));
  writeFileSync(join(folder, 'index.html'), '<!doctype html><head><meta charset="utf-8"><script>1</script>');
});

afterEach(() => rmSync(folder, { recursive: true }));

/**
 * A second call within a test gives a new host over the same files, which is how a restart is
 * played.
 */
function start(): Promise<Hono> {
  return createHost({ dataDir: join(folder, 'data'), pageDir: folder, webDir: folder });
}

/**
 * `path` picks the route and with it the form of the body. The post to `messages` carries no
 * document id, so the host skips nothing as a repeat.
 */
function say(app: Hono, path: string, name: string, args: unknown[], session = 'main') {
  const message: ViewMessage = { direction: 'out', name, args, path: 'legacy' };
  return app.request(`/host/bridge/${path}`, {
    method: 'POST',
    headers: { 'x-host-session': session },
    body: JSON.stringify(path === 'answers' ? { view: 'v', message } : { view: 'v', messages: [message] }),
  });
}

async function read(app: Hono, key: string, session?: string): Promise<unknown> {
  const { events } = await (await say(app, 'answers', 'ReadData', [{ key }], session)).json();
  return events[0].payload.data;
}

it("keeps a person's texts over a restart, apart from those of tests", async () => {
  const app = await start();
  await say(app, 'messages', 'StoreDataV2', ['view', 'agenda']);
  await say(app, 'messages', 'StoreData', [{ key: 'view', data: 'day' }], 'some-test');
  expect(await read(app, 'view')).toBe('agenda');
  expect(await read(app, 'view', 'some-test')).toBe('day');

  // Only the main session's text is expected back; the one under `some-test` lives no longer than
  // its host.
  const next = await start();
  expect(await read(next, 'view')).toBe('agenda');
  expect(await read(next, 'view', 'some-test')).toBe('');
  await next.request('/host/control/reset', { method: 'POST' });
  expect(await read(next, 'view')).toBe('');
});

it('answers every path with the document, the bridge before its first script', async () => {
  const app = await start();
  for (const path of ['/', '/week/2026/12/26', '/create?title=x', '/a/b.c']) {
    const response = await app.request(path);
    expect(response.status).toBe(200);
    expect(await response.text()).toContain('<script src="/host/bridge.js"></script><script>1</script>');
  }
  // The last of these has the path `/` like the page itself; its query alone makes it a miss.
  for (const path of [
    '/bundles/calendar-superapp/js/gone.js',
    '/host/api/unknown',
    '/graphql',
    '/?passthrough=1&wv=1',
  ]) {
    expect((await app.request(path)).status).toBe(404);
  }
});

it('answers the second of two calls first', async () => {
  const app = await start();
  const fault = { request: '/host/api', kind: 'reorder', times: 1 };
  await app.request('/host/control/faults', { method: 'POST', body: JSON.stringify(fault) });
  const answered: string[] = [];
  const call = async (name: string) => {
    await app.request('/host/api');
    answered.push(name);
  };
  // Not awaited yet: it is held until the second call has its answer, and with no socket here
  // nothing else would end the wait.
  const first = call('first');
  await call('second');
  // Let go about 50 ms after the second, so it must be awaited before the order is compared.
  await first;
  expect(answered).toEqual(['second', 'first']);
});

it('writes calls down without tokens', async () => {
  const app = await start();
  await app.request('/host/api/calendar/graphql', {
    method: 'POST',
    headers: { authorization: 'Bearer main.secret', 'content-type': 'application/json', 'x-email': 'a@b.cd' },
    body: JSON.stringify({
      operationName: 'FetchEvents',
      variables: { first: 1 },
      query: '{ events { uid } }',
    }),
  });
  await app.request('/host/api/v1/helpers?access_token=secret&email=a@b.cd');
  const entries = await (await app.request('/host/control/journal/request')).json();
  expect(entries).toMatchObject([
    { name: 'FetchEvents', variables: { first: 1 }, headers: { 'x-email': 'a@b.cd' }, status: 403 },
    { name: '/host/api/v1/helpers', variables: { email: 'a@b.cd' } },
  ]);
  // The match above looks only at the fields it lists; this covers the whole entries, for the
  // header's token and the query's alike.
  expect(JSON.stringify(entries)).not.toContain('secret');
});

it('leads to the gallery when its address lacks the slash, without which its files are not found', async () => {
  const answer = await (await start()).request('/host/gallery?section=sign-in');
  expect(answer.headers.get('location')).toBe('/host/gallery/?section=sign-in');
});
