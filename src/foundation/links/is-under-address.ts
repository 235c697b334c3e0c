import { tryOr } from '@/foundation/functions';

/** Has the origin of the base and lies in its path. An address that only mentions the base does not. */
export function isUnderAddress(address: string, base: string): boolean {
  return tryOr(() => {
    const url = new URL(address, globalThis.location?.href);
    const root = new URL(base, globalThis.location?.href);
    return url.origin === root.origin && `${url.pathname}/`.startsWith(root.pathname.replace(/\/?$/, '/'));
  }, false);
}
