import type { Interval } from '@/foundation/dates';

export interface OrderedEvent {
  uid?: string | null;
  calendar?: { uid?: string | null } | null;
}

/** Of two that start together the longer comes first: it takes the left column and short ones stack beside it. */
export function compareEventsByTime(a: Interval, b: Interval): number {
  return a.from.getTime() - b.from.getTime() || b.to.getTime() - a.to.getTime();
}

/** An order that does not depend on how the server or the device lists the events, so that they keep their places. */
export function compareEventsByIdentity(a: OrderedEvent, b: OrderedEvent): number {
  return (
    (a.calendar?.uid ?? '').localeCompare(b.calendar?.uid ?? '') || (a.uid ?? '').localeCompare(b.uid ?? '')
  );
}
