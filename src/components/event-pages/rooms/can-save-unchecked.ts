import { networkStatus, useIsOffline } from '@/client/network';
import { FOUNDATION_ENABLED, FOUNDATION_HANDLE_MUTATIONS_OFFLINE } from '@/config/constants';
import { isNetworkError } from '@/foundation/errors';

/** Which rooms a save that waits on the device has lost is told once it has arrived. */
const CAN_SAVE_OFFLINE = FOUNDATION_ENABLED && FOUNDATION_HANDLE_MUTATIONS_OFFLINE;

/** Without a network nobody can say whether the rooms are free, and a save need not wait for it. */
export const useCanSaveUnchecked = () => useIsOffline() && CAN_SAVE_OFFLINE;

/** Whether a check that has failed with this stands in the way. The network may be lost some seconds before that is known. */
export function isCheckRefused(error: unknown): boolean {
  return !CAN_SAVE_OFFLINE || !(networkStatus.isOffline() || isNetworkError(error));
}
