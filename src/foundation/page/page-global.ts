/** A member of the global scope, which the page's boot scripts or the native app may have put there. */
export function getPageGlobal(name: string): unknown {
  return Reflect.get(globalThis, name);
}
