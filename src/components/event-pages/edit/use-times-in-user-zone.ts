import { useRef } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { getUserTimezone } from '@/config/user-time';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';
import { toUserZoneIfEnabled, toZonedDate } from '@/ui/view-state';
import { moveToClock } from '../keep-hours';

/**
 * The user's zone may become known, or another one, while somebody changes an event. All times have to follow to the new
 * clock together, and the rule with them: an old end behind a new start makes an event of many hours, and an old rule puts it
 * on another day.
 */
export function useTimesInUserZone(): void {
  const { openEvent } = useEventFormState();
  const clock = useRef(getUserTimezone());

  useChangeGlobalStateSelector(selectUserTimezone, () => {
    // Not the name in the settings, which this device may not know.
    const [before, now] = [clock.current, getUserTimezone()];
    clock.current = now;
    const toNewClock = (date: Date) => toZonedDate(toUserZoneIfEnabled(date, before), now);
    const move = (state: EventFormState) =>
      state.fullDay ? state : moveToClock(state, { from: toNewClock(state.from), to: toNewClock(state.to) });
    openEvent.restate(move);
  });
}
