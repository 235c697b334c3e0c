/*
 * Runs the storage wrappers against the global localStorage and checks both what they return and
 * what really lands there. The cases cover key patterns, defaults, error reports and working in
 * memory. The store is emptied before each case, because the checks count its entries.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { createStorages, LocalStorageWrapper, StorageWrapper } from './index';

beforeEach(() => {
  localStorage.clear();
});

it('keeps the keys of a pattern together', () => {
  const storage = new LocalStorageWrapper({ keyPattern: 'a.b:{key}' });
  // The dot in the pattern would match this x if it were read as a regular expression, and the
  // clear below would then take a foreign entry along.
  localStorage.setItem('axb:k', 'foreign');
  // In a replacement string $& means the matched text, so a careless insertion would yield
  // 'a.b:{key}' as the key.
  storage.setItem('$&', '1');
  storage.setItem('k', '2');
  expect(localStorage.getItem('a.b:$&')).toBe('1');
  // Without the pattern the key is taken as it stands, so the prefix is written out.
  storage.removeItem('a.b:k', { keyPattern: false });
  // The length is 2 because the foreign entry counts along with '$&'.
  expect([storage.getItem('k'), storage.getItem('$&'), storage.length]).toEqual([null, '1', 2]);
  storage.clear();
  expect([localStorage.length, localStorage.getItem('axb:k')]).toEqual([1, 'foreign']);
  storage.clear({ keyPattern: false });
  expect(localStorage.length).toBe(0);
});

it('stores defaults on the first read', () => {
  const storage = new LocalStorageWrapper();
  expect(storage.getItem('a', { default: () => 'x' })).toBe('x');
  expect(storage.getAsJSON('b', { defaultJSON: () => ({ c: 1 }) })).toEqual({ c: 1 });
  // A default of undefined is not stored, as the last check of this case shows.
  expect(storage.getItem('none', { default: () => undefined })).toBeNull();
  expect({ ...localStorage }).toEqual({ a: 'x', b: '{"c":1}' });
});

it('reports failures and goes on', () => {
  const onerror = vi.fn();
  const storage = new LocalStorageWrapper({ onerror });
  localStorage.setItem('broken', '{');
  expect(storage.getAsJSON('broken')).toBeNull();
  expect(onerror).toHaveBeenLastCalledWith('get', expect.any(SyntaxError), 'broken');
  storage.setAsJSON('nothing', undefined);
  expect(onerror).toHaveBeenLastCalledWith('set', expect.any(TypeError), 'nothing', undefined);
  expect(localStorage.getItem('nothing')).toBeNull();

  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  createStorages({ onerror }).local.setItem('a', '1');
  expect(onerror).toHaveBeenLastCalledWith('local', 'set', new Error('full'), 'a', '1');
});

it.each([
  ['switched off', { disabled: true }, 0],
  ['missing', { storage: () => null }, 0],
  [
    'forbidden',
    {
      storage: () => {
        throw new Error('denied');
      },
    },
    1,
  ],
])('works in memory when the storage is %s', (_name, options, failures) => {
  const onerror = vi.fn();
  const storage = new LocalStorageWrapper({ ...options, onerror });
  storage.setAsJSON('a', [1]);
  expect([storage.getAsJSON('a'), storage.key(0), localStorage.length]).toEqual([[1], 'a', 0]);
  expect(new StorageWrapper().getItem('a')).toBeNull();
  // One refusal makes one report, although several calls follow it; a storage that is off or null
  // makes none.
  expect(onerror).toHaveBeenCalledTimes(failures);
});
