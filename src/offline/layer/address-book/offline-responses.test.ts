/*
 * Checks that origin, query and fragment are cut off, that a response is read through its
 * `config`, and that an empty remainder gives 'no url'.
 */
import { expect, it } from 'vitest';
import { getRequestPath } from './offline-responses';

it.each([
  [{ url: 'https://api.korvalo.example/api/v1/ab/smart?limit=1' }, '/api/v1/ab/smart'],
  [{ config: { url: '/rapi/search#a' }, status: 200 }, '/rapi/search'],
  [{ config: {} }, 'no url'],
  [{ url: 'http://api.korvalo.example' }, 'no url'],
])('reads the path of %o', (source, path) => {
  expect(getRequestPath(source)).toBe(path);
});
