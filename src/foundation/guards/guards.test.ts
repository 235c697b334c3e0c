import { expect, it, vi } from 'vitest';
import {
  createTransliterator,
  deepMerge,
  deepMergeAll,
  hasKey,
  hasKeys,
  isInIframe,
  isNumber,
  isObject,
  isPlainObject,
  matchesShape,
  safeJsonParse,
  safeJsonStringify,
  uniqueArray,
} from './index';

class Sample {
  get size() {
    return 1;
  }
}

it.each([
  [{}, true, true],
  [Object.create(null), true, true],
  [[], true, false],
  [new Date(0), true, false],
  [new Sample(), true, false],
  [() => 1, true, false],
  [null, false, false],
  ['text', false, false],
])('tells what %o is', (value, isObjectExpected, isPlainExpected) => {
  expect([isObject(value), isPlainObject(value)]).toEqual([isObjectExpected, isPlainExpected]);
});

it('tests members, numbers and shapes', () => {
  expect([isNumber(Number.NaN), isNumber(Number.POSITIVE_INFINITY)]).toEqual([false, true]);
  expect([hasKey(new Sample(), 'size'), hasKey('text', 'length')]).toEqual([true, false]);
  expect([hasKeys({ a: 1, b: undefined }, 'a', 'b'), hasKeys({ a: 1 }, 'a', 'b')]).toEqual([true, false]);
  const shape = { error: { error_code: isNumber } };
  expect(matchesShape({ error: { error_code: 1 }, more: 1 }, shape)).toBe(true);
  expect(matchesShape({ error: { error_code: '1' } }, shape)).toBe(false);
  expect(matchesShape({ error: null }, shape)).toBe(false);
  expect(isInIframe()).toBe(false);
});

it('reads and writes JSON without ever throwing', () => {
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;
  const fallback = vi.fn(() => 'fallback');
  expect(safeJsonParse('5', 0)).toBe(5);
  expect(safeJsonParse('{', fallback)).toBe('fallback');
  expect(fallback).toHaveBeenCalledWith(expect.any(SyntaxError));
  expect(safeJsonStringify(cycle)).toBe('');
  expect(safeJsonStringify(cycle, undefined)).toBeUndefined();
  expect(safeJsonStringify(() => 1)).toBeUndefined();
});

it('merges into new records and drops repeated items', () => {
  const target = { a: { b: 1, list: [1] } };
  expect(deepMerge(target, { a: { c: 2, list: [2] } })).toEqual({ a: { b: 1, c: 2, list: [1, 2] } });
  expect(deepMerge(target, { a: { list: [2] } }, { arrayMerge: (_old, next) => next }).a.list).toEqual([2]);
  expect(deepMergeAll<{ a?: number; b?: number }>([{ a: 1 }, { b: 2 }, { a: 3 }])).toEqual({ a: 3, b: 2 });
  expect(target).toEqual({ a: { b: 1, list: [1] } });
  expect(uniqueArray([3, 1, 3, 2, 1])).toEqual([3, 1, 2]);
});

it.each([
  ['Щербаков', 'shcherbakov'],
  ['ДМИТРИЙ', 'dmitry'],
  ['Александр', 'alexandr'],
  ['dmitry', 'дмитрий'],
  ['Shcherbakov', 'щербаков'],
  ['Yulia 2', 'юлия 2'],
])('finds %s in the other alphabet among the first variants', (typed, expected) => {
  expect(createTransliterator({ maxTranslits: 3 })(typed)).toContain(expected);
});

it('limits the variants and has none for a text without letters', () => {
  expect(createTransliterator({ maxTranslits: 3 })('Yevgeniya Vyacheslavovna')).toHaveLength(3);
  expect(createTransliterator()('8 (495) 1')).toEqual([]);
});
