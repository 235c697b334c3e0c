import { useContext, useLayoutEffect } from 'react';
import { initTimezone } from '@/client/models';
import { TIMEZONES_SUPPORTED, USE_USER_TIMEZONE_MODAL_SUGEST } from '@/config/constants';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { ModalManagerContext } from '@/ui/modals';
import { timezoneSettingsState } from '@/ui/state';

/**
 * Holds the calendar's zone against the device's as soon as it is known, and whenever it is loaded anew. What this gives
 * does so once more: after a flight the device has another zone, and the calendar the same.
 */
export function useTimezoneCheckTrigger(): () => void {
  // Not of any page: the question is about the whole calendar, and asked once.
  const showModal = useContext(ModalManagerContext)?.showModal;

  const check = useLatestCallback(() => {
    if (!USE_USER_TIMEZONE_MODAL_SUGEST || !TIMEZONES_SUPPORTED || !showModal) return;
    import('./check-device-timezone')
      .then(({ checkDeviceTimezoneSafely }) => checkDeviceTimezoneSafely(showModal))
      .catch((error: unknown) => coreLoggerDispatchSelfError('tzm-chk-err', error));
  });
  const checkKnownZone = useLatestCallback(() => {
    const { timezone, timezoneOffsetInSeconds } = timezoneSettingsState.get();
    if (timezone && timezoneOffsetInSeconds !== undefined) check();
  });

  useLayoutEffect(() => {
    checkKnownZone();
    return initTimezone.fulfilled.subscribe(check);
  }, [check, checkKnownZone]);
  return checkKnownZone;
}
