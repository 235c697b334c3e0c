import { differenceInCalendarDays } from 'date-fns';
import { useEffect, useRef } from 'react';
import { type EventFormState, followStart } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getDeviceTimezone, shiftToTimezone, turnRule } from '@/foundation/dates';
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
    openEvent.restate((state: EventFormState) => {
      if (state.fullDay) return state;
      const [from, to] = [shiftToTimezone(state.from, before), shiftToTimezone(state.to, before)];
      if (USE_USER_TIMEZONE_FOR_EVENT_DATES) return { ...state, from, to };
      // The same moment may lie on another day here, and so do all others of its rule.
      const recurrence =
        turnRule(state.recurrence, differenceInCalendarDays(state.from, from)) ??
        followStart(state.recurrence, from, state.from);
      return { ...state, from: new Date(state.from), to: new Date(state.to), recurrence };
    });
  }, [deviceClock, openEvent]);
}
