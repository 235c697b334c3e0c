import { selectUserTimezone } from '@/client/state';
import { toUserZoneIfEnabled, toZonedDate } from '@/client/view-state';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';

/**
 * The user's zone may become known while somebody changes the times of an event. The changed ones have to follow the
 * others to the new clock: an old end behind a new start makes an event of many hours.
 */
export function useTimesInUserZone(): void {
  const { setInitialFormState, setCurrentFormState, flushTypingRef } = useEventFormState();

  useChangeGlobalStateSelector(selectUserTimezone, ({ prevValue = '', value = '' }) => {
    const toNewClock = (date: Date) => toZonedDate(toUserZoneIfEnabled(date, prevValue), value);
    const move = (state: EventFormState) =>
      state.fullDay ? state : { ...state, from: toNewClock(state.from), to: toNewClock(state.to) };
    flushTypingRef.current?.();
    setInitialFormState(move);
    setCurrentFormState(move);
  });
}
