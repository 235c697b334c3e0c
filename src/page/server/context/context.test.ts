import { expect, it, vi } from 'vitest';
import { env, parseQueryString, setParvoContextData, utils } from '.';

it('reads safely and unsafely', () => {
  const context = setParvoContextData({ GET_a: '<&"', RAW_GET_a: '%3C', __HEADER_X_A: "'", Count: 5 });
  expect([context.getQueryParam('a'), context.getUnsafeQueryParam('a')]).toEqual(['&lt;&amp;&#34;', '%3C']);
  expect([context.getHeader('x-a'), context.get('Count'), context.get('toString')]).toEqual([
    '&#39;',
    5,
    undefined,
  ]);
  expect({ ...parseQueryString('a=1&a=2&b=3+4&constructor=5') }).toEqual({
    a: ['1', '2'],
    b: '3 4',
    constructor: '5',
  });
});

it.each([
  [{}, 'No length for parvo array: List'],
  [{ List_Items: 2, List_1_title: 'a' }, 'Invalid value in parvo array: List at index 2'],
])('tells what is wrong with the list in %o', (variables, message) => {
  const config = {
    arrayName: 'List',
    scheme: { title: '' },
    validate: ({ title }: { title: string }) => Boolean(title),
  };
  expect(setParvoContextData(variables).getStructureArray(config)).toEqual({ error: new Error(message) });
});

it('tells once of a broken text, however often it is read', () => {
  const complain = vi.spyOn(console, 'error').mockReturnValue();
  setParvoContextData({ raw_livrac: '{bad', TestServer: 1 });
  expect([env.serverType, env.mode]).toEqual(['test', 'development']);
  expect(complain).toHaveBeenCalledTimes(1);
  complain.mockRestore();
});

it.each([
  ['0', true],
  ['', false],
  [false, false],
])('takes %o for a request of the mobile app: %s', (IsMobileApp, expected) => {
  setParvoContextData({ IsMobileApp });
  expect(env.isMobileApp).toBe(expected);
});

it('finds the sign-in in the domain of the request', () => {
  for (const HOST of ['calendar.other.net', 'calendar.other.net:8443']) {
    setParvoContextData({ HOST });
    expect(utils.getAccountLoginUrl({ backUrl: '/a' })).toBe(
      'https://account.other.example/login?page=%2Fa&allow_external=1',
    );
  }
  for (const HOST of ['10.0.0.1', '10.0.0.1:8443', 'calendar.other.net.:8443', '']) {
    setParvoContextData({ HOST });
    expect(() => utils.host).toThrow('Invalid host');
  }
});
