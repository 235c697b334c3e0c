import type { Database, TableStore } from '@/storage/db';
import type { CalendarService } from '../calendars/calendar-service';
import type { CaldavCalendarRecord, CalendarTables } from '../database/calendar-db';
import { type EventUri, makeOid, uriToOid } from '../events/event-uri';
import type { EventReference } from '../queries/write-events';
import type { EventService } from '../service/event-service';

export interface CaldavServiceInit {
  db: Database<CalendarTables>;
  calendarService: CalendarService;
  eventService: EventService;
}

interface ServerEventTag {
  uri: EventUri & { recurrenceID?: string | null };
  updatedAt: string;
}

interface DiffEventsOptions {
  events: readonly ServerEventTag[];
  /** Whose events were asked for. */
  calendars: readonly string[];
  /** Milliseconds since the epoch. */
  syncBound: { past: number; future: number };
  /** Events that are left out of the comparison. */
  keptUids?: readonly string[];
}

interface EventsDiff {
  added: EventReference[];
  updated: EventReference[];
  /** By their oid. */
  deleted: string[];
  /** Series by their oid that only the server can tell to be gone. */
  candidatesToDelete: [string, EventReference][];
}

function toReference({ eventUID, calendarUID, recurrenceID }: ServerEventTag['uri']): EventReference {
  return { uid: eventUID, calendar: calendarUID, recurrenceID: recurrenceID ?? null };
}

/** Tells what has changed on the server, so that only that is fetched again. */
export class CaldavService {
  private readonly etags: TableStore<CaldavCalendarRecord>;

  constructor(private readonly init: CaldavServiceInit) {
    this.etags = init.db.use('calDAVCalendar');
  }

  /**
   * Compares the server's calendars with the known ones by their entity tags. A calendar goes on counting as changed
   * until its new tag is written, which is to be done once its events are stored.
   */
  async diffCalendarsByEtags({ calendars }: { calendars: readonly CaldavCalendarRecord[] }) {
    const onServer = new Map(calendars.map(({ uid, etag }) => [uid, etag]));
    const known = await this.etags.find();
    const seen = new Set(known.map(({ uid }) => uid));
    const isUpdated = ({ uid, etag }: CaldavCalendarRecord) =>
      onServer.has(uid) && onServer.get(uid) !== etag;
    return {
      added: [...onServer.keys()].filter((uid) => !seen.has(uid)),
      updated: known.filter(isUpdated).map(({ uid }) => uid),
      deleted: [...seen].filter((uid) => !onServer.has(uid)),
    };
  }

  /** For calendars whose events were fetched and stored. */
  async writeCalendarEtags({ calendars }: { calendars: readonly CaldavCalendarRecord[] }): Promise<void> {
    await this.etags.put(calendars.map(({ uid, etag }) => ({ uid, etag })));
  }

  /** Compares the server's events with the stored ones by the times of their last change. */
  async diffEventsByEtags(options: DiffEventsOptions): Promise<EventsDiff> {
    const { events, calendars, syncBound, keptUids = [] } = options;
    const onServer = new Map(events.map((event) => [uriToOid(event.uri), event]));
    const stored = (await this.findEvents(calendars, syncBound)).filter(({ uid }) => !keptUids.includes(uid));
    const seen = new Set(stored.map(({ oid }) => oid));
    const diff: EventsDiff = { added: [], updated: [], deleted: [], candidatesToDelete: [] };

    for (const { oid, uid, calendarID, recurrenceID, recurrenceKind, updatedAt } of stored) {
      const reference = { uid, calendar: calendarID, recurrenceID };
      const serverEvent = onServer.get(oid);
      if (serverEvent) {
        if (serverEvent.updatedAt !== updatedAt) diff.updated.push(reference);
      } else if (recurrenceKind === 'master') {
        diff.candidatesToDelete.push([oid, reference]);
      } else {
        diff.deleted.push(oid);
        // A series whose every occurrence is overridden was not found above, and would show again now.
        const masterOid = makeOid(uid, calendarID);
        if (recurrenceKind === 'override' && !seen.has(masterOid) && !onServer.has(masterOid)) {
          seen.add(masterOid);
          diff.candidatesToDelete.push([masterOid, { ...reference, recurrenceID: null }]);
        }
      }
    }
    for (const [oid, { uri }] of onServer) if (!seen.has(oid)) diff.added.push(toReference(uri));
    return diff;
  }

  deleteCalendars(options: { uids: readonly string[] }): Promise<void> {
    return this.init.calendarService.deleteCalendars(options);
  }

  deleteEventsByOids(options: { oids: readonly string[] }): Promise<void> {
    return this.init.eventService.deleteEventsByOids(options);
  }

  private async findEvents(calendars: readonly string[], { past, future }: DiffEventsOptions['syncBound']) {
    if (calendars.length === 0) return [];
    const interval = { from: past, to: future };
    return this.init.eventService.buildVirtualEventsRaw({ interval, calendars, showDeclined: true });
  }
}
