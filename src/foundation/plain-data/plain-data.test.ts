/*
 * Checks the JSON helpers, the merges, `uniqueArray` and `omitTypename` through the folder's
 * index, mostly at their edge cases.
 */
import { expect, it, vi } from 'vitest';
import {
  deepMerge,
  deepMergeAll,
  omitTypename,
  safeJsonParse,
  safeJsonStringify,
  uniqueArray,
} from './index';

it('reads and writes JSON without ever throwing', () => {
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;
  const fallback = vi.fn(() => 'fallback');
  expect(safeJsonParse('5', 0)).toBe(5);
  expect(safeJsonParse('{', fallback)).toBe('fallback');
  expect(fallback).toHaveBeenCalledWith(expect.any(SyntaxError));
  expect(safeJsonStringify(cycle)).toBe('');
  // An `undefined` passed on purpose is a fallback too: the rest list then has length 1, so the
  // empty text is not used.
  expect(safeJsonStringify(cycle, undefined)).toBeUndefined();
  // JSON.stringify returns `undefined` for a function without throwing, so no fallback comes into
  // play.
  expect(safeJsonStringify(() => 1)).toBeUndefined();
});

it('merges into new records and drops repeated items', () => {
  const target = { a: { b: 1, list: [1] } };
  // Nested records merge, while lists are joined: [1] and [2] give [1, 2].
  expect(deepMerge(target, { a: { c: 2, list: [2] } })).toEqual({ a: { b: 1, c: 2, list: [1, 2] } });
  expect(deepMerge(target, { a: { list: [2] } }, { arrayMerge: (_old, next) => next }).a.list).toEqual([2]);
  expect(deepMergeAll<{ a?: number; b?: number }>([{ a: 1 }, { b: 2 }, { a: 3 }])).toEqual({ a: 3, b: 2 });
  // The merges above must leave their input as it was, nested record and list included.
  expect(target).toEqual({ a: { b: 1, list: [1] } });
  expect(uniqueArray([3, 1, 3, 2, 1])).toEqual([3, 1, 2]);
});

it('leaves type names out at every depth', () => {
  // A Date is not a plain object, so it must come through as it is and not be rebuilt from its
  // entries.
  const date = new Date(0);
  const event = { __typename: 'Event', list: [{ __typename: 'User', date }] };
  expect(omitTypename(event)).toEqual({ list: [{ date }] });
});
