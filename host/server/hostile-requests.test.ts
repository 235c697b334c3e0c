/*
 * Sends one running host the requests that a foreign page or a broken client could send, and
 * checks what comes back: wrong host names and origins, SQL that names another file, return
 * addresses that lead elsewhere, malformed bodies and forged event tokens. The tests share the
 * host started before the first of them. Most checks call its app directly through
 * `host.app.request`, and each expects a plain status or value rather than a crash.
 */
import { existsSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startHost, type TestHost } from '../calendar/testing/start-host';

let host: TestHost;

beforeAll(async () => {
  host = await startHost();
});

afterAll(() => host.end());

/**
 * A string goes out as it is, so '{' arrives as broken JSON and 'null' as JSON that is no object.
 * Everything else is serialized first.
 */
function post(address: string, body: unknown, headers = {}) {
  const text = typeof body === 'string' ? body : JSON.stringify(body);
  return host.app.request(address, { method: 'POST', headers, body: text });
}

const toMessage = (name: string, ...args: unknown[]) => ({ direction: 'out', path: 'legacy', name, args });

// The columns are address, Origin header and status. 'null' is text, so it is sent as a header,
// while undefined sends none. Port 3000 against 8080 is already another origin. The last row
// passes the origin check, because its path is under neither control nor bridge, and gets 400 for
// the empty body.
it.each([
  ['http://evil.example/host/control/token', undefined, 403],
  ['http://localhost.evil.example/host/api/calendar/graphql', undefined, 403],
  ['http://localhost:8080/host/control/token', 'https://evil.example', 403],
  ['http://localhost:8080/host/bridge/answers', 'null', 403],
  ['http://localhost:8080/host/control/token', 'http://localhost:3000', 403],
  ['http://localhost:8080/host/control/token', 'http://localhost:8080', 200],
  ['http://127.0.0.1:8080/host/control/token', undefined, 200],
  ['http://localhost:8080/host/api/calendar/graphql', 'https://client.example', 400],
])('%s from %s is answered with %i', async (address, origin, status) => {
  expect((await post(address, {}, origin ? { origin } : {})).status).toBe(status);
});

it.each([
  "ATTACH 'FILE' AS other",
  "; /* a */ -- b\n attach database 'FILE' as y",
  "VACUUM main INTO 'FILE'",
])('lets no SQL reach another file: %s', async (statement) => {
  // The process id keeps test runs that share the temporary folder apart.
  const file = join(tmpdir(), `reached-${process.pid}.db`);
  const query = statement.replace('FILE', file);
  const message = toMessage('DB::ExecuteQueryNoTransaction', { mode: 'readwrite', query });
  const { result } = await (await post('/host/bridge/answers', { view: 'v', message })).json();
  // Both halves count: an error alone could still come after the file was created.
  expect([result.isError, existsSync(file)]).toEqual([true, false]);
});

// '/.//evil.example' resolves to the path '//evil.example', which a browser would read as another
// host, so it has to end at '/'.
it.each([
  ['/agenda?a=1#b', '/agenda?a=1#b'],
  ['http://localhost:8080/#/inbox', '/#/inbox'],
  ['x:javascript:alert(1)', '/'],
  ['x:https://evil.example/', '/'],
  ['//', '/'],
  ['/.//evil.example', '/'],
])('leads back from %s to %s', async (address, path) => {
  const page = await host.app.request(`/user/2-step-auth/enable?returnUrl=${encodeURIComponent(address)}`);
  expect(await page.text()).toContain(`href="${path}"`);
});

// `{ toString: null }` is valid JSON, yet turning it into a string throws a TypeError.
it.each([
  ['/host/bridge/messages', '{'],
  ['/host/bridge/messages', { view: 'v', messages: [null] }],
  ['/host/bridge/messages', { view: 'v', messages: [toMessage('StoreData', { key: { toString: null } })] }],
  ['/host/bridge/answers', { view: 'v' }],
  ['/host/control/faults', 'null'],
  ['/host/control/calendar/as/a@b.ru', { query: 1 }],
])('takes a malformed body for %s as the sender’s fault', async (address, body) => {
  expect((await post(address, body)).status).toBe(400);
});

it('outlives a malformed message that is delayed', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  await host.control('faults', { message: 'StoreData', kind: 'delay', value: 1, times: 1 });
  const messages = [toMessage('StoreData', { key: { toString: null } })];
  await post('/host/bridge/messages', { view: 'v', messages });
  // The failure comes after the answer was sent, so the log is the only place to wait for it.
  await vi.waitFor(() => expect(logged).toHaveBeenCalledOnce());
});

it('reads an event by the token of its letter, and by no forged one', async () => {
  const { events } = await host.ask(
    '{ events(from: "2024-03-06T00:00:00Z", to: "2024-03-07T00:00:00Z") { uid ampToken } }',
  );
  const read = async (token: string) => {
    const address = `/host/api/calendar/graphql?ampToken=${token}`;
    return (await (await post(address, { query: '{ ampEvent { uid } }' })).json()).data?.ampEvent ?? null;
  };
  // A token is content and signature joined by a dot. The test needs two events in that day, to
  // pair the content of one with the signature of the other.
  const [content, signature] = events[0].ampToken.split('.');
  const [otherContent] = events[1].ampToken.split('.');
  expect(await read(events[0].ampToken)).toEqual({ uid: events[0].uid });
  expect([await read(content), await read(`${otherContent}.${signature}`)]).toEqual([null, null]);
});
