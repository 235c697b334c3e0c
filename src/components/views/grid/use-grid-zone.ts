import { USE_USER_TIMEZONE_FOR_CURRENT_TIME } from '@/config/constants';
import { getDeviceTimezone } from '@/foundation/dates';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';

/** By whose clock the grid stands: the account's, and until that is known the device's. */
export function useGridZone(): string {
  const accountZone = useGlobalStateSelector(selectUserTimezone);
  return (USE_USER_TIMEZONE_FOR_CURRENT_TIME && accountZone) || getDeviceTimezone();
}
