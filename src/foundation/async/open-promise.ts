import { AbortedByController } from '@/foundation/errors';

type Resolve<T> = (value: T | PromiseLike<T>) => void;
type Reject = (reason?: unknown) => void;

type OpenPromiseState = 'pending' | 'fulfilled' | 'rejected';

type Settlers<T> = [resolve: Resolve<T>, reject: Reject, controller: AbortController];

/**
 * Settles the promise in one of three ways: without parameters by what it returns, `undefined` included; with
 * parameters by calling them, or by returning a value or a promise.
 */
export type OpenPromiseExecutor<T> =
  ((...args: Settlers<T>) => void) | ((...args: Settlers<T>) => T | PromiseLike<T>);

/** Can be taken apart by position, as `[promise, resolve]`, or by name. */
export type OpenPromise<T> = readonly [Promise<T>, Resolve<T>, Reject, AbortController] & {
  readonly promise: Promise<T>;
  readonly resolve: Resolve<T>;
  readonly reject: Reject;
  /** Made when first read; aborting it rejects the promise with the reason. */
  readonly controller: AbortController;
  readonly state: OpenPromiseState;
};

/** A promise that is settled from outside. */
export function createOpenPromise<T = void>(executor?: OpenPromiseExecutor<T>): OpenPromise<T> {
  let state: OpenPromiseState = 'pending';
  let controller: AbortController | undefined;
  let settle: Resolve<T>;
  let fail: Reject;
  const promise = new Promise<T>((resolvePromise, rejectPromise) => {
    settle = resolvePromise;
    fail = rejectPromise;
  });

  function resolve(value: T | PromiseLike<T>): void {
    if (state !== 'pending') return;
    state = 'fulfilled';
    settle(value);
  }

  function reject(reason?: unknown): void {
    if (state !== 'pending') return;
    state = 'rejected';
    fail(reason);
    controller?.abort(reason);
  }

  function getController(): AbortController {
    if (controller) return controller;
    const created = new AbortController();
    // Older engines keep no reason.
    created.signal.addEventListener('abort', () =>
      reject(created.signal.reason ?? new AbortedByController()),
    );
    controller = created;
    return created;
  }

  function run(execute: OpenPromiseExecutor<T>): void {
    if (state !== 'pending') return;
    try {
      const result = Reflect.apply(execute, undefined, [
        resolve,
        reject,
        ...(execute.length > 2 ? [getController()] : []),
      ]);
      if (execute.length === 0 || result !== undefined) resolve(result);
    } catch (error) {
      reject(error);
    }
  }

  // Lets the code that asked for the promise finish first.
  if (executor) setTimeout(run, 0, executor);

  const controllerSlot: PropertyDescriptor = { enumerable: true, get: getController };
  const record: unknown = Object.defineProperties([promise, resolve, reject], {
    3: controllerSlot,
    promise: { value: promise },
    resolve: { value: resolve },
    reject: { value: reject },
    controller: controllerSlot,
    state: { get: () => state },
  });
  // No literal is a list with a slot that is computed when read.
  return record as OpenPromise<T>;
}
