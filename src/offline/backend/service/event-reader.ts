/*
 * Reads the stored events of a login and joins them with their calendars. Interval questions pass
 * through `findEvents`: it settles the calendars, gets stored events and series for the interval,
 * lets `buildVirtualEventsRaw` turn them into what is shown, then sorts, cuts and joins. Text
 * search runs the same path, but keeps the whole answer in a search cache and cuts pages from it.
 * A single event is looked up by its uri and, failing that, worked out from its series. The time
 * zone in which series are expanded comes from `getMoment`, so these answers agree about days.
 */
import { sortBy } from 'es-toolkit';
import { type Interval, isValidTimezone } from '@/foundation/dates';
import type { TableStore } from '@/storage/db';
import type { QueryArguments } from '../api/schema.generated';
import type { CalendarServiceInit } from '../calendars/calendar-service';
import type { EventToCalendarService } from '../calendars/event-to-calendar-service';
import type { EventDeps } from '../config/offline-config';
import type { OfflineConfigService } from '../config/offline-config-service';
import type { CalendarRecord } from '../database/calendar-db';
import type { UserMoment } from '../dates/user-moment';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import { findOccurrence, toChain } from '../editing/find-occurrence';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToOid } from '../events/event-uri';
import { toVirtualOccurrence } from '../events/to-virtual-occurrence';
import { findInvitations } from '../invitations/find-invitations';
import type { OfflineLogger, OfflineLoggerSpace } from '../logging/offline-logger';
import { buildVirtualEventsRaw } from '../queries/build-virtual-events';
import { type EventFilter, findEventsByRecurrenceKindInInterval } from '../queries/find-events-in-interval';
import { SearchCache } from '../queries/search-cache';
import { hasAnyOccurrence, occursAt } from '../recurrence/expand-occurrences';
import type { OfflineUserService } from '../users/offline-user-service';

export interface EventServiceInit extends CalendarServiceInit {
  loggerSpace: OfflineLoggerSpace;
}

/** An event as answers hold it, with all that the schema tells of its calendar. */
export type EventWithCalendar = Omit<EventRecord, 'calendar'> & { calendar: CalendarRecord };

interface RawOptions extends EventFilter {
  interval: Interval<Instant>;
  /** Shows series as their occurrences. */
  buildVirtual?: boolean | null;
}

/**
 * `calendars` is declared anew because callers may pass null or leave it out here, while the raw
 * query gets the uids already settled by `findEventsCalendars`.
 */
interface FindEventsOptions extends Omit<RawOptions, 'calendars'> {
  /** Uids; without them all accepted calendars, or the default one. */
  calendars?: readonly string[] | null;
  fallbackDefaultCalendar?: boolean | null;
  /** How many events, the earliest first; all of them when 0 or absent. */
  limit?: number | null;
}

type SearchOptions = QueryArguments['eventsBySearch'];

export interface Inbox {
  events: {
    hasEvents: boolean;
    connection: {
      pageInfo: { hasNextPage: boolean; hasPreviousPage: boolean };
      edges: { node: EventWithCalendar; cursor: string }[];
    };
  };
}

/**
 * Works on a shallow copy, so the record that came from the store keeps its own `calendar` member.
 */
export function withCalendar(event: EventRecord, calendar: CalendarRecord): EventWithCalendar {
  return { ...event, calendar };
}

/** Answers questions about the stored events. */
export class EventReader {
  readonly eventStore: TableStore<EventRecord>;
  readonly eventToCalendarService: EventToCalendarService;
  readonly userService: OfflineUserService;
  readonly logger: OfflineLogger;
  /**
   * Protected because the writing subclass has to empty it after its changes; an answer left here
   * would outlive the events it was built from.
   */
  protected readonly searchCache = new SearchCache<EventWithCalendar>();
  private readonly configService: OfflineConfigService;

  constructor({ configService, db, eventToCalendarService, userService, loggerSpace }: EventServiceInit) {
    this.configService = configService;
    this.eventStore = db.use('event');
    this.eventToCalendarService = eventToCalendarService;
    this.userService = userService;
    this.logger = loggerSpace.scope('event-service');
    // Events can also disappear through the calendar service, without any call to this class, so
    // the cache has to hear of it from there.
    eventToCalendarService.onEventsDeleted(() => this.searchCache.clear());
  }

  deps(): Promise<EventDeps> {
    return this.configService.getEventDeps();
  }

  /** By the account's clocks, as on the server: a series must not change its days because the device travels. */
  async getMoment(): Promise<UserMoment> {
    const { env, timezone } = this.configService;
    // A zone set in the environment wins, and then the user is not even read. Otherwise the
    // account's zone counts if it is a valid name, and the zone of the config service stands in
    // when there is no user or the name is unknown.
    const user = env.timeZone ? undefined : await this.userService.getUser();
    const ofAccount = user?.timezone.name;
    return { now: Date.now(), timezone: ofAccount && isValidTimezone(ofAccount) ? ofAccount : timezone };
  }

  async findEvents({
    calendars: uids,
    fallbackDefaultCalendar,
    limit,
    ...options
  }: FindEventsOptions): Promise<EventWithCalendar[]> {
    const { calendarsByUid, calendarsUids } = await this.eventToCalendarService.findEventsCalendars({
      uids,
      fallbackDefaultCalendar,
    });
    const events = await this.buildVirtualEventsRaw({ ...options, calendars: calendarsUids });
    // A limit of 0 or null becomes undefined, which makes `slice` keep everything. The cut comes
    // before the join, so events whose calendar is not in the map still count: with limit 3 and
    // one such event among the first three, two are answered.
    return sortBy(events, ['fromTs'])
      .slice(0, limit || undefined)
      .flatMap((event) => {
        const calendar = calendarsByUid.get(event.calendarID);
        return calendar ? withCalendar(event, calendar) : [];
      });
  }

  /** The events of the interval in no order and without their calendars. */
  async buildVirtualEventsRaw({ interval, buildVirtual, ...filter }: RawOptions): Promise<EventRecord[]> {
    // No index has a range that ends before it begins.
    if (toEpochMs(interval.from) > toEpochMs(interval.to)) return [];
    const [found, { timezone }] = await Promise.all([
      findEventsByRecurrenceKindInInterval(this.eventStore, interval, filter),
      this.getMoment(),
    ]);
    return buildVirtualEventsRaw(found, { interval, buildVirtual, timezone });
  }

  /** The stored event, or what the series has at the start that the uri names. */
  async findEvent({ uri }: { uri: EventUri }): Promise<EventWithCalendar> {
    const [event, calendar, { timezone }] = await Promise.all([
      this.findEventByUriOrOid(uri),
      this.eventToCalendarService.getCalendarUnsafe(uri.calendarUID),
      this.getMoment(),
    ]);
    if (event) {
      // A series can be stored and still have no occurrence left; it is then treated like an event
      // that does not exist.
      if (event.recurrenceKind === 'master' && !hasAnyOccurrence(event, timezone))
        throw new EventNotFoundError(uri);
      return withCalendar(event, calendar);
    }
    const { eventUID: uid, calendarUID: calendarID, recurrenceID } = uri;
    if (!recurrenceID) throw new EventNotFoundError(uri);
    // Nothing is stored under the uri itself, so all records with this uid in this calendar are
    // fetched, and the master among them decides whether there is an occurrence at that start.
    const series = toChain(await this.eventStore.find({ index: 'chainIndex', keys: [{ uid, calendarID }] }));
    const { master } = series;
    if (!master || !occursAt(master, recurrenceID, timezone)) throw new EventNotFoundError(uri);
    // Whoever has changed it by itself may have called it by the hour of other clocks.
    const override = findOccurrence(series, recurrenceID, timezone)?.override;
    // A changed occurrence takes precedence over one computed from the master, or the user's own
    // edits to it would be hidden.
    return withCalendar(override ?? toVirtualOccurrence(master, toEpochMs(recurrenceID), timezone), calendar);
  }

  /**
   * A string is taken as an oid as it stands; a uri is first turned into one.
   */
  findEventByUriOrOid(uriOrOid: EventUri | string): Promise<EventRecord | undefined> {
    return this.eventStore.get(typeof uriOrOid === 'string' ? uriOrOid : uriToOid(uriOrOid));
  }

  async searchEvents(options: SearchOptions): Promise<EventWithCalendar[]> {
    const { pattern, from, to, calendars, limit } = options;
    const offset = options.offset ?? 0;
    // Offset and limit stay out of both the key and the query, so the pages of one search share
    // one cached answer.
    const events = await this.searchCache.get(this.formatSearchCacheKey(options), () =>
      this.findEvents({ interval: { from, to }, calendars, pattern, buildVirtual: true }),
    );
    // Offset 20 with limit 10 gives positions 20 to 29; without a limit, or with 0, everything
    // from the offset on is answered.
    return events.slice(offset, limit ? offset + limit : undefined);
  }

  /** The events that wait for the user's answer. */
  async inbox(): Promise<Inbox> {
    const [events, { calendarsMap }] = await Promise.all([
      this.getMoment().then((moment) => findInvitations(this.eventStore, moment)),
      this.eventToCalendarService.getAllCalendarsMap(),
    ]);
    // Invitations in a calendar that the map does not hold are left out, and `hasEvents` is taken
    // from what remains.
    const edges = events.flatMap((event) => {
      const calendar = calendarsMap.get(event.calendarID);
      return calendar ? [{ node: withCalendar(event, calendar), cursor: '' }] : [];
    });
    const pageInfo = { hasNextPage: false, hasPreviousPage: false };
    return { events: { hasEvents: edges.length > 0, connection: { pageInfo, edges } } };
  }

  private formatSearchCacheKey({ pattern, from, to, calendars }: SearchOptions): string {
    // The uids are sorted so that "work, home" and "home, work" give the same key. They are copied
    // first because `sort` changes its array in place, and this one belongs to the caller.
    return [pattern, from, to, ...[...(calendars ?? [])].sort()].join(':');
  }
}
