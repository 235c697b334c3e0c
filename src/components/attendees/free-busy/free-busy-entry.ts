import { toUserTimezone } from '@/config/user-time';
import { ensureDate, type Interval } from '@/foundation/dates';

/** How far ahead of the event's day the busy times are known. */
export const FREEBUSY_WINDOW_DAYS = 30;

export interface FreeBusyEntry {
  email: string;
  /** When the person is busy, as ISO texts. */
  freebusy: readonly { from: string; to: string }[];
}

export function toBusyIntervals(entries: readonly FreeBusyEntry[]): Interval[] {
  return entries
    .flatMap(({ freebusy }) => freebusy)
    .map(({ from, to }) => ({ from: toUserTimezone(ensureDate(from)), to: toUserTimezone(ensureDate(to)) }));
}
