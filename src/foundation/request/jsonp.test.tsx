/*
 * Plays the server's part for `loadJsonp`: the tests find the script elements in the head, then
 * call the global callback or dispatch events by hand. They cover success, script error, timeout
 * and abort, and check what is left in the head and on `window`.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { AbortedByController } from '@/foundation/errors';
import { loadJsonp } from './jsonp';

const scripts = () => Array.from(document.head.querySelectorAll('script'));

// Runs after a failed test too, so fake timers cannot leak into the next one.
afterEach(() => {
  vi.useRealTimers();
});

it('takes the answer from the script that calls back, and cleans up', async () => {
  const [plain, own] = [loadJsonp('/a'), loadJsonp('/b?c=1', { param: 'cb', name: 'own' })];
  const [first, second] = scripts();
  // The generated name ends in a counter that the whole module shares, so it is read from the
  // address and not assumed.
  const name = new URL(first?.src ?? '').searchParams.get('callback') ?? '';
  expect(second?.src).toMatch(/\/b\?c=1&cb=own$/);
  Reflect.get(window, name)({ a: 1 });
  Reflect.get(window, 'own')(true);
  expect(await Promise.all([plain, own])).toEqual([{ a: 1 }, true]);
  expect([scripts().length, name in window]).toEqual([0, false]);
});

it('fails for a script that is missing, late or not wanted any more', async () => {
  // The expectation is attached before the event fires, so the rejection already has a handler.
  const missing = expect(loadJsonp('/a')).rejects.toThrow('jsonp script error');
  scripts()[0]?.dispatchEvent(new Event('error'));
  await missing;

  // Must come before the request, which sets its timeout as it starts.
  vi.useFakeTimers();
  const late = expect(loadJsonp('/a', { timeout: 5 })).rejects.toThrow('jsonp timeout error');
  const [lateScript] = scripts();
  const name = new URL(lateScript?.src ?? '').searchParams.get('callback') ?? '';
  await vi.advanceTimersByTimeAsync(5);
  await late;
  // The script arrives after all: it must find somebody to call.
  expect(() => Reflect.get(window, name)({})).not.toThrow();
  lateScript?.dispatchEvent(new Event('load'));
  expect(name in window).toBe(false);

  const controller = new AbortController();
  const aborted = expect(loadJsonp('/a', { signal: controller.signal })).rejects.toBeInstanceOf(
    AbortedByController,
  );
  controller.abort();
  await aborted;
  // The signal is already aborted here, so the call must reject without any further event.
  await expect(loadJsonp('/a', { signal: controller.signal })).rejects.toBeInstanceOf(AbortedByController);
  expect(scripts()).toHaveLength(0);
});
