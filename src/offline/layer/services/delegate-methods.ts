import { isFunction } from '@/foundation/guards';
import type { Delegate } from '../offline-platform';

/**
 * Lets the worker do these methods of a backend service, under the names that it knows them by. The service's own
 * stay as the fallback.
 */
export function delegateMethods<S extends object>(
  service: S,
  delegate: Delegate,
  operations: { [Method in keyof S]?: Parameters<Delegate>[0] },
): S {
  for (const name in operations) {
    const [local, operation] = [service[name], operations[name]];
    if (!isFunction(local) || !operation) continue;
    const runLocally = async (...args: unknown[]): Promise<unknown> => Reflect.apply(local, service, args);
    Reflect.set(service, name, delegate(operation, runLocally));
  }
  return service;
}
