import { useContext, useLayoutEffect } from 'react';
import { initTimezone } from '@/client/models';
import { TIMEZONES_SUPPORTED, USE_USER_TIMEZONE_MODAL_SUGEST } from '@/config/constants';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { ModalManagerContext } from '@/ui/modals';
import { timezoneSettingsState } from '@/ui/state';
import type { ZoneRecord } from './check-device-timezone';

/** Holds the calendar's zone against the device's as soon as it is known, and whenever it is loaded anew. */
export function useTimezoneCheckTrigger(): void {
  // Not of any page: the question is about the whole calendar, and asked once.
  const showModal = useContext(ModalManagerContext)?.showModal;
  useLayoutEffect(() => {
    if (!USE_USER_TIMEZONE_MODAL_SUGEST || !TIMEZONES_SUPPORTED || !showModal) return undefined;
    const check = (zone: ZoneRecord) => {
      import('./check-device-timezone')
        .then(({ checkDeviceTimezoneSafely }) => checkDeviceTimezoneSafely(zone, showModal))
        .catch((error: unknown) => coreLoggerDispatchSelfError('tzm-chk-err', error));
    };
    const { timezone, timezoneOffsetInSeconds, regionName } = timezoneSettingsState.get();
    if (timezone && timezoneOffsetInSeconds !== undefined)
      check({ timezone, timezoneOffsetInSeconds, regionName });
    return initTimezone.fulfilled.subscribe(({ payload }) => check(payload));
  }, [showModal]);
}
