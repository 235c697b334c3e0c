import { ApolloLink } from '@apollo/client/core';
import type {
  CalendarService,
  EventToCalendarService,
  Holiday,
  OfflineHolidayService,
  OfflineUserService,
  ServerEvent,
  User,
  WriteCalendarsOptions,
} from '@/offline/backend';
import type { OfflineFetchService } from '../prefetch/offline-fetch-service';
import type { LocalCopy } from '../refresh/local-copy';
import type { PageEventService } from '../services/page-event-service';
import { AddRequestLink } from './add-request-link';
import { CacheSaveLink, type CacheSaveServices } from './cache-save-link';

/* One controller for each kind of data: its links fill the local copy from what passes through the client. */

interface FetchingServices extends CacheSaveServices {
  fetchService: OfflineFetchService;
}

export class CalendarController {
  constructor(private readonly init: FetchingServices & { calendarService: CalendarService }) {}

  getApolloLinks(): ApolloLink {
    const { calendarService, context, fetchService } = this.init;
    const cacheSaveCalendarsLink = new CacheSaveLink<Pick<WriteCalendarsOptions, 'calendars'>>(
      {
        operationName: 'CalendarsQuery',
        onResponse: ({ data: { calendars }, deleteCreatedInOffline, heldBack }) =>
          calendarService.writeCalendars({ calendars, deleteCreatedInOffline, keptUids: heldBack.calendars }),
      },
      this.init,
    );
    const addCalendarsRequestLink = new AddRequestLink(
      {
        operationName: ['CalendarsListQuery', 'Calendar'],
        makeRequest: (_operation, controller) => fetchService.fetchCalendars({ controller }),
      },
      context,
    );
    return ApolloLink.from([cacheSaveCalendarsLink, addCalendarsRequestLink]);
  }
}

interface EventControllerInit extends FetchingServices {
  localCopy: LocalCopy;
  eventService: PageEventService;
  eventToCalendarService: EventToCalendarService;
}

export class EventController {
  constructor(private readonly init: EventControllerInit) {}

  getApolloLinks(): ApolloLink {
    const { context, eventService, eventToCalendarService, fetchService, localCopy } = this.init;
    const addCacheEventsRequestLink = new AddRequestLink(
      {
        operationName: ['FetchEvents', 'FetchEventsLite'],
        makeRequest: async ({ variables: { from, to } }, controller) => {
          const uids = (await eventToCalendarService.getAllCalendars())?.map(({ uid }) => uid);
          return fetchService.fetchEvents({ from: new Date(from), to: new Date(to) }, uids, { controller });
        },
      },
      context,
    );
    const saveEventsCacheLink = new CacheSaveLink<{ events: ServerEvent[] }>(
      {
        operationName: 'FetchEvents',
        markOnly: true,
        shadow: true,
        onResponse: async ({ operation, data: { events }, deleteCreatedInOffline, heldBack }) => {
          const { from, to, calendars } = operation.variables;
          context.scheduleSaveFromEvents?.(events, 'runtime-sync');
          await eventService.writeAndRevalidateEvents({
            events: heldBack.leaveOutEvents(events),
            interval: { from, to },
            calendars,
            deleteCreatedInOffline,
            keptUids: heldBack.events,
          });
          localCopy.settle(operation);
        },
      },
      this.init,
    );
    const saveEventsDumbCacheLink = new CacheSaveLink<{ eventsByURIs: ServerEvent[] }>(
      {
        operationName: 'FetchEventsByUris',
        markOnly: true,
        onResponse: ({ data, heldBack }) =>
          eventService.writeEventsDumb({ events: heldBack.leaveOutEvents(data.eventsByURIs) }),
      },
      this.init,
    );
    return ApolloLink.from([addCacheEventsRequestLink, saveEventsCacheLink, saveEventsDumbCacheLink]);
  }
}

export class UserController {
  constructor(private readonly init: CacheSaveServices & { userService: OfflineUserService }) {}

  getApolloLinks(): ApolloLink {
    const { userService } = this.init;
    return new CacheSaveLink<{ user: User | null }>(
      {
        operationName: 'UserQuery',
        onResponse: async ({ data: { user } }) => user && userService.writeUser({ user }),
      },
      this.init,
    );
  }
}

export class HolidayController {
  constructor(private readonly init: CacheSaveServices & { holidayService: OfflineHolidayService }) {}

  getApolloLinks(): ApolloLink {
    const { holidayService } = this.init;
    return new CacheSaveLink<{ holidays: Holiday[] }>(
      {
        operationName: 'HolidaysQuery',
        onResponse: ({ data: { holidays } }) => holidayService.writeHolidays({ holidays }),
      },
      this.init,
    );
  }
}
