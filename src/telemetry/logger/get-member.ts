import { hasKey } from '@/foundation/guards';

/** For values that nobody has checked: what is no object has no members. */
export function getMember(value: unknown, key: string): unknown {
  return hasKey(value, key) ? value[key] : undefined;
}
