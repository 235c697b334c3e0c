/*
 * Loads the module anew for each case, since it remembers its first result. The second call finds
 * the parameter already gone, so equal answers show that the first was kept.
 */
import { beforeEach, expect, it, vi } from 'vitest';

beforeEach(() => {
  vi.resetModules();
});

it.each([
  ['ok', 'ok', '/week?a=1#/day'],
  ['already', 'already', '/week?a=1#/day'],
  ['fail', undefined, '/week?a=1&shared-status=fail#/day'],
])('takes "%s" out of the address, and remembers it', async (given, expected, rest) => {
  window.history.replaceState(null, '', `/week?a=1&shared-status=${given}#/day`);
  const { consumeSharedStatusParam } = await import('./shared-status-param');
  expect([consumeSharedStatusParam(), consumeSharedStatusParam()]).toEqual([expected, expected]);
  expect(window.location.href.slice(window.location.origin.length)).toBe(rest);
});
