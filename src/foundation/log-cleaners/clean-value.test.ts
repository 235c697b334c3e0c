/*
 * Feeds records, texts and nested encodings through `cleanValue` with the default cleaners and
 * compares the whole result, so that both a leak and an excessive cut show up. Most cases come
 * from small builders called twice, once with the secret and once with the mark, which proves that
 * everything around the secret is unchanged.
 */
import { expect, it } from 'vitest';
import { cleanValue, defaultLogCleaners } from './index';

it('cuts addresses, cookies and tokens out of what is logged', () => {
  const CUT = '<<CUT>>';
  const clean = (value: unknown) => cleanValue(value, defaultLogCleaners);
  const record = { a: 1 };
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;

  // A matching key covers what lies below it, so `old` is cut although it is a number. Null
  // returns before the cleaners run.
  expect(
    clean({ headers: { 'Set-Cookie': 'a=b', 'x-request-id': '1' }, accessToken: { old: 1, no: null } }),
  ).toEqual({
    headers: { 'Set-Cookie': CUT, 'x-request-id': '1' },
    accessToken: { old: CUT, no: null },
  });
  // An underscore sets "email" off as a part of a name, a capital letter does not; the token names
  // must match whole.
  expect(clean({ user_email: 'a', userEmail: 'b', tokens: 'c' })).toEqual({
    user_email: CUT,
    userEmail: 'b',
    tokens: 'c',
  });
  expect(clean('/p?access_token=abc&x=1&x-email=b c')).toBe(`/p?access_token=${CUT}&x=1&x-email=${CUT} c`);
  // The token's own `%26` becomes `%2526` here, one level deeper than the `%26` that ends the
  // value, so the cut runs past it.
  const inner = encodeURIComponent('/?a=1&token=a%26b&x=1');
  // The mark is inserted unencoded, so the expected text is joined from encoded pieces and the
  // second encoding touches percent signs only.
  const cut = encodeURIComponent('/?a=1&token=').concat(CUT, encodeURIComponent('&x=1'));
  expect(clean([`#path=${inner}&x=1`, encodeURIComponent(inner)])).toEqual([
    `#path=${cut}&x=1`,
    cut.replaceAll('%', '%25'),
  ]);
  expect(clean('{"publicAccessToken":"abc","sharedToken":"abc"}')).toBe(
    `{"publicAccessToken":"${CUT}","sharedToken":"${CUT}"}`,
  );
  expect(clean({ authorization: 'Basic x', note: 'sent Bearer a.b-c and ZuntalToken d' })).toEqual({
    authorization: CUT,
    note: `sent Bearer ${CUT} and ZuntalToken ${CUT}`,
  });
  const link = 'https://a.ru/private/abc.ics?x=1&key=abc';
  const page = (address: string) => `/#/calendar/import/${address}?theme=dark`;
  expect(clean([{ sync: { URL: link }, url: link }, page(encodeURIComponent(link))])).toEqual([
    { sync: { URL: CUT }, url: link },
    page(CUT),
  ]);
  const request = (url: string) => JSON.stringify({ variables: { url, sync: { URL: url } } });
  expect(clean([JSON.parse(request(link)), JSON.stringify([request(link)])])).toEqual([
    JSON.parse(request(CUT)),
    JSON.stringify([request(CUT)]),
  ]);
  const attach = (id: string) => ({ name: 'a.txt', shareID: id, url: `https://a.ru/public/${id}` });
  const attaches = [attach('Ab12/a%20b')];
  expect(clean([attaches, JSON.stringify([JSON.stringify(attaches)])])).toEqual([
    [attach(CUT)],
    JSON.stringify([JSON.stringify([attach(CUT)])]),
  ]);
  // Three rules meet here: the path ending `input.path`, the name `weblink_list` above a list
  // item, and the prefix `cloud:` in a text.
  const downloads = (id: string) => [{ input: { path: id } }, { weblink_list: [id] }, `cloud:${id}`];
  expect(clean(downloads('Ab12/договор'))).toEqual(downloads(CUT));
  expect(clean(JSON.stringify({ input: { path: 'Ab12/договор' } }))).toBe(`{"input":{"path":"${CUT}"}}`);
  const download = (query: string) => `https://a.ru/v1/weblink/get?${query}&x=1`;
  expect(clean(download('id=Ab12%2Fa'))).toBe(download(CUT));
  const store = 'https://store.example/weblink/get/';
  expect(clean(`${store}Ab12/a?x=1`)).toBe(`${store}${CUT}?x=1`);
  const nest = (cookie: string) => {
    const text = JSON.stringify({ cookie, x: 'y' });
    return JSON.stringify({ cookie, text, list: [JSON.stringify({ text })] });
  };
  // Quotes, a backslash and a line break in the cookie gain more escapes with each level of JSON,
  // and the cut must still end at the right quote.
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
