/*
 * Loads the attribute helpers once with the autotest flag on and once with it off, and compares
 * what they return. Each case needs its own load, because the flag is a constant of the loaded
 * modules.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

afterEach(() => {
  vi.unstubAllGlobals();
});

const load = (isAutotest: boolean) =>
  loadWithFlags({ 'is-autotest': isAutotest, 'qa-attr-name': 'data-qa' }, () => import('./index'));

it('marks elements for the tests', async () => {
  const { getTestIdProps, getTestDataProps, onlyInAutotest } = await load(true);
  // Zero is a proper id and must not be taken for a missing one.
  expect([getTestIdProps(5), getTestIdProps(0), getTestIdProps()]).toEqual([
    { 'data-qa': '5' },
    { 'data-qa': '0' },
    {},
  ]);
  // Booleans become text before empty values are dropped, so false survives as 'false' while ''
  // and 0 vanish.
  expect(getTestDataProps({ a: true, b: false, c: 'x', d: '', e: 0 })).toEqual({
    a: 'true',
    b: 'false',
    c: 'x',
  });
  expect(onlyInAutotest('x')).toBe('x');
});

it('leaves them alone for everybody else', async () => {
  const { getTestIdProps, getTestDataProps, onlyInAutotest } = await load(false);
  expect([getTestIdProps(5), getTestDataProps({ a: true }), onlyInAutotest('x')]).toEqual([
    {},
    {},
    undefined,
  ]);
});
