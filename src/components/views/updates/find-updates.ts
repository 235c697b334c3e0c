import type { CalendarEvent } from '@/client/models';
import { AttendeeStatus, CalendarType } from '@/config';
import { type Interval, toCalendarDate, toTimestamp } from '@/foundation/dates';
import { toZonedDate } from '@/ui/view-state';

export type ChangeKind = 'add' | 'cancel' | 'updateTime' | 'updateCall' | 'updateLocation';

export type ComparedEvent = Pick<
  CalendarEvent,
  'uid' | 'recurrenceID' | 'from' | 'to' | 'status' | 'call'
> & {
  calendar: Pick<CalendarEvent['calendar'], 'type'>;
  organizer: { email: string };
  location?: { description?: string | null } | null;
};

export interface EventUpdate<E = CalendarEvent> {
  event: E;
  changes: ChangeKind[];
}

/**
 * Without the calendar: an invitation that the user has moved to another of theirs is the same one. Without the hour:
 * a series that is moved to another one names its times anew, and they would pass for cancelled.
 */
export function getUpdateKey({ uid, recurrenceID }: Pick<ComparedEvent, 'uid' | 'recurrenceID'>): string {
  return `${uid}/${recurrenceID ? toCalendarDate(toZonedDate(recurrenceID)) : null}`;
}

/** What others have invited the user to, and is not over. */
function indexWatchedEvents<E extends ComparedEvent>(
  events: readonly E[],
  email: string,
  now: number,
): Map<string, E> {
  const watched = events.filter(
    ({ organizer, calendar, to }) =>
      organizer.email !== email && calendar.type === CalendarType.PERSONAL && now < toTimestamp(to),
  );
  return new Map(watched.map((event) => [getUpdateKey(event), event]));
}

function getChanges(old: ComparedEvent, fresh: ComparedEvent): ChangeKind[] {
  const changes: ChangeKind[] = [];
  if (toTimestamp(old.from) !== toTimestamp(fresh.from) || toTimestamp(old.to) !== toTimestamp(fresh.to))
    changes.push('updateTime');
  if ((old.call || '') !== (fresh.call || '')) changes.push('updateCall');
  if ((old.location?.description || '') !== (fresh.location?.description || ''))
    changes.push('updateLocation');
  return changes;
}

interface Comparison<E> {
  oldEvents: readonly E[];
  newEvents: readonly E[];
  oldEventInterval: Interval;
  email: string;
  now: number;
  /** For an event that has left the list, which it also does by moving to a later day. */
  findElsewhere: (event: E) => Promise<E | undefined>;
}

export async function findUpdates<E extends ComparedEvent>(
  comparison: Comparison<E>,
): Promise<EventUpdate<E>[]> {
  const { newEvents, oldEventInterval, email, now, findElsewhere } = comparison;
  const oldIndex = indexWatchedEvents(comparison.oldEvents, email, now);
  const newIndex = indexWatchedEvents(newEvents, email, now);

  const changed = await Promise.all(
    [...oldIndex].map(async ([key, old]): Promise<EventUpdate<E>> => {
      const wasDeclined = old.status === AttendeeStatus.DECLINED;
      const fresh = newIndex.get(key) ?? (wasDeclined ? undefined : await findElsewhere(old));
      if (!fresh) return { event: old, changes: wasDeclined ? [] : ['cancel'] };
      return {
        event: fresh,
        changes: fresh.status === AttendeeStatus.DECLINED ? [] : getChanges(old, fresh),
      };
    }),
  );

  // Beyond the old interval an event is new only to the list.
  const added = [...newIndex]
    .filter(
      ([key, { from, to, status }]) =>
        !oldIndex.has(key) &&
        status === AttendeeStatus.NEEDS_ACTION &&
        toTimestamp(from) < oldEventInterval.to.getTime() &&
        oldEventInterval.from.getTime() < toTimestamp(to),
    )
    .map(([, event]): EventUpdate<E> => ({ event, changes: ['add'] }));

  return [...changed.filter(({ changes }) => changes.length > 0), ...added];
}
