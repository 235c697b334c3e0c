import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AbortedByController } from '@/foundation/errors';
import { randomId } from '@/foundation/ids';
import {
  createOpenPromise,
  createSingleFlight,
  deferWithTimeout,
  getJitteredBackoff,
  RetryError,
  runWhenIdle,
  singleFlight,
  TimeoutError,
  withRetry,
  withTimeout,
} from './index';

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const never = () => new Promise<never>(() => undefined);

it('bounds the wait and leaves no timer behind', async () => {
  await expect(withTimeout(Promise.resolve(1), 100)).resolves.toBe(1);
  await expect(withTimeout(() => Promise.reject(new Error('own')), 100)).rejects.toThrow('own');
  expect(vi.getTimerCount()).toBe(0);

  const late = deferWithTimeout(never, 100, { errorMessage: 'Token' })();
  const reason = late.catch((error: unknown) => error);
  await vi.advanceTimersByTimeAsync(99);
  expect(vi.getTimerCount()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(await reason).toEqual(new TimeoutError(100, 'Token'));
  expect(new TimeoutError(5).message).toBe('Operation timed out after 5ms');
});

it('runs an operation once for everybody, until it is cleared or fails', async () => {
  const operation = vi.fn(async (value: number) => {
    if (value < 0) throw new Error('negative');
    return value;
  });
  const flight = createSingleFlight(operation);
  expect(await Promise.all([flight.execute(1), flight.execute(2)])).toEqual([1, 1]);
  expect([await flight.execute(3), flight.getPromiseStatus()]).toEqual([1, 'fulfilled']);
  flight.clear();
  await expect(flight.execute(-1)).rejects.toThrow('negative');
  expect(flight.getPromiseStatus()).toBe('idle');
  expect(await flight.execute(4)).toBe(4);
  expect(operation).toHaveBeenCalledTimes(3);

  const kept = createSingleFlight(operation, { clearOnError: false });
  await expect(kept.execute(-1)).rejects.toThrow();
  await expect(kept.execute(5)).rejects.toThrow('negative');
  expect(kept.getPromiseStatus()).toBe('rejected');

  const slow = createSingleFlight(never, 100, { errorMessage: 'Slow' });
  const failure = expect(slow.execute()).rejects.toThrow('Slow timed out after 100ms');
  await vi.advanceTimersByTimeAsync(100);
  await failure;
  expect(slow.getPromise()).toBeUndefined();

  const shared = singleFlight(operation);
  expect(await Promise.all([shared(6), shared(7)])).toEqual([6, 6]);
  expect(await shared(8)).toBe(8);
});

it('retries with pauses and tells how it ended', async () => {
  const operation = vi.fn(() => Promise.reject(new Error(`no ${operation.mock.calls.length}`)));
  const failing = withRetry(operation, { operationName: 'Save' })(undefined).catch((error: unknown) => error);
  // The first two pauses are none at all.
  await vi.advanceTimersByTimeAsync(1);
  expect(operation).toHaveBeenCalledTimes(3);
  await vi.advanceTimersByTimeAsync(400);
  expect(await failing).toMatchObject({ name: 'RetryError', attempt: 3, cause: new Error('no 4') });
  expect(await failing).toHaveProperty('message', 'Save failed after 3 tries');
});

it.each([
  ['a failure not worth retrying', { isRetryable: () => false }, 1, 0],
  ['no retries', { maxRetries: 0 }, 1, 0],
  ['no tries', { maxRetries: -1 }, 0, 0],
  ['a refused result', { validateResult: () => false, maxRetries: 1 }, 2, 1],
])('ends after %s', async (_name, options, calls, attempt) => {
  const operation = vi.fn(() => 'result');
  const isFailing = !('validateResult' in options);
  if (isFailing)
    operation.mockImplementation(() => {
      throw new Error('no');
    });
  const error = withRetry(operation)(undefined, options).catch((reason: unknown) => reason);
  await vi.runAllTimersAsync();
  expect(operation).toHaveBeenCalledTimes(calls);
  expect(RetryError.is(await error)).toBe(true);
  expect(await error).toMatchObject({ attempt, ...(isFailing ? {} : { cause: 'result' }) });
});

it('lets the operation call further tries off and the caller format the end', async () => {
  const operation = vi.fn((_argument: unknown, { cancelRetry }: { cancelRetry: () => void }): string => {
    cancelRetry();
    throw new Error('no');
  });
  await expect(withRetry(operation)(undefined, { formatError: () => 'plan B' })).resolves.toBe('plan B');
  expect(operation).toHaveBeenCalledTimes(1);
});

it('keeps pauses and ids within their limits', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0.999);
  expect([1, 2, 5].map((attempt) => getJitteredBackoff(attempt, 1000, 200))).toEqual([0, 0.999 * 400, 1000]);
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  expect(randomId()).toBe('000000000i');
});

it('is settled from outside, once', async () => {
  const [promise, resolve, reject] = createOpenPromise<number>();
  resolve(1);
  resolve(2);
  reject(new Error('late'));
  await expect(promise).resolves.toBe(1);

  const open = createOpenPromise();
  expect(open[3]).toBe(open.controller);
  open.controller.abort('enough');
  await expect(open.promise).rejects.toBe('enough');
  expect(open.state).toBe('rejected');
});

it.each([
  ['its result', () => 5, 5],
  ['its call', (done: (value: number) => void) => void setTimeout(done, 10, 6), 6],
  ['a promise', (_done: unknown) => Promise.resolve(7), 7],
])('settles by an executor through %s', async (_name, executor, expected) => {
  const open = createOpenPromise<number>(executor);
  await vi.runAllTimersAsync();
  await expect(open.promise).resolves.toBe(expected);
});

it('runs work when idle, once, at the latest when the time is up', async () => {
  const idle = vi.fn((_callback: () => void) => 1);
  vi.stubGlobal('requestIdleCallback', idle);
  const task = vi.fn(() => 'done');
  const result = runWhenIdle(task, { timeout: 50 });
  await vi.advanceTimersByTimeAsync(50);
  await expect(result).resolves.toBe('done');
  idle.mock.calls[0]?.[0]();
  expect(task).toHaveBeenCalledTimes(1);

  const controller = new AbortController();
  const aborted = runWhenIdle(task, { controller });
  controller.abort();
  await expect(aborted).rejects.toBeInstanceOf(AbortedByController);
  await vi.runAllTimersAsync();
  expect(task).toHaveBeenCalledTimes(1);
});
