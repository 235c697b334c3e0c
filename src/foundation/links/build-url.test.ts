/*
 * Pins that empty text, null and undefined drop out of a query while 0 stays, and that values are
 * percent-encoded.
 */
import { expect, it } from 'vitest';
import { buildUrl, compactParams } from './index';

it('builds addresses from what has a value', () => {
  const params = { a: '', b: null, n: 0, t: 'x y&', d: new Date(0), o: { k: 1 } };
  expect(buildUrl('/p', params)).toBe('/p?n=0&t=x%20y%26&d=1970-01-01T00%3A00%3A00.000Z&o=%7B%22k%22%3A1%7D');
  expect(buildUrl('/p', { a: undefined })).toBe('/p');
  expect(compactParams({ a: 'x', b: null, c: undefined })).toEqual({ a: 'x' });
});
