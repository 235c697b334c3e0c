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

/** What has become of an event. */
export interface EventUpdate<E = CalendarEvent> {
  /** As it was; nothing for one that was not there. */
  known?: E;
  /** As it is now; nothing once it is gone. */
  fresh?: E;
  /** What there is to tell of it. */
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

function getChanges(old: ComparedEvent, fresh: ComparedEvent | undefined): ChangeKind[] {
  if ((fresh ?? old).status === AttendeeStatus.DECLINED) return [];
  if (!fresh) return ['cancel'];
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
  /** Where the user may have changed it: only invitations and what is called off are others' doing for certain. */
  isBackFromEvent?: boolean;
  /**
   * For an event that has left the list, which it also does by moving to a later day, or to a series that others have made of
   * some of its times.
   */
  findElsewhere: (event: E, oldEvents: readonly E[]) => Promise<E | undefined>;
  /** As other screens have shown it since: moved, say, and answered then. */
  readLastShown: (event: E) => E;
}

export async function findUpdates<E extends ComparedEvent>(
  comparison: Comparison<E>,
): Promise<EventUpdate<E>[]> {
  const { oldEvents, newEvents, oldEventInterval, email, now, isBackFromEvent } = comparison;
  const { findElsewhere, readLastShown } = comparison;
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
    [...oldIndex].map(async ([key, known]): Promise<EventUpdate<E>[]> => {
      const listed = newIndex.get(key);
      const lastShown = listed ? known : readLastShown(known);
      // It has left the list because it is over.
      if (!listed && isOver(known) && isOver(lastShown)) return [];
      const fresh = listed ?? (await findNow(key, known));
      if (!fresh) return [{ known: lastShown, changes: getChanges(lastShown, undefined) }];
      return [{ known, fresh, changes: isBackFromEvent ? [] : getChanges(known, fresh) }];
    }),
  );
  const followed = compared.flat();

  // Beyond the old interval an event is new only to the list. So is a time that its series has brought there from beyond.
  const knownUids = new Set(
    [...oldIndex.values(), ...followed.map(({ fresh }) => fresh)].map((event) => event?.uid),
  );
  const isNew = ({ uid, from, to, status }: E) =>
    !knownUids.has(uid) &&
    status === AttendeeStatus.NEEDS_ACTION &&
    toTimestamp(from) < oldEventInterval.to.getTime() &&
    oldEventInterval.from.getTime() < toTimestamp(to);
  const added = [...newIndex]
    .filter(([key]) => !oldIndex.has(key))
    .map(([, fresh]): EventUpdate<E> => ({ fresh, changes: isNew(fresh) ? ['add'] : [] }));

  return [...followed, ...added];
}
