import { useMemo } from 'react';
import { getOrCreate } from '@/foundation/functions';
import { toShownLine } from '@/foundation/text';
import type { EventTimes, WithDates } from './calendar-event';
import { compareEventsByIdentity, compareEventsByTime, type OrderedEvent } from './event-order';
import { toDisplayDates } from './to-display-dates';
import { useDisplayEvents } from './use-display-events';

interface ListedEvent extends EventTimes, OrderedEvent {
  title?: string | null;
  location?: { description?: string | null } | null;
}

/** An event that has not changed gives the same object again, so that its card is not drawn anew. */
const shortened = new WeakMap<ListedEvent, ListedEvent>();

function shorten<E extends ListedEvent>(event: E): E;
function shorten(event: ListedEvent): ListedEvent {
  return getOrCreate(shortened, event, () => {
    const { location } = event;
    const title = event.title && toShownLine(event.title);
    const description = location?.description && toShownLine(location.description);
    const isShort = title === event.title && description === location?.description;
    return isShort ? event : { ...event, title, location: { ...location, description } };
  });
}

/** The event as rows and cards draw it. What a form shows and saves is never taken from here. */
export function toListedEvent<E extends ListedEvent>(event: E): WithDates<E> {
  return toDisplayDates(shorten(event));
}

export function useListedEvents<E extends ListedEvent>(events: readonly E[]): WithDates<E>[] {
  const shown = useDisplayEvents(useMemo(() => events.map((event) => shorten(event)), [events]));
  return useMemo(
    () => [...shown].sort((a, b) => compareEventsByTime(a, b) || compareEventsByIdentity(a, b)),
    [shown],
  );
}
