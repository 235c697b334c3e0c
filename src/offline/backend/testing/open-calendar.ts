/*
 * Sets up calendar services with known contents for tests. `connectCalendar` wires the config,
 * database, user and event services for a login; `openCalendar` does so under a fresh login and
 * then fills in four calendars and a user. The `make` functions build records with defaults that a
 * test overrides where it matters, and `listEvents` turns an answer into short lines that are easy
 * to compare. A counter shared by the module keeps the logins of different calls apart.
 */
import type { SqlBridge } from '@/storage/db';
import { Access, AttendeeStatus, CalendarType } from '../api/enums';
import type { Event, EventInput } from '../api/schema.generated';
import { EventToCalendarService } from '../calendars/event-to-calendar-service';
import { OfflineConfigService } from '../config/offline-config-service';
import { createOfflineConfigServiceProvider } from '../config/offline-config-service-provider';
import { type CalendarRecord, openCalendarDb } from '../database/calendar-db';
import type { OfflineLogger } from '../logging/offline-logger';
import { EventService } from '../service/event-service';
import { OfflineUserService } from '../users/offline-user-service';

export const ME = 'me@korvalo.example';
export const BOSS = 'boss@korvalo.example';

const ignore = () => undefined;

export const silentLogger: OfflineLogger = {
  debug: ignore,
  info: ignore,
  warn: ignore,
  error: ignore,
  tracer: { error: ignore, log: ignore },
};

/**
 * The given members are spread last, so they replace the defaults. Nested values are replaced
 * whole: passing `reminders: []` leaves no push reminder behind.
 */
export function makeCalendar(uid: string, members: Partial<CalendarRecord> = {}): CalendarRecord {
  return {
    uid,
    title: uid,
    description: '',
    type: CalendarType.PERSONAL,
    isMLCostil: false,
    color: '#9EDBFF',
    owner: { email: ME, name: 'Me' },
    freebusyEnabled: true,
    shareReminders: false,
    receiveSharedReminders: true,
    attendees: [],
    reminders: [{ type: 'push', interval: 600 }],
    sortWeight: 1,
    access: Access.FULL,
    isDefault: false,
    isDefaultKey: 0,
    status: AttendeeStatus.ACCEPTED,
    hiddenStatus: {},
    catalogPath: '',
    isUnsubscribable: false,
    etag: '',
    __createdInOffline: 0,
    ...members,
  };
}

interface CalendarPlace {
  login: string;
  timeZone: string;
  /** Keeps the databases there, not in the browser's. */
  sqlBridge?: SqlBridge;
}

/** The services of a login over its databases; nothing is read or written yet. */
export function connectCalendar({ login, timeZone, sqlBridge }: CalendarPlace) {
  const getConfigService = createOfflineConfigServiceProvider(
    (init) => new OfflineConfigService(init),
    {
      dbEngine: sqlBridge ? 'sql-bridge' : 'idb',
      sqlBridge,
      timeZone,
      reportDatabaseError: ignore,
      buildVersion: 'test',
      tracer: silentLogger.tracer,
      sendMailBridgeLog: ignore,
      // Hands the batch back as it came, so no log entry is dropped or changed.
      loggerCleaner: (batch) => Promise.resolve(batch),
    },
    { logger: silentLogger },
  );
  const configService = getConfigService(login);
  const db = openCalendarDb({ configService, logger: silentLogger });
  // The user is looked up under `ME` whatever the login is; this matches the email that
  // `openCalendar` writes, while the login carries a number in front.
  const userService = new OfflineUserService({ db, login: ME });
  const eventService = new EventService({
    configService,
    db,
    eventToCalendarService: new EventToCalendarService({ db }),
    userService,
    loggerSpace: { scope: () => silentLogger },
  });
  return { configService, db, eventService, userService };
}

let calendarsOpened = 0;

/**
 * A login of its own with four calendars: "home" (the default one), "work", "team" (the boss's, shared with the
 * user) and "read" (nothing there can be changed).
 */
export async function openCalendar({ timeZone = 'Europe/Moscow', sqlBridge }: Partial<CalendarPlace> = {}) {
  // Raised before use, so the first call has the prefix "1-" and the second "2-", and tests in one
  // process do not share a login.
  calendarsOpened += 1;
  const calendar = connectCalendar({ login: `${calendarsOpened}-${ME}`, timeZone, sqlBridge });
  await calendar.db
    .use('calendar')
    .put([
      makeCalendar('home', { isDefault: true, isDefaultKey: 1 }),
      makeCalendar('work'),
      makeCalendar('team', { type: CalendarType.SHARED, owner: { email: BOSS, name: 'Boss' } }),
      makeCalendar('read', { access: Access.READ }),
    ]);
  // `writeUser` puts its own values in place of `features`, `options` and `defaultCalendar`, so
  // what is given for them here only satisfies the type.
  await calendar.userService.writeUser({
    user: {
      email: ME,
      name: 'Me',
      workingDays: [],
      workingTime: { from: '09:00', to: '18:00' },
      timezone: { name: timeZone, offset: 0, regionID: 0 },
      tutorial: 'COMPLETED',
      features: [],
      options: { isBiz: false, hasZuntalAccount: false },
      defaultCalendar: 'home',
    },
  });
  return calendar;
}

export type OpenCalendar = Awaited<ReturnType<typeof openCalendar>>;

/** An hour on Monday, 4 March 2024, in Moscow. */
export function makeEventInput(members: Partial<EventInput> = {}): EventInput {
  // The uid is the same on each call, so a test that creates several separate events has to pass
  // its own. No calendar is named, which sends the event to the default one.
  return {
    uid: 'E',
    title: 'Meeting',
    description: '',
    from: '2024-03-04T10:00:00+03:00',
    to: '2024-03-04T11:00:00+03:00',
    attendeesCanInvite: true,
    ...members,
  };
}

/** What an interval shows, one line an event: its start in UTC and its title. */
export async function listEvents(
  { eventService }: Pick<OpenCalendar, 'eventService'>,
  from: string,
  to: string,
): Promise<string[]> {
  // No calendars are passed, so the choice is left to `findEvents`, which also puts the earliest
  // event first.
  const events = await eventService.findEvents({ interval: { from, to }, buildVirtual: true });
  return events.map(
    ({ fromTs, title }: Pick<Event, 'title'> & { fromTs: number }) =>
      `${new Date(fromTs).toISOString().slice(0, 16)} ${title}`,
  );
}
