import type { CalendarEvent } from '@/client/models';
import { getCurrentUserEmail } from '@/client/user';
import type { Interval } from '@/foundation/dates';
import { hasKey, isDateText, isString, matchesShape } from '@/foundation/guards';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';

/** The events that the user saw at the last visit, as the server gave them, and the time that they covered. */
export interface Snapshot {
  data: { events: readonly CalendarEvent[] };
  interval: Interval;
}

const getEventsKey = () => `updates-events-cache-${getCurrentUserEmail()}`;
const getIntervalKey = () => `updates-interval-cache-${getCurrentUserEmail()}`;

function isStoredInterval(value: unknown): value is { from: string; to: string } {
  return matchesShape(value, { from: isDateText, to: isDateText });
}

function isStoredEvent(value: unknown): value is CalendarEvent {
  return matchesShape(value, {
    uid: isString,
    from: isDateText,
    to: isDateText,
    calendar: { uid: isString },
    organizer: { email: isString },
    attendeesConnection: { edges: Array.isArray },
  });
}

/** The storage was too slow: what it holds has yet to be compared, and is not written over. */
let isUnread = false;

/** One that cannot be read counts as none. */
export async function readSnapshot(): Promise<Snapshot> {
  try {
    const storage = await getKeyValueStorage();
    isUnread = true;
    const texts = await Promise.all(
      [getEventsKey(), getIntervalKey()].map((key) => storage.getItemOrThrow(key)),
    );
    isUnread = false;
    const [data, interval] = texts.map((text): unknown => JSON.parse(text ?? 'null'));
    if (hasKey(data, 'events') && Array.isArray(data.events) && isStoredInterval(interval)) {
      return {
        data: { events: data.events.filter(isStoredEvent) },
        interval: { from: new Date(interval.from), to: new Date(interval.to) },
      };
    }
  } catch (error) {
    AppLogger.get().error('[updates#readSnapshot] the stored events cannot be read', { error });
  }
  const now = new Date();
  return { data: { events: [] }, interval: { from: now, to: now } };
}

export async function writeSnapshot({ data, interval }: Snapshot): Promise<void> {
  if (isUnread) return;
  try {
    const storage = await getKeyValueStorage();
    await storage.setItem(getEventsKey(), JSON.stringify(data));
    await storage.setItem(getIntervalKey(), JSON.stringify(interval));
  } catch (error) {
    AppLogger.get().error('[updates#writeSnapshot] the events were not stored', { error });
  }
}
