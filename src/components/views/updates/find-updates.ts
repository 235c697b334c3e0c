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

/** What others have invited the user to. */
function indexWatchedEvents<E extends ComparedEvent>(events: readonly E[], email: string): Map<string, E> {
  const watched = events.filter(
    ({ organizer, calendar }) => organizer.email !== email && calendar.type === CalendarType.PERSONAL,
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
  /**
   * For an event that has left the list, which it also does by moving to a later day, or to a series that others have made of
   * some of its times.
   */
  findElsewhere: (event: E, oldEvents: readonly E[]) => Promise<E | undefined>;
}

export async function findUpdates<E extends ComparedEvent>(
  comparison: Comparison<E>,
): Promise<EventUpdate<E>[]> {
  const { oldEvents, newEvents, oldEventInterval, email, now, findElsewhere } = comparison;
  const isOver = ({ to }: ComparedEvent) => toTimestamp(to) <= now;
  const oldIndex = indexWatchedEvents(oldEvents, email);
  const newIndex = indexWatchedEvents(
    newEvents.filter((event) => !isOver(event)),
    email,
  );

  async function findNow(key: string, old: E): Promise<E | undefined> {
    const found = await findElsewhere(old, oldEvents);
    if (!found || getUpdateKey(found) === key) return found;
    // For a day that a series has lost, its nearest time is found, which was there before.
    return oldIndex.has(getUpdateKey(found)) || isOver(found) ? undefined : found;
  }

  const compared = await Promise.all(
    [...oldIndex].map(async ([key, old]): Promise<EventUpdate<E>> => {
      const isMissed = old.status !== AttendeeStatus.DECLINED && !isOver(old);
      const fresh = newIndex.get(key) ?? (isMissed ? await findNow(key, old) : undefined);
      if (!fresh) return { event: old, changes: isMissed ? ['cancel'] : [] };
      return {
        event: fresh,
        changes: fresh.status === AttendeeStatus.DECLINED ? [] : getChanges(old, fresh),
      };
    }),
  );

  // Beyond the old interval an event is new only to the list. So is a time that its series has brought there from beyond.
  const knownUids = new Set(
    [...oldIndex.values(), ...compared.map(({ event }) => event)].map(({ uid }) => uid),
  );
  const added = [...newIndex.values()]
    .filter(
      ({ uid, from, to, status }) =>
        !knownUids.has(uid) &&
        status === AttendeeStatus.NEEDS_ACTION &&
        toTimestamp(from) < oldEventInterval.to.getTime() &&
        oldEventInterval.from.getTime() < toTimestamp(to),
    )
    .map((event): EventUpdate<E> => ({ event, changes: ['add'] }));

  return [...compared.filter(({ changes }) => changes.length > 0), ...added];
}
