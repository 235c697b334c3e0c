/*
 * Pins down how the store reads flag lists and records, decides whether a name is on, and parses
 * values through the typed getters. A fresh store and a cleared `onParseFail` mock precede every
 * test, so no flags or failures carry over. Many value tests go through `withValue`, which imports
 * one entry named "key" and returns the shared store for chaining.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Features, Source } from '.';

let store: Features;
const onParseFail = vi.fn();

beforeEach(() => {
  onParseFail.mockReset();
  store = new Features();
  store.config({ onParseFail });
});

function withValue(value: unknown): Features {
  // Repeated calls within one test replace the value of "key", since a later import wins.
  store.import({ key: value }, Source.Livrac);
  return store;
}

describe('a flag list', () => {
  it('switches flags on and off and gives values', () => {
    store.import('  alpha beta:10:20 -gamma:x ?delta: :: ', Source.GetParam);
    // The token "?delta:" still yields delta, because the name is searched for anywhere in the
    // token, while "::" holds no name and is dropped.
    expect(['alpha', 'beta', 'gamma', 'delta', ''].map(store.has)).toEqual([true, true, false, true, false]);
    expect(store.getAsString('beta')).toBe('10:20');
    // A flag written without a value holds null. It is on, so the getters read that null and do
    // not take the caller's defaults.
    expect([
      store.getAsBoolean('alpha', true),
      store.getAsString('alpha', 'x'),
      store.getAsArray('alpha', ['x']),
    ]).toEqual([false, '', []]);
    expect(store.getAsString('gamma', 'default')).toBe('default');
    // A `menu` keeps the switched-off gamma available, so its stored "x" replaces the default.
    store.extend({ gamma: { menu: true } });
    expect(store.getAsString('gamma', 'default')).toBe('x');
  });

  it('finds no names that only the platform knows', () => {
    expect(store.has('constructor')).toBe(false);
    store.import('__proto__:1', Source.GetParam);
    // "state" is a field of entries, not a flag, and must not be found either.
    expect([store.has('__proto__'), store.has('state')]).toEqual([true, false]);
  });
});

it('the last import of a name wins, and false switches off only from the remote sources', () => {
  store.import({ key: false }, Source.Livrac);
  expect(store.has('key')).toBe(true);
  // From Livrac alone the value false leaves the key on; once Ostrel is among its sources, the
  // same value switches it off.
  store.import({ key: false }, Source.Ostrel);
  expect(store.has('key')).toBe(false);
  store.import('key:1', Source.GetParam);
  expect(store.has('key')).toBe(true);
  expect(store.getSource('key')).toEqual(['getParam', 'ostrel', 'livrac']);
});

it('depends on other flags', () => {
  store.import({ child: 1 }, Source.Livrac);
  store.extend({ child: { depends: ['parent'] } });
  expect(store.has('child')).toBe(false);
  store.import('parent', Source.GetParam);
  expect(store.has('child')).toBe(true);
  store.import('-parent', Source.GetParam);
  // With its parent off, the child's own value 1 is ignored and the default 7 comes back.
  expect(store.getAsInt('child', 7)).toBe(7);
});

it.each([
  ['getAsInt', '12px', 12],
  ['getAsInt', 'abc', Number.NaN],
  ['getAsInt', null, Number.NaN],
  ['getAsInt', '-Infinity', Number.NEGATIVE_INFINITY],
  ['getAsFloat', '1,5', 1.5],
  ['getAsBoolean', 'T', true],
  ['getAsBoolean', 1, true],
  ['getAsBoolean', 'yes', false],
  ['getAsDuration', '30m', 1800],
  ['getAsDuration', '1.5h', 5400],
  ['getAsDuration', '1w', 604_800],
  ['getAsDuration', '45', 45],
  ['getAsDuration', 'abc', 0],
  ['getAsArray', 'a,b,,c', ['a', 'b', '', 'c']],
  ['getAsArray', { 0: 'a', 1: 'b' }, ['a', 'b']],
  ['getAsArray', { a: 'b' }, []],
  ['getAsArray', 5, ['5']],
] as const)('%s of %j is %j', (getter, value, expected) => {
  // `toEqual` takes NaN as equal to NaN, which the number rows need.
  expect(withValue(value)[getter]('key')).toEqual(expected);
});

it('reads JSON, also between quotes, and reports what it cannot read', () => {
  expect(withValue('"[1,2]"').getAsJSON('key', [])).toEqual([1, 2]);
  expect(withValue(true).getAsJSON('key', ['default'])).toEqual(['default']);
  expect(withValue({ a: 1 }).getAsJSONWithDefaults('key', { a: 0, b: 2 })).toEqual({ a: 1, b: 2 });
  expect(onParseFail).not.toHaveBeenCalled();
  expect(withValue('{broken').getAsJSON('key', ['default'])).toEqual(['default']);
  expect(withValue('(').getAsRegExp('key', 'x')).toEqual(/x/);
  // Only the broken JSON and the broken pattern are reported, each under the name of its setting.
  expect(onParseFail.mock.calls.map(([, name]) => name)).toEqual(['key', 'key']);
});

it('an enumeration gives allowed values only', () => {
  withValue('c');
  expect(store.getAsEnum('key', ['a', 'b'], 'a')).toBe('a');
  // Neither the value "c" nor the default "z" is in the list, so nothing is left to return.
  expect(store.getAsEnum('key', ['a', 'b'] as string[], 'z')).toBeNull();
  expect(store.getAsEnum('key', ['c', 'a'], 'a')).toBe('c');
});

it('typed lists read each element or a tuple', () => {
  withValue('1,2,3');
  expect(store.getAsTypedArray('key', store.Int)).toEqual([1, 2, 3]);
  // Two parsers make a tuple of two, and the third element is left out.
  expect(store.getAsTypedArray<unknown>('key', [store.Int, store.String])).toEqual([1, '2']);
  expect(store.getAsTypedArray('absent', store.Int, [0, 0])).toEqual([0, 0]);
});

it('address templates fill in the variables that they know', () => {
  store.setURLConfig({ vars: { host: 'mail.example' } });
  const [host, id, other] = ['host', 'id', 'other'].map((name) => `\${${name}}`);
  withValue(`https://${host}/${id}/\\${host}/${other}\\$`);
  const template = store.getAsURLTemplate('key', { id: store.URLString });
  // The known host and id are filled in, with id encoded; the escaped host and the undescribed
  // other stay as placeholders, and the final "\$" becomes "$".
  expect(template({ id: 'a b/c' })).toBe(`https://mail.example/a%20b%2Fc/${host}/${other}$`);
  expect(store.getAsURL('absent', `https://${host}/`)).toBe('https://mail.example/');
});

it('tells about each import, but not about one from an unknown source', () => {
  const callback = vi.fn();
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
  const unsubscribe = store.onUpdate(callback);
  store.onUpdate(callback);
  store.import(null, Source.Manual);
  // The same callback is registered twice, so one import, even of null, calls it twice.
  expect([store.updateId, callback.mock.calls.length]).toEqual([1, 2]);
  store.import({ key: 1 }, 'elsewhere' as Source);
  expect(consoleError).toHaveBeenCalledWith('Source elsewhere not supported');
  unsubscribe();
  store.import({ key: 1 }, Source.Manual);
  // One unsubscribe removes both registrations, and the rejected import did not raise `updateId`.
  expect([store.updateId, callback.mock.calls.length]).toEqual([2, 2]);
});

it('salted names cannot be found in the list by their plain name', () => {
  store.setFeaturesToSalt(['secret']);
  store.import('secret:1', Source.GetParam);
  expect([store.getAsInt('secret'), 'secret' in store.list]).toEqual([1, false]);
  // Switching off by the plain name must reach the same salted entry.
  store.import('-secret', Source.GetParam);
  expect(store.has('secret')).toBe(false);
});

it('brings marked entries to the front, groups whole', () => {
  const entry = (name: string, more: object = {}) => ({ name, state: false, ...more });
  const names = (items: { name: string }[]) => items.map(({ name }) => name).join('');
  expect(names(store.sortGroups([entry('a'), entry('b', { state: true }), entry('c')], 'state'))).toBe('bac');
  // Only the number of children matters here: two children make a block of three with the header.
  const group = entry('G', { children: [1, 2], state: true });
  expect(names(store.sortGroups([entry('a'), group, entry('1'), entry('2'), entry('z')], 'state'))).toBe(
    'G12az',
  );
});
