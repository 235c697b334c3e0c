/*
 * Builds the set of services that the page works with, in order of dependency: user and
 * event-to-calendar first, then events and calendars on top of them, then the CalDAV service on
 * top of those two. One calendar database is shared by all but the address book, which opens its
 * own. Methods named in a delegateMethods call go through the delegate; the others run on the
 * page.
 */
import {
  CaldavService,
  CalendarService,
  type CalendarTables,
  EventToCalendarService,
  type OfflineConfigService,
  OfflineHolidayService,
  OfflineUserService,
  openAddressbookDb,
} from '@/offline/backend';
import type { Database } from '@/storage/db';
import type { Delegate, OfflineContext } from '../offline-platform';
import type { OfflineFetchService } from '../prefetch/offline-fetch-service';
import type { LocalChanges } from '../queue/local-changes';
import { delegateMethods } from './delegate-methods';
import { PageAddressBookService } from './page-address-book-service';
import { PageEventService } from './page-event-service';

/** Compares the device's tags with the server's, and removes what is gone, through the worker. */
class OfflineCaldavService extends CaldavService {
  constructor(init: ConstructorParameters<typeof CaldavService>[0], delegate: Delegate) {
    super(init);
    // The replacements sit on the instance and shadow the prototype's methods, so calls that the
    // base class makes through this are delegated too.
    delegateMethods<CaldavService>(this, delegate, {
      diffCalendarsByEtags: 'diffCalendarsByEtags',
      diffEventsByEtags: 'diffEventsByEtags',
      deleteCalendars: 'deleteCalendars',
      deleteEventsByOids: 'deleteEventsByOids',
    });
  }
}

interface PageServicesInit {
  configService: OfflineConfigService;
  calendarDb: Database<CalendarTables>;
  fetchService: OfflineFetchService;
  changes: LocalChanges;
}

/** The backend's services as the page uses them: their heavy work goes to the worker while that answers. */
export function createPageServices(
  { configService, calendarDb: db, fetchService, changes }: PageServicesInit,
  context: OfflineContext,
) {
  const { delegate, loggerSpace } = context;
  const addressbookDb = openAddressbookDb({ configService, logger: loggerSpace.scope('addressbook-db') });

  // delegateMethods changes the instance and returns the same one, so services that receive
  // userService below also write the user through the delegate.
  const userService = delegateMethods(
    new OfflineUserService({ db, login: configService.env.login }),
    delegate,
    {
      writeUser: 'writeUser',
    },
  );
  const eventToCalendarService = new EventToCalendarService({ db });
  const common = { configService, db, eventToCalendarService, userService };
  // Not wrapped here, as PageEventService delegates its own methods in its constructor.
  const eventService = new PageEventService({ ...common, fetchService, changes }, context);
  const calendarService = delegateMethods(new CalendarService(common), delegate, {
    writeCalendars: 'writeCalendars',
  });
  const holidayService = delegateMethods(new OfflineHolidayService({ db }), delegate, {
    writeHolidays: 'writeHolidays',
  });
  // Takes the finished calendar and event services, so their writes are already delegated when it
  // calls them.
  const caldavService = new OfflineCaldavService({ db, calendarService, eventService }, delegate);
  const addressbookService = new PageAddressBookService(
    { db: addressbookDb, login: configService.env.login, fetchService },
    context,
  );

  return {
    calendarDb: db,
    userService,
    eventToCalendarService,
    eventService,
    calendarService,
    holidayService,
    caldavService,
    addressbookService,
  };
}

/**
 * Derived from the returned object, so a service added or removed there changes this type as well.
 */
export type PageServices = ReturnType<typeof createPageServices>;
