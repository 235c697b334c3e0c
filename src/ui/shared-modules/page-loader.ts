import { isFunction } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/** Calls `define` or `require` of the module loader that the document has put on the page. */
export function callLoader(name: 'define' | 'require', ...args: unknown[]): void {
  const call = getPageGlobal(name);
  if (!isFunction(call)) throw new Error('The page has no module loader');
  Reflect.apply(call, undefined, args);
}
