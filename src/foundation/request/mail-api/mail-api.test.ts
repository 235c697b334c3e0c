/*
 * Tests the mail client against a fake network: addresses, account parameters, envelope statuses,
 * repeated requests and answers that clash with the request's own members. The fake adapter goes
 * into axios's global defaults before each test, and the earlier one is put back afterwards. The
 * list of sent requests is what the tests inspect and, in one of them, also what picks the answer.
 */
import axios from 'axios';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { createTestNetwork, jsonAnswer, type TestNetwork } from '../testing/test-network';
import { MailApi } from './mail-api';

let network: TestNetwork;
const ownAdapter = axios.defaults.adapter;

beforeEach(() => {
  network = createTestNetwork();
  axios.defaults.adapter = network.adapter;
});

afterEach(() => {
  axios.defaults.adapter = ownAdapter;
});

const lastSent = () => new URLSearchParams(String(network.sent[network.sent.length - 1]?.data));

it.each([
  ['users/not_exists', {}, '//h/api/v1/users/not_exists'],
  ['v2//users', {}, '//h/api/v2/users'],
  ['//other//x', {}, '//other/x'],
  ['HTTPS://other//x', {}, 'HTTPS://other//x'],
  ['users', { apiBaseUrl: '/base/' }, '/base/users'],
  ['/base/users', { apiBaseUrl: '/base/' }, '/base/users'],
])('finds the address of %s', (path, settings, expected) => {
  expect(new MailApi({ baseUrl: '//h/api', ...settings }).normalizeUrl(path)).toBe(expected);
});

it('adds the account to each request and keeps the session that it is given', async () => {
  const api = new MailApi({ email: 'a@b.ru', token: 'T' });
  network.answerWith(() => jsonAnswer({ status: 200, body: [], session: 'S', last_modified: 7 }));
  const answer = await api.call('x', { email: 'own@b.ru' }, { type: 'DELETE' });

  expect(network.sent[0]?.method).toBe('post');
  // The call's own e-mail wins over the account's, the empty session is left out, and htmlencoded
  // goes along although it is false.
  expect(Object.fromEntries(lastSent())).toEqual({ email: 'own@b.ru', token: 'T', htmlencoded: 'false' });
  expect(answer).toMatchObject({ lastModified: 7, statusName: 'ok', body: [] });
  await api.call('x');
  expect(lastSent().get('session')).toBe('S');
  expect(api.addXEmail('/a?b=1')).toBe('/a?b=1&x-email=a%40b.ru');
});

it('fails by the status of the envelope, and lets a handler repeat the request', async () => {
  const api = new MailApi();
  // Just the second request since the list was last emptied succeeds: the first gets 403 and the
  // handler's repeat gets 'in'.
  network.answerWith(() =>
    network.sent.length === 2
      ? jsonAnswer({ status: 200, body: 'in' })
      : jsonAnswer({ status: '403', body: 'token' }),
  );
  const failed = api.call('x');
  await expect(failed).rejects.toMatchObject({
    status: 403,
    statusName: 'denied',
    body: 'token',
    httpStatus: 200,
  });
  expect([failed.is('denied:token'), failed.is('denied:user'), failed.is('notfound')]).toEqual([
    true,
    false,
    false,
  ]);

  api.attachErrorHandler({ status: 'denied:token', process: () => Promise.resolve() });
  network.sent.length = 0;
  expect((await api.call('x')).body).toBe('in');
  network.sent.length = 0;
  // Without handlers nothing is sent again, so the first request's 403 stands.
  await expect(api.call('x', {}, { skipErrorHandlers: true })).rejects.toMatchObject({ status: 403 });
});

it('does not let an answer change how the request works', async () => {
  // The nulls for options and end must not replace the request's own members, while extra_field is
  // still taken over as extraField.
  network.answerWith(() => jsonAnswer({ status: 200, body: 1, options: null, end: null, extra_field: 2 }));
  const made = new MailApi().call('x');
  expect(await made).toMatchObject({ body: 1, extraField: 2, options: { type: 'POST' } });
  expect(typeof made.end).toBe('function');
});
