import { FOUNDATION_ENABLED } from '@/config/constants';
import { useIsOffline } from './network-status-state';

/**
 * What waits for the network may do so for hours: people are told that as a failure, with a way to try again. Offline mode
 * asks the device instead.
 */
export function useIsStuck(loading: boolean): boolean {
  return useIsOffline() && loading && !FOUNDATION_ENABLED;
}
