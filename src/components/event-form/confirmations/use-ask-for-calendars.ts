import { useCurrentUser, useDetailedCalendars } from '@/client/models';
import { retryNow, SAYS_WHY_MS, useIsOnline } from '@/client/network';
import { noop } from '@/foundation/functions';
import { useSingleRun } from '@/foundation/state/react';
import { useDelayedTrue } from '@/ui/screen';

/**
 * For a form that waits for its calendar, once that could not be had: a login page, say, has answered in place of the
 * server. Which one a new event gets depends on its user, too.
 */
export function useAskForCalendars(isAwaited: boolean): (() => void) | undefined {
  const calendars = useDetailedCalendars();
  const user = useCurrentUser();
  const isOnline = useIsOnline();
  const [isAsking, run] = useSingleRun();
  const hasFailed = Boolean((calendars.error && !calendars.data) || (user.error && !user.loaded));
  // What failed without a network is asked for by itself when that returns, and is there before anybody could tap.
  const isLeftToPerson = useDelayedTrue(isAwaited && hasFailed && isOnline && !isAsking, SAYS_WHY_MS);
  if (!isLeftToPerson) return undefined;
  return () =>
    void run(() => {
      retryNow();
      // The button rests as long as one of the answers takes.
      return user.refetch().catch(noop);
    });
}
