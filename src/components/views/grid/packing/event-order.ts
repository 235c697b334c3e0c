import { useMemo } from 'react';
import { VIRTUAL_EVENT_TEMPLATE } from '@/components/event-services';
import type { Interval } from '@/foundation/dates';

export interface OrderedEvent extends Interval {
  uid?: string | null;
  calendar?: { uid?: string | null } | null;
}

/** Of two that start together the longer comes first: it takes the left column and short ones stack beside it. */
export function compareEventsByTime(a: Interval, b: Interval): number {
  return a.from.getTime() - b.from.getTime() || b.to.getTime() - a.to.getTime();
}

const isBeingCreated = (event: OrderedEvent) => event.uid === VIRTUAL_EVENT_TEMPLATE.uid;

/** An order that does not depend on how the server lists the events, so cards keep their places. */
function compareEventsByIdentity(a: OrderedEvent, b: OrderedEvent): number {
  return (
    Number(isBeingCreated(a)) - Number(isBeingCreated(b)) ||
    (a.calendar?.uid ?? '').localeCompare(b.calendar?.uid ?? '') ||
    (a.uid ?? '').localeCompare(b.uid ?? '')
  );
}

export function compareEventsByTimeThenIdentity(a: OrderedEvent, b: OrderedEvent): number {
  return compareEventsByTime(a, b) || compareEventsByIdentity(a, b);
}

export function useSortedGridEvents<E extends OrderedEvent>(events: readonly E[]): E[] {
  return useMemo(() => [...events].sort(compareEventsByTimeThenIdentity), [events]);
}
