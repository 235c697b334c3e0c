import type { Interval } from '@/foundation/dates';
import { toZonedDate } from '@/ui/view-state';

/** How far ahead of the event's day the busy times are known. */
export const FREEBUSY_WINDOW_DAYS = 30;

export interface FreeBusyEntry {
  email: string;
  /** When the person is busy, as ISO texts. */
  freebusy: readonly { from: string; to: string }[];
}

/** By the clock of the form, with whose times they are compared. */
export function toBusyIntervals(entries: readonly FreeBusyEntry[]): Interval[] {
  return entries
    .flatMap(({ freebusy }) => freebusy)
    .map(({ from, to }) => ({ from: toZonedDate(from), to: toZonedDate(to) }));
}
