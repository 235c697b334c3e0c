import { tryOr } from '@/foundation/functions';

/** Empty when there is none of that name. */
export function getCookie(name: string): string {
  const prefix = `${name}=`;
  const cookie = document.cookie
    .split(';')
    .map((part) => part.replace(/\s/g, ''))
    .find((part) => part.startsWith(prefix));
  const value = cookie?.slice(prefix.length) ?? '';
  return tryOr(() => decodeURIComponent(value), value);
}
