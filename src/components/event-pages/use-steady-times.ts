import { useEffect, useRef } from 'react';
import { useEventFormState } from '@/components/form-services';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getDeviceTimezone } from '@/foundation/dates';
import { useDeviceClock } from '@/ui/view-state';
import { keepHours, keepMoment } from './keep-hours';

/**
 * When the device gets into another zone, an event that is in the calendar, or on its way there, keeps its moment and shows
 * it by the new clock. A new one keeps the hours that stand in its form, like a draft; by the account's clock, all do.
 */
export function useSteadyTimes(): void {
  const { openEvent, mode, submitBlocks } = useEventFormState();
  const deviceClock = useDeviceClock();
  const deviceZone = useRef('');
  const isOnItsWay = submitBlocks.saving || openEvent.isUnanswered();
  const hasHours = USE_USER_TIMEZONE_FOR_EVENT_DATES || (mode === 'create' && !isOnItsWay);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it runs because the device's clock has changed.
  useEffect(() => {
    const before = deviceZone.current;
    deviceZone.current = getDeviceTimezone();
    if (!before || before === deviceZone.current) return;
    openEvent.restate((state) => (hasHours ? keepHours : keepMoment)(state, before));
  }, [deviceClock, openEvent]);
}
