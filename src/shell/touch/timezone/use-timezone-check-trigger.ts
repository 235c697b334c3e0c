import { useContext, useLayoutEffect } from 'react';
import { initTimezone } from '@/client/models';
import { TIMEZONES_SUPPORTED, USE_USER_TIMEZONE_MODAL_SUGEST } from '@/config/constants';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { ModalManagerContext } from '@/ui/modals';
import { timezoneSettingsState } from '@/ui/state';
import type { ZoneRecord } from './check-device-timezone';

/**
 * Holds the calendar's zone against the device's as soon as it is known, and whenever it is loaded anew. What this gives
 * does so once more: after a flight the device has another zone, and the calendar the same.
 */
export function useTimezoneCheckTrigger(): () => void {
  // Not of any page: the question is about the whole calendar, and asked once.
  const showModal = useContext(ModalManagerContext)?.showModal;

  const check = useLatestCallback((zone: ZoneRecord) => {
    if (!USE_USER_TIMEZONE_MODAL_SUGEST || !TIMEZONES_SUPPORTED || !showModal) return;
    import('./check-device-timezone')
      .then(({ checkDeviceTimezoneSafely }) => checkDeviceTimezoneSafely(zone, showModal))
      .catch((error: unknown) => coreLoggerDispatchSelfError('tzm-chk-err', error));
  });
  const checkKnownZone = useLatestCallback(() => {
    const { timezone, timezoneOffsetInSeconds, regionName } = timezoneSettingsState.get();
    if (timezone && timezoneOffsetInSeconds !== undefined)
      check({ timezone, timezoneOffsetInSeconds, regionName });
  });

  useLayoutEffect(() => {
    checkKnownZone();
    return initTimezone.fulfilled.subscribe(({ payload }) => check(payload));
  }, [check, checkKnownZone]);
  return checkKnownZone;
}
