import { FOUNDATION_ENABLED } from '@/config/constants';
import { useIsOffline } from './network-status-state';

/** A usual change, and one that the phone keeps for later, are over by then. One that still waits says what for. */
export const SAYS_WHY_MS = 1500;

interface Awaited {
  /** Offline mode asks the device for most of what the calendar shows. */
  isOnDevice?: boolean;
}

/** What waits for the network may do so for hours: people are told that as a failure, with a way to try again. */
export function useIsStuck(loading: boolean, { isOnDevice = FOUNDATION_ENABLED }: Awaited = {}): boolean {
  return useIsOffline() && loading && !isOnDevice;
}
