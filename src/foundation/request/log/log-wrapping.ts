import { hasKey, isFunction, isObject } from '@/foundation/guards';
import type { Entry } from './entry';

type AnyFunction = (...args: never[]) => unknown;

/** What wrapping needs of the log. */
export interface ScopeRunner {
  /** The scope to log below: the given one, or a new one for each call. */
  getScope: () => Entry;
  runInScope: (scope: Entry, target: AnyFunction, context: unknown, args: readonly unknown[]) => unknown;
}

const wrapped = new WeakSet<object>();
const unlogged = new WeakSet<object>();

/** For results that are logged by whoever made them: their callbacks add no entries. */
export function markUnlogged<T extends object>(result: T): T {
  unlogged.add(result);
  return result;
}

export function isWrapped(target: object): boolean {
  return wrapped.has(target);
}

export function wrapFunction({ getScope, runInScope }: ScopeRunner, target: AnyFunction): AnyFunction {
  if (wrapped.has(target)) return target;
  function wrapper(this: unknown, ...args: never[]): unknown {
    return runInScope(getScope(), target, this, args);
  }
  wrapped.add(target);
  wrapped.add(wrapper);
  return wrapper;
}

/** "[[Model.find:pending]]" is the scope of "Model.find". */
function getPlainLabel({ label }: Entry): string {
  return label.replace(':pending', '').replace(/^\[\[|\]\]$/g, '');
}

/** Logs the callbacks that are registered on the result from now on, each in a scope of its own. */
export function wrapResult(runner: ScopeRunner, result: object): void {
  if (wrapped.has(result)) return;
  wrapped.add(result);
  const scope = runner.getScope();
  const label = getPlainLabel(scope);

  function logCallback(callback: unknown, suffix: string): unknown {
    if (!isFunction(callback)) return callback;
    return (...args: never[]) =>
      runner.runInScope(scope.scope(`[[${label}:${suffix}]]`), callback, undefined, args);
  }

  function replaceContinuation(name: string, wrapCallbacks: (callbacks: unknown[]) => unknown[]): void {
    if (!hasKey(result, name)) return;
    const original = result[name];
    if (!isFunction(original)) return;
    const replacement = function (this: unknown, ...callbacks: unknown[]): unknown {
      const next = original.apply(this, wrapCallbacks(callbacks));
      // Chained results are logged below the same scope.
      if (isObject(next) && next !== result) wrapResult({ ...runner, getScope: () => scope }, next);
      return next;
    };
    Object.defineProperty(result, name, { value: replacement, configurable: true, writable: true });
  }

  const isUnlogged = () => unlogged.has(result);

  replaceContinuation('then', ([onResolved, onRejected]) => {
    if (isUnlogged()) return [onResolved, onRejected];
    const name = isFunction(onResolved) ? 'then' : 'catch';
    return [logCallback(onResolved, `${name}:resolved`), logCallback(onRejected, `${name}:rejected`)];
  });
  for (const name of ['done', 'fail', 'always']) {
    replaceContinuation(name, (callbacks) =>
      callbacks.map((callback) => {
        if (!isUnlogged()) return logCallback(callback, name);
        if (!isFunction(callback) || name === 'always') return callback;
        return (...args: never[]) => runner.runInScope(scope, callback, undefined, args);
      }),
    );
  }
}
