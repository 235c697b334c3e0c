import { FOUNDATION_ENABLED } from '@/config/constants';
import { useIsOffline } from './network-status-state';

/** A usual change, and one that the phone keeps for later, are over by then. One that still waits says what for. */
export const SAYS_WHY_MS = 1500;

/**
 * What waits for the network may do so for hours: people are told that as a failure, with a way to try again. Offline mode
 * asks the device instead.
 */
export function useIsStuck(loading: boolean): boolean {
  return useIsOffline() && loading && !FOUNDATION_ENABLED;
}
