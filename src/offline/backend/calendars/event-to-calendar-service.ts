/*
 * Looks up calendars and events in the local tables, and removes the events of calendars along
 * with their stored tags. The lookups ending in Unsafe throw when the record is missing, whereas
 * findCalendar passes on what the store gives. Queries settle their calendars through
 * findEventsCalendars, which also gives the uids and a map by uid. Once a deletion is through, the
 * registered listeners are called, so they have to be registered beforehand to hear of it.
 */
import type { Database, TableStore } from '@/storage/db';
import { Access, AttendeeStatus } from '../api/enums';
import type { CaldavCalendarRecord, CalendarRecord, CalendarTables } from '../database/calendar-db';
import { CalendarNotFoundError, EventNotFoundError, NoWriteAccessError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';

interface CalendarChoice {
  uids?: readonly string[] | null;
  fallbackDefaultCalendar?: boolean | null;
}

function toMap(calendars: readonly CalendarRecord[]): Map<string, CalendarRecord> {
  // Should a uid occur twice, the later record wins, at the place of the first.
  return new Map(calendars.map((calendar) => [calendar.uid, calendar]));
}

/** What the calendars and their events have to know of each other. */
export class EventToCalendarService {
  private readonly calendarStore: TableStore<CalendarRecord>;
  private readonly eventStore: TableStore<EventRecord>;
  private readonly etagStore: TableStore<CaldavCalendarRecord>;
  private readonly deletionListeners = new Set<() => void>();

  constructor({ db }: { db: Database<CalendarTables> }) {
    this.calendarStore = db.use('calendar');
    this.eventStore = db.use('event');
    this.etagStore = db.use('calDAVCalendar');
  }

  findCalendar({ uid }: { uid: string }): Promise<CalendarRecord | undefined> {
    return this.calendarStore.get(uid);
  }

  async getCalendarUnsafe(uid: string): Promise<CalendarRecord> {
    const calendar = await this.calendarStore.get(uid);
    if (!calendar) throw new CalendarNotFoundError({ calendar: uid });
    return calendar;
  }

  async getWriteAccessCalendarUnsafe(uid: string): Promise<CalendarRecord> {
    const calendar = await this.getCalendarUnsafe(uid);
    // Only READ is refused; every other access level passes. A missing calendar has already thrown
    // by now.
    if (calendar.access === Access.READ) throw new NoWriteAccessError();
    return calendar;
  }

  async getDefaultCalendarUnsafe(): Promise<CalendarRecord> {
    // The index is on isDefaultKey, a number, hence 1 and not true. Should several match, the
    // first is taken.
    const [calendar] = await this.calendarStore.find({ index: 'isDefaultIndex', keys: [1] });
    if (!calendar) throw new CalendarNotFoundError();
    return calendar;
  }

  async getEventUnsafe(oid: string): Promise<EventRecord> {
    const event = await this.eventStore.get(oid);
    if (!event) throw new EventNotFoundError();
    return event;
  }

  async getAllCalendars(): Promise<CalendarRecord[] | undefined> {
    const calendars = await this.calendarStore.find();
    // An empty table gives undefined here, while getAllCalendarsMap gives an empty list and an
    // empty map.
    return calendars.length > 0 ? calendars : undefined;
  }

  async getAllCalendarsMap() {
    const calendars = await this.calendarStore.find();
    return { calendars, calendarsMap: toMap(calendars) };
  }

  /** The calendars of a query: those it names, else the default one when asked for, else all accepted ones. */
  async findEventsCalendars(choice: CalendarChoice) {
    const calendars = await this.findCalendars(choice);
    const calendarsByUid = toMap(calendars);
    return { calendars, calendarsUids: [...calendarsByUid.keys()], calendarsByUid };
  }

  async deleteEventsFromCalendars({ calendars }: { calendars: readonly string[] }): Promise<void> {
    // First: a tag without its events would keep them away if the calendar comes back.
    await this.etagStore.purge({ keys: calendars });
    await this.eventStore.purge({ index: 'calendarIndex', keys: calendars });
    // Reached only when both purges have succeeded, so listeners never hear of events that are
    // still stored.
    for (const listener of this.deletionListeners) listener();
  }

  /** For whoever remembers events. */
  onEventsDeleted(listener: () => void): void {
    this.deletionListeners.add(listener);
  }

  private async findCalendars({ uids, fallbackDefaultCalendar }: CalendarChoice): Promise<CalendarRecord[]> {
    // An empty list is truthy too: it counts as a choice and does not lead on to the default or
    // the accepted calendars.
    if (uids) return this.calendarStore.find({ keys: uids });
    if (fallbackDefaultCalendar) return [await this.getDefaultCalendarUnsafe()];
    return this.calendarStore.find({ index: 'statusIndex', keys: [AttendeeStatus.ACCEPTED] });
  }
}
