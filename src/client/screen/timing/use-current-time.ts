/*
 * Keeps a component's time in step with the clock: a timer is set again after each tick, and a
 * change of the user's zone updates the time at once.
 */
import { useEffect, useState } from 'react';
import { selectUserTimezone } from '@/client/state';
import { toUserTimezone } from '@/config/user-time';
import { MS_IN_MINUTE } from '@/foundation/dates';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';

/** The wall clock of the user's zone, read again at every full period. */
export function useCurrentTime(periodMs = MS_IN_MINUTE): Date {
  const [now, setNow] = useState(() => toUserTimezone());
  useChangeGlobalStateSelector(selectUserTimezone, () => setNow(toUserTimezone()));

  useEffect(() => {
    let timer: number;
    function waitForNextPeriod(): void {
      // Waits for the rest of the period, so delays do not add up: with 60000, 42500 ms into a
      // minute leaves 17500.
      timer = window.setTimeout(
        () => {
          setNow(toUserTimezone());
          waitForNextPeriod();
        },
        periodMs - (Date.now() % periodMs),
      );
    }
    waitForNextPeriod();
    return () => window.clearTimeout(timer);
  }, [periodMs]);

  return now;
}
