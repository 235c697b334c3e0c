import { useCurrentUser, useDetailedCalendars } from '@/client/models';
import { retryNow, useIsOnline } from '@/client/network';
import { noop } from '@/foundation/functions';
import { useSingleRun } from '@/foundation/state/react';

/**
 * For a form that waits for its calendar, once that could not be had: a login page, say, has answered in place of the
 * server. Which one a new event gets depends on its user, too.
 */
export function useAskForCalendars(isAwaited: boolean): (() => void) | undefined {
  const calendars = useDetailedCalendars();
  const user = useCurrentUser();
  const isOnline = useIsOnline();
  const [isAsking, run] = useSingleRun();
  const hasFailed = (calendars.error && !calendars.data) || (user.error && !user.loaded);
  if (!isAwaited || !hasFailed || !isOnline || isAsking) return undefined;
  return () =>
    void run(() => {
      retryNow();
      // The button rests as long as one of the answers takes.
      return user.refetch().catch(noop);
    });
}
