import { useEffect, useState } from 'react';
import { toUserTimezone } from '@/config/user-time';
import { MS_IN_MINUTE } from '@/foundation/dates';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';

/** The wall clock of the user's zone, read again at every full period. */
export function useCurrentTime(periodMs = MS_IN_MINUTE): Date {
  const [now, setNow] = useState(() => toUserTimezone());
  useChangeGlobalStateSelector(selectUserTimezone, () => setNow(toUserTimezone()));

  useEffect(() => {
    let timer: number | undefined;
    function waitForNextPeriod(): void {
      window.clearTimeout(timer);
      timer = window.setTimeout(update, periodMs - (Date.now() % periodMs));
    }
    function update(): void {
      setNow(toUserTimezone());
      waitForNextPeriod();
    }
    waitForNextPeriod();
    // A timer stands still while the phone sleeps.
    document.addEventListener('visibilitychange', update);
    return () => {
      window.clearTimeout(timer);
      document.removeEventListener('visibilitychange', update);
    };
  }, [periodMs]);

  return now;
}
