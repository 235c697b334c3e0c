/*
 * Walks the patched history in a real window and reads the fragment after each step.
 */
import { beforeEach, expect, it } from 'vitest';
import { patchHistoryForHashRouting } from './hash-history';

/** Hash changes are reported on a later turn. */
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));

async function goBack(): Promise<string> {
  window.history.back();
  await settle();
  return window.location.hash;
}

beforeEach(() => {
  window.location.hash = '#/';
});

it('goes back and forward step by step', async () => {
  // The change made before the test must be reported before the patch listens, or it would be
  // recorded as an extra entry.
  await settle();
  patchHistoryForHashRouting();
  window.history.replaceState(null, '', '?#/');
  window.history.pushState(null, '', '#/one');
  window.history.pushState(null, '', '#/two');
  window.location.hash = '#/three';
  await settle();

  // The fourth step finds no entry before the first and stays.
  expect([await goBack(), await goBack(), await goBack(), await goBack()]).toEqual([
    '#/two',
    '#/one',
    '#/',
    '#/',
  ]);
  window.history.go(3);
  await settle();
  expect(window.location.hash).toBe('#/three');

  window.history.back();
  window.history.back();
  await settle();
  // Pushing from "#/one" drops "#/two" and "#/three", so `forward` has nowhere to go.
  window.history.pushState(null, '', '#/other');
  window.history.forward();
  await settle();
  expect(window.location.hash).toBe('#/other');
  expect(await goBack()).toBe('#/one');
});
