import { expect, it } from 'vitest';
import {
  buildUrl,
  cleanValue,
  compactParams,
  createUuid,
  defaultLogCleaners,
  isValidEmail,
  omitTypename,
  trimString,
} from './index';

it('builds addresses from what has a value', () => {
  const params = { a: '', b: null, n: 0, t: 'x y&', d: new Date(0), o: { k: 1 } };
  expect(buildUrl('/p', params)).toBe('/p?n=0&t=x%20y%26&d=1970-01-01T00%3A00%3A00.000Z&o=%7B%22k%22%3A1%7D');
  expect(buildUrl('/p', { a: undefined })).toBe('/p');
  expect(compactParams({ a: 'x', b: null, c: undefined })).toEqual({ a: 'x' });
});

it('cuts long texts and says how long they were', () => {
  expect(trimString('x'.repeat(300))).toBe(`${'x'.repeat(256)}... [TRIMMED: 300 chars]`);
  expect(trimString('abc', 3)).toBe('abc');
  expect(trimString('abc', 2, { tail: () => '~' })).toBe('ab~');
});

it.each([
  ['a@b.ru', true],
  ['a@b.c', false],
  [`a@b.${'c'.repeat(11)}`, false],
  ['a b@c.ru', false],
  ['', false],
])('tests the address %s', (address, expected) => {
  expect(isValidEmail(address)).toBe(expected);
});

it('leaves type names out at every depth', () => {
  const date = new Date(0);
  const event = { __typename: 'Event', list: [{ __typename: 'User', date }] };
  expect(omitTypename(event)).toEqual({ list: [{ date }] });
});

it('makes version 4 ids', () => {
  expect(createUuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
});

it('cuts addresses, cookies and tokens out of what is logged', () => {
  const CUT = '<<CUT>>';
  const clean = (value: unknown) => cleanValue(value, defaultLogCleaners);
  const record = { a: 1 };
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;

  expect(
    clean({ headers: { 'Set-Cookie': 'a=b', 'x-request-id': '1' }, accessToken: { old: 1, no: null } }),
  ).toEqual({
    headers: { 'Set-Cookie': CUT, 'x-request-id': '1' },
    accessToken: { old: CUT, no: null },
  });
  expect(clean({ user_email: 'a', userEmail: 'b', tokens: 'c' })).toEqual({
    user_email: CUT,
    userEmail: 'b',
    tokens: 'c',
  });
  expect(clean('/p?access_token=abc&x=1&x-email=b c')).toBe(`/p?access_token=${CUT}&x=1&x-email=${CUT} c`);
  expect(clean({ authorization: 'Basic x', note: 'sent Bearer a.b-c and ZuntalToken d' })).toEqual({
    authorization: CUT,
    note: `sent Bearer ${CUT} and ZuntalToken ${CUT}`,
  });
  const nest = (cookie: string) => {
    const text = JSON.stringify({ cookie, x: 'y' });
    return JSON.stringify({ cookie, text, list: [JSON.stringify({ text })] });
  };
  expect(clean(nest('a="b\\"; c\n'))).toBe(nest(CUT));
  // Written as JSON these would show themselves whole.
  expect(
    clean([new URL('https://a.ru/?token=abc'), Object.assign(new Error('no'), { config: 'abc' })]),
  ).toEqual([`https://a.ru/?token=${CUT}`, { name: 'Error', message: 'no', stack: expect.any(String) }]);
  expect(clean([record, record, cycle])).toEqual([
    record,
    '[object Object](cycle)',
    { self: '[object Object](cycle)' },
  ]);
  expect(clean(globalThis)).toBe(Object.prototype.toString.call(globalThis));
});
