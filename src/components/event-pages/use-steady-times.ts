import { useEffect, useRef } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getDeviceTimezone, shiftToTimezone } from '@/foundation/dates';
import { useDeviceClock } from '@/ui/view-state';

/**
 * When the device gets into another zone, an open event keeps its hours by the account's clock, and its moment by the
 * device's own: new dates have whatever shows them drawn again.
 */
export function useSteadyTimes(): void {
  const { openEvent } = useEventFormState();
  const deviceClock = useDeviceClock();
  const deviceZone = useRef('');

  // biome-ignore lint/correctness/useExhaustiveDependencies: it runs because the device's clock has changed.
  useEffect(() => {
    const before = deviceZone.current;
    deviceZone.current = getDeviceTimezone();
    if (!before || before === deviceZone.current) return;
    const restate = (date: Date) =>
      USE_USER_TIMEZONE_FOR_EVENT_DATES ? shiftToTimezone(date, before) : new Date(date);
    openEvent.restate((state: EventFormState) =>
      state.fullDay ? state : { ...state, from: restate(state.from), to: restate(state.to) },
    );
  }, [deviceClock, openEvent]);
}
