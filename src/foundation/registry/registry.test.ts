/*
 * Checks how set-up values combine with defaults, both in the registry that returns its record and
 * in the one that keeps it.
 */
import { expect, it } from 'vitest';
import { createDIRegistry, createGlobalDIRegistry, declarable } from './index';

it('lays supplied values over the defaults, empty ones apart', () => {
  const registry = createDIRegistry<{ a: number; b: number; c?: number }>({ a: 1, b: 2 });
  expect(registry.setup({ b: null, c: 3 })).toEqual({ a: 1, b: 2, c: 3 });
  // Zero counts as supplied, since only null and undefined are dropped; `c` from the previous
  // set-up is gone.
  expect(registry.setupAll({ a: 0 })).toEqual({ a: 0, b: 2 });
});

it('keeps only the last set-up', () => {
  const registry = createGlobalDIRegistry({ a: 1, b: 2, must: declarable.claim<string>() });
  expect(() => registry.get('a')).toThrow('DIRegistry has not benn initialized');
  registry.setup({ a: 5 });
  registry.setup({ b: 6 });
  // The second set-up starts from the defaults again, so `a` falls back from 5 to 1.
  expect([registry.get('a'), registry.get('b'), registry.get('must')]).toEqual([1, 6, undefined]);
});
