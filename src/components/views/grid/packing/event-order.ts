/*
 * Orders events for the grid: by time, then the one being created after the others, then by
 * identity, so that equal times do not leave the order to chance.
 */
import { useMemo } from 'react';
import { compareEventsByIdentity, compareEventsByTime, type OrderedEvent } from '@/client/models';
import { VIRTUAL_EVENT_TEMPLATE } from '@/components/event-services';
import type { Interval } from '@/foundation/dates';

type GridEvent = OrderedEvent & Interval;

const isBeingCreated = (event: OrderedEvent) => event.uid === VIRTUAL_EVENT_TEMPLATE.uid;

export function compareEventsByTimeThenIdentity(a: GridEvent, b: GridEvent): number {
  return (
    compareEventsByTime(a, b) ||
    Number(isBeingCreated(a)) - Number(isBeingCreated(b)) ||
    compareEventsByIdentity(a, b)
  );
}

/**
 * Sorts a copy, as sorting in place would change the caller's array.
 */
export function useSortedGridEvents<E extends GridEvent>(events: readonly E[]): E[] {
  return useMemo(() => [...events].sort(compareEventsByTimeThenIdentity), [events]);
}
