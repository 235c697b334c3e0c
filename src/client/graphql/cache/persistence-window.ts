import { addWeeks, endOfWeek, startOfWeek } from 'date-fns';
import { APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG } from '@/config/constants';
import { endOfDayLocal, startOfDayLocal } from '@/foundation/dates';
import type { TimeInterval } from './event-intervals';

/** Events outside of it are not kept for the next start. */
export interface PersistenceWindow {
  times: TimeInterval;
  /** The same for full-day events, which are kept by their calendar dates. */
  days: TimeInterval;
}

export function createPersistenceWindow(now: Date): PersistenceWindow {
  const { weeksBeforeCount, weeksAfterCount } = APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG;
  // Whatever day the calendar's weeks begin on, these run from Sunday to Saturday.
  const start = addWeeks(startOfWeek(now, { weekStartsOn: 0 }), -(weeksBeforeCount || 0));
  const end = addWeeks(endOfWeek(now, { weekStartsOn: 0 }), weeksAfterCount || 0);
  return {
    times: { from: start.getTime(), to: end.getTime() },
    days: { from: startOfDayLocal(start).getTime(), to: endOfDayLocal(end).getTime() },
  };
}
