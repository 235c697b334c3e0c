/*
 * Drives the whole host in memory through `app.request`, so no port is opened and nothing needs a
 * running server. Each test gets a new host over its own temporary folder, and state such as
 * remembered hints or refused tokens cannot leak into the next one. Calls go the way the page
 * sends them: `getToken` asks the bridge for a token, and `call` posts it along with the form
 * fields.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Hono } from 'hono';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { REGION_MOSCOW } from '../calendar/world/regions';
import { createHost } from '../server/create-host';

let folder: string;
let app: Hono;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'mail-api-'));
  // The data directory lies inside the temporary folder, so the one recursive removal after the
  // test clears it too.
  app = await createHost({ dataDir: join(folder, 'data'), pageDir: folder, webDir: folder });
});

afterEach(() => rmSync(folder, { recursive: true }));

async function getToken(): Promise<string> {
  const message = { direction: 'out', name: 'RefreshOauthToken', args: [], path: 'legacy' };
  const body = JSON.stringify({ view: 'v', message });
  // The answer to a bridge message comes back as a list of events, and the token is the payload of
  // the first.
  const { events } = await (await app.request('/host/bridge/answers', { method: 'POST', body })).json();
  return events[0].payload;
}

/** As the page sends: a form in which lists and records are JSON text. */
async function call(path: string, fields: Record<string, unknown> = {}, token?: string) {
  // The token is spread in last, so a field named `access_token` could not displace it. Strings go
  // as they are, while other values become JSON text: `['459']` is sent as `["459"]`. Without a
  // given token a new one is requested for this call.
  const texts = Object.entries({ ...fields, access_token: token ?? (await getToken()) }).map(
    ([name, value]) => [name, typeof value === 'string' ? value : JSON.stringify(value)],
  );
  const response = await app.request(`/host/api/api/v1/${path}`, {
    method: 'POST',
    body: new URLSearchParams(texts),
  });
  // This is the parsed answer, whose `status` field carries the result of the call. A refused
  // token shows up here as 403 in the JSON, not as the HTTP status.
  return response.json();
}

it('takes only a token that is good', async () => {
  const token = await getToken();
  expect(await call('helpers', {}, token)).toMatchObject({ status: 200 });
  await app.request('/host/control/refused-tokens', { method: 'POST', body: '{}' });
  // The same token that worked a moment ago is sent again, since a new one from `getToken` would
  // not show that the old one is refused.
  expect(await call('helpers', {}, token)).toEqual({ status: 403, body: 'token' });

  const fault = JSON.stringify({ message: 'RefreshOauthToken', kind: 'expired', times: 1 });
  await app.request('/host/control/faults', { method: 'POST', body: fault });
  // The calls are awaited one after the other and each asks for its own token. The fault is set
  // for one time, so it spoils the first token and the second call succeeds.
  expect([await call('helpers'), await call('helpers')]).toMatchObject([{ status: 403 }, { status: 200 }]);
});

it('remembers what the user has seen', async () => {
  const update = { state: false, count: { show: true } };
  expect(await call('helpers/update', { index: '466', update })).toMatchObject({
    body: { index: '466', state: false, count: { show: 1, close: 0 } },
  });
  await call('helpers/remove', { indexes: ['459'] });
  // `toMatchObject` demands equal array lengths, so this also proves that 459 is gone, not merely
  // that 466 is present.
  expect((await call('helpers')).body).toMatchObject([{ index: '466', state: false }]);
});

it.each([
  ['users/not_exists', { emails: ['a@korvalo.example', 'b@mail.example'] }, { emails: ['b@mail.example'] }],
  ['ab/smart?limit=1&simple=true', {}, { contacts: [{ display_name: 'Анна Белова' }] }],
  [
    'ab/smart?limit=1&simple=false',
    {},
    { addressbook: { total: 50 }, contacts: [{ flags: {} }], labels: {} },
  ],
  [`ab/smart/suggest?search=${encodeURIComponent('кры оль')}`, {}, { contacts: [{ nick: 'olga.krylova' }] }],
])('answers %s', async (path, fields, body) => {
  expect(await call(path, fields)).toMatchObject({ status: 200, body });
});

it('finds cities with their country', async () => {
  const lookup = await (await app.request(`/host/portal/RegionLookup?ids=[${REGION_MOSCOW}]`)).json();
  // Both the city and its country sit in a single record inside the list; the match names just the
  // city and tolerates the other key.
  expect(lookup.data.regions).toMatchObject([{ [REGION_MOSCOW]: { cityName: 'Москва', parentId: '24' } }]);
  const suggest = await app.request(`/host/portal/RegionSuggest?q=${encodeURIComponent('мос')}`);
  expect(Object.keys((await suggest.json()).regions)).toEqual([String(REGION_MOSCOW), '24']);
});
