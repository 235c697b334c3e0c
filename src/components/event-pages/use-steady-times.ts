import { useEffect, useRef } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getDeviceTimezone, shiftToTimezone } from '@/foundation/dates';
import { useDeviceClock } from '@/ui/view-state';

/** By the account's clock an open event keeps its hours when the device gets into another zone. */
export function useSteadyTimes(): void {
  const { openEvent } = useEventFormState();
  const deviceClock = useDeviceClock();
  const deviceZone = useRef('');

  // biome-ignore lint/correctness/useExhaustiveDependencies: it runs because the device's clock has changed.
  useEffect(() => {
    if (!USE_USER_TIMEZONE_FOR_EVENT_DATES) return;
    const before = deviceZone.current;
    deviceZone.current = getDeviceTimezone();
    if (!before || before === deviceZone.current) return;
    const keepReading = (date: Date) => shiftToTimezone(date, before);
    openEvent.restate((state: EventFormState) =>
      state.fullDay ? state : { ...state, from: keepReading(state.from), to: keepReading(state.to) },
    );
  }, [deviceClock, openEvent]);
}
