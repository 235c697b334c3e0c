import type { ForcedNetworkState } from '@/storage/db';

/** What a checker holds until it has heard more: what it was told, else what the browser says. */
export function getInitialState(
  isOnline: boolean = globalThis.navigator?.onLine ?? true,
): Exclude<ForcedNetworkState, null> {
  return isOnline ? 'online' : 'offline';
}
