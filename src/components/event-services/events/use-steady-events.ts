import isEqual from 'fast-deep-equal';
import { useMemo, useRef } from 'react';
import type { LiteEvent } from '@/client/models';
import { CALENDAR_TASKS_ENABLED } from '@/config/constants';
import { normalizeEventFields } from '@/ui/text';
import { withoutTaskEvents } from '../event-basics';

export type ListedEvent = LiteEvent & { title?: string };

interface Shown<E> {
  events: E[];
  byKey: ReadonlyMap<string, { answered: E; event: E }>;
}

/**
 * The events to show of an answer. One that has not changed stays the same object, also from one interval to the
 * next, and so does the list: cards and their layout are worked out again only for what has changed.
 */
export function useSteadyEvents<E extends ListedEvent>(answer: readonly E[] | undefined): E[] {
  const last = useRef<Shown<E>>({ events: [], byKey: new Map() });
  return useMemo(() => {
    last.current = follow(last.current, answer ?? []);
    return last.current.events;
  }, [answer]);
}

function follow<E extends ListedEvent>(before: Shown<E>, answer: readonly E[]): Shown<E> {
  const byKey = new Map<string, { answered: E; event: E }>();
  for (const answered of CALENDAR_TASKS_ENABLED ? answer : withoutTaskEvents(answer)) {
    const key = `${answered.uid}/${answered.calendar.uid}/${answered.recurrenceID}`;
    const known = before.byKey.get(key);
    const event = known && isEqual(known.answered, answered) ? known.event : normalizeEventFields(answered);
    byKey.set(key, { answered, event });
  }
  const events = [...byKey.values()].map(({ event }) => event);
  const isSameList =
    events.length === before.events.length && events.every((event, index) => event === before.events[index]);
  return { events: isSameList ? before.events : events, byKey };
}
