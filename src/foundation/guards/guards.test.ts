/*
 * Checks the type guards on the borderline values where they differ from one another, then the
 * member and shape tests built on them.
 */
import { expect, it } from 'vitest';
import { hasKey, hasKeys, isNumber, isObject, isPlainObject, matchesShape } from './index';

/**
 * The getter sits on the prototype, so size is found only if inherited members count.
 */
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
  // A member that is present but undefined still counts as a key.
  expect([hasKeys({ a: 1, b: undefined }, 'a', 'b'), hasKeys({ a: 1 }, 'a', 'b')]).toEqual([true, false]);
  const shape = { error: { error_code: isNumber } };
  expect(matchesShape({ error: { error_code: 1 }, more: 1 }, shape)).toBe(true);
  expect(matchesShape({ error: { error_code: '1' } }, shape)).toBe(false);
  // A null where a nested shape is expected gives false instead of throwing.
  expect(matchesShape({ error: null }, shape)).toBe(false);
});
