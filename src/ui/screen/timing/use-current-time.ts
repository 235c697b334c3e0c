import { toUserTimezone } from '@/config/user-time';
import { MS_IN_MINUTE } from '@/foundation/dates';
import { useClock } from '@/ui/view-state';

/** The wall clock of the user's zone, read again at every full period. */
export function useCurrentTime(periodMs = MS_IN_MINUTE): Date {
  return useClock(
    () => toUserTimezone(),
    () => periodMs - (Date.now() % periodMs),
  );
}
