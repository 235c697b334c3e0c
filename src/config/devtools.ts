/*
 * Keeps one object of debugging handles, made at the first registration, and merges what callers
 * register into it.
 */
import { isFunction } from '@/foundation/guards';
import { coreLoggerDispatchError } from '@/foundation/page';
import { EXPOSE_APP_DEVTOOLS } from './constants';

type Devtools = Record<string, unknown>;

let devtools: Devtools | undefined;

function getDevtools(): Devtools {
  if (!devtools) {
    const created: Devtools = {};
    // The property is defined as neither writable nor configurable, so a second definition with
    // another object would throw; later calls reuse `devtools` instead.
    Object.defineProperty(globalThis, '__APP_DEVTOOLS', { value: created });
    devtools = created;
  }
  return devtools;
}

/** Puts debugging handles on the page's `__APP_DEVTOOLS`, as far as the settings expose it. */
export function registerDevtools(members: Devtools | ((current: Devtools) => Devtools)): void {
  if (!EXPOSE_APP_DEVTOOLS) return;
  try {
    const current = getDevtools();
    Object.assign(current, isFunction(members) ? members(current) : members);
  } catch (error) {
    coreLoggerDispatchError(error);
  }
}
