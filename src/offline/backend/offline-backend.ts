/*
 * Assembles the calendar backend of one login: it opens the calendar and address book databases,
 * builds the services on top of them, and connects the GraphQL fields to these services. Another
 * thread enters through `rpcCall`, which looks up a function in `operations`; a GraphQL request
 * goes on from there to the root resolver, to the resolver of its field and to a service.
 * Everything is built in the constructor, where each step uses what the earlier ones have
 * assigned.
 */
import { getRuntimeEnv } from '@/config/app-environment/runtime-env';
import type { Database } from '@/storage/db';
import type { AddressBookTables } from '@/storage/services/address-book';
import { CaldavService } from './caldav/caldav-service';
import { CalendarService } from './calendars/calendar-service';
import { EventToCalendarService } from './calendars/event-to-calendar-service';
import type { OfflineConfigKey } from './config/offline-config';
import type { OfflineConfigService } from './config/offline-config-service';
import { openAddressbookDb } from './database/addressbook-db';
import { type CalendarTables, openCalendarDb } from './database/calendar-db';
import { LoggerSpace } from './logging/logger-space';
import type { OfflineLogger, OfflineLoggerSpace } from './logging/offline-logger';
import { STUB_RESOLVERS } from './operations/stub-resolvers';
import { CalendarResolver } from './resolvers/calendar-resolver';
import { EventResolver } from './resolvers/event-resolver';
import { RootResolver } from './resolvers/root-resolver';
import { HolidayResolver, UserResolver } from './resolvers/user-resolvers';
import { EventService } from './service/event-service';
import { OfflineAddressBookService } from './users/offline-address-book-service';
import { OfflineHolidayService } from './users/offline-holiday-service';
import { OfflineUserService } from './users/offline-user-service';

/**
 * The configuration also decides whose backend this is: login, build version and database engine
 * come from its `env`.
 */
export interface OfflineBackendInit {
  configService: OfflineConfigService;
  /** The login's own when absent. */
  loggerSpace?: OfflineLoggerSpace;
}

/** The calendar API of one login, answered from its databases on this device. */
export class OfflineBackend {
  readonly loggerSpace: OfflineLoggerSpace;
  readonly logger: OfflineLogger;
  readonly calendarDb: Database<CalendarTables>;
  readonly addressbookDb: Database<AddressBookTables>;
  readonly userService: OfflineUserService;
  readonly eventToCalendarService: EventToCalendarService;
  readonly eventService: EventService;
  readonly calendarService: CalendarService;
  readonly holidayService: OfflineHolidayService;
  readonly caldavService: CaldavService;
  readonly abService: OfflineAddressBookService;
  readonly rootResolver: RootResolver;
  /** What the page may ask of the worker, by name. */
  readonly operations: ReturnType<OfflineBackend['getOperations']>;

  constructor(readonly init: OfflineBackendInit) {
    const { configService, loggerSpace = LoggerSpace.get({ configService }) } = init;
    const { login } = configService.env;
    this.loggerSpace = loggerSpace;
    this.logger = loggerSpace.scope('offline-back');
    const db = openCalendarDb({ configService, logger: loggerSpace.scope('calendar-db') });
    this.calendarDb = db;
    this.addressbookDb = openAddressbookDb({ configService, logger: loggerSpace.scope('addressbook-db') });

    // The user service and the event-to-calendar service are created once and shared, through
    // `common`, by the event and the calendar service.
    const userService = new OfflineUserService({ db, login });
    const eventToCalendarService = new EventToCalendarService({ db });
    const common = { configService, db, eventToCalendarService, userService };
    this.userService = userService;
    this.eventToCalendarService = eventToCalendarService;
    this.eventService = new EventService({ ...common, loggerSpace });
    this.calendarService = new CalendarService(common);
    this.holidayService = new OfflineHolidayService({ db });
    // Takes the finished event and calendar services, so it has to be created after both.
    this.caldavService = new CaldavService({
      db,
      calendarService: this.calendarService,
      eventService: this.eventService,
    });
    this.abService = new OfflineAddressBookService({ db: this.addressbookDb, loggerSpace });

    // Both members are functions: the time zone is read when the resolver asks for it, not fixed
    // at construction. `changeTogether` hands the run to the event service, so that the event
    // changes of one operation are stored together or not at all.
    this.rootResolver = new RootResolver({
      getTimezone: () => configService.timezone,
      changeTogether: (run) => this.eventService.editTogether(run),
    });
    // Has to follow the services and the root resolver, since `getOperations` reads them from
    // `this` and binds their methods at once; called earlier, it would find them undefined.
    this.operations = this.getOperations();
    this.logger.info('create offline backend instance', {
      env: getRuntimeEnv(),
      version: configService.env.buildVersion,
      login,
      engine: configService.env.dbEngine,
    });
    // May come after `operations` is built: the bound `executeOperation` works on this same root
    // resolver, which receives its fields here.
    this.setupResolver();
  }

  get configService(): OfflineConfigService {
    return this.init.configService;
  }

  get login(): string {
    return this.configService.env.login;
  }

  /** Runs one of the operations on behalf of another thread. */
  async rpcCall(name: string, ...args: unknown[]): Promise<unknown> {
    // The map holds only the table's own entries. With a plain property access, an inherited name
    // such as `constructor` would yield a function and pass the check below.
    const operation = new Map<string, unknown>(Object.entries(this.operations)).get(name);
    // As the method is async, an unknown name reaches the caller as a rejected promise, not as a
    // thrown error.
    if (typeof operation !== 'function') throw new Error(`The offline backend has no operation "${name}"`);
    // The entries are bound methods or arrow functions, so the `this` given here does not change
    // what they work on.
    return Reflect.apply(operation, this, args);
  }

  /**
   * Each resolver class turns one service into a map of root fields. `noop` is given once and
   * answers in queries and mutations alike.
   */
  private setupResolver(): void {
    this.rootResolver.addResolvers(
      STUB_RESOLVERS,
      new CalendarResolver(this.calendarService).getResolver(),
      new EventResolver(this.eventService).getResolver(),
      new UserResolver(this.userService).getResolver(),
      new HolidayResolver(this.holidayService).getResolver(),
      { noop: () => true },
    );
  }

  /**
   * The return type is also the type of `operations`, so an entry added here can be called by name
   * at once. Methods are bound because they are called apart from their objects.
   */
  private getOperations() {
    const { abService, caldavService, calendarService, eventService, loggerSpace, rootResolver } = this;
    return {
      executeOperation: rootResolver.executeOperation.bind(rootResolver),
      // A logger space may lack this method and the next one; the call then resolves to undefined.
      // The async wrapper gives the caller a promise in either case.
      applyLoggerConfig: async () => loggerSpace.applyConfig?.(),
      disposePersistedLogsWrite: async () => loggerSpace.disposePersistedLogsWrite?.(),
      invalidateConfigCache: (keys: readonly OfflineConfigKey[]) => this.configService.invalidateCache(keys),
      writeEvents: eventService.writeEvents.bind(eventService),
      writeEventsDumb: eventService.writeEventsDumb.bind(eventService),
      writeCopies: eventService.writeCopies.bind(eventService),
      followZone: eventService.followZone.bind(eventService),
      writeCalendars: calendarService.writeCalendars.bind(calendarService),
      writeUser: this.userService.writeUser.bind(this.userService),
      writeHolidays: this.holidayService.writeHolidays.bind(this.holidayService),
      diffCalendarsByEtags: caldavService.diffCalendarsByEtags.bind(caldavService),
      diffEventsByEtags: caldavService.diffEventsByEtags.bind(caldavService),
      deleteCalendars: caldavService.deleteCalendars.bind(caldavService),
      deleteEventsByOids: caldavService.deleteEventsByOids.bind(caldavService),
      setAbContacts: abService.setContacts.bind(abService),
      getAbContacts: abService.getContacts.bind(abService),
      getAbSuggests: abService.getSuggests.bind(abService),
    };
  }
}
