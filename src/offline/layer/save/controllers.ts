import { ApolloLink } from '@apollo/client/core';
import { noop } from '@/foundation/functions';
import {
  type CalendarRecord,
  type CalendarService,
  type EventToCalendarService,
  type Holiday,
  type OfflineHolidayService,
  type OfflineUserService,
  readInZone,
  type ServerEvent,
  toRecords,
  type User,
  type WriteCalendarsOptions,
} from '@/offline/backend';
import type { OfflineFetchService } from '../prefetch/offline-fetch-service';
import type { HeldBack } from '../queue/sending-plan';
import type { LocalCopy } from '../refresh/local-copy';
import type { PageEventService } from '../services/page-event-service';
import type { DataSyncService } from '../sync/data-sync-service';
import { AddRequestLink } from './add-request-link';
import { CacheSaveLink, type CacheSaveServices } from './cache-save-link';

/* One controller for each kind of data: its links fill the local copy from what passes through the client. */

const ACCOUNT_LOCK = 'calendar-offline-user';

interface FetchingServices extends CacheSaveServices {
  fetchService: OfflineFetchService;
}

interface CalendarControllerInit extends FetchingServices {
  calendarService: CalendarService;
  dataSyncService: Pick<DataSyncService, 'syncCalendarsAnew'>;
}

export class CalendarController {
  constructor(private readonly init: CalendarControllerInit) {}

  getApolloLinks(): ApolloLink {
    const { calendarService, context, dataSyncService, fetchService } = this.init;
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
        makeRequest: async (_operation, controller) => {
          const before = (await calendarService.findCalendars()).map(({ uid }) => uid);
          await fetchService.fetchCalendars({ controller });
          const isNew = ({ uid }: CalendarRecord) => !before.includes(uid);
          // The first sync fetches all of them.
          if (before.length > 0 && (await calendarService.findCalendars()).some(isNew))
            // Whoever has just subscribed to one may soon be without a network.
            await dataSyncService.syncCalendarsAnew();
        },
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
  userService: OfflineUserService;
}

interface UserAnswer {
  user?: User | null;
}

export class EventController {
  constructor(private readonly init: EventControllerInit) {}

  getApolloLinks(): ApolloLink {
    const { changes, context, eventService, eventToCalendarService, fetchService, localCopy, userService } =
      this.init;
    /** The copy names the days of all rules by the clocks of one zone, which stays until they are stored. */
    const storeInOwnZone = (
      events: readonly ServerEvent[],
      { user }: UserAnswer,
      store: (events: readonly ServerEvent[]) => Promise<void>,
    ) =>
      context.withLock(ACCOUNT_LOCK, async () => {
        const own = (await userService.getUser())?.timezone.name;
        const zone = user?.timezone.name;
        if (!own || !zone || zone === own) return store(events);
        // Another device has moved the account, unless the answer is an old one. Should this fail, the next answer asks again.
        fetchService.fetchUser().catch(noop);
        return store(events.map((event) => readInZone(event, zone, own)));
      });
    const leaveOutHeldBack = async (events: readonly ServerEvent[], heldBack: HeldBack) => {
      const news = events.filter(({ uid }) => heldBack.events.includes(uid));
      if (news.length > 0) await changes.takeNews(heldBack, toRecords(news, eventService.logger));
      return heldBack.leaveOutEvents(events);
    };
    const addCacheEventsRequestLink = new AddRequestLink(
      {
        operationName: ['FetchEvents', 'FetchEventsLite'],
        makeRequest: async ({ variables: { from, to } }, controller) => {
          const uids = (await eventToCalendarService.getAllCalendars())?.map(({ uid }) => uid);
          // Without its calendars the copy would say that there are no events. The first sync brings both.
          if (!uids) return;
          await fetchService.fetchEvents({ from: new Date(from), to: new Date(to) }, uids, { controller });
        },
      },
      context,
    );
    const saveEventsCacheLink = new CacheSaveLink<{ events: ServerEvent[] } & UserAnswer>(
      {
        operationName: 'FetchEvents',
        markOnly: true,
        shadow: true,
        onResponse: async ({ operation, data, deleteCreatedInOffline, heldBack }) => {
          const { events } = data;
          const { from, to, calendars } = operation.variables;
          context.scheduleSaveFromEvents?.(events, 'runtime-sync');
          await storeInOwnZone(events, data, async (read) =>
            eventService.writeAndRevalidateEvents({
              events: await leaveOutHeldBack(read, heldBack),
              interval: { from, to },
              calendars,
              deleteCreatedInOffline,
              keptUids: heldBack.events,
            }),
          );
          localCopy.settle(operation, { data });
        },
      },
      this.init,
    );
    const saveEventsDumbCacheLink = new CacheSaveLink<{ eventsByURIs: ServerEvent[] } & UserAnswer>(
      {
        operationName: 'FetchEventsByUris',
        markOnly: true,
        onResponse: ({ data, heldBack }) =>
          storeInOwnZone(data.eventsByURIs, data, async (events) =>
            eventService.writeEventsDumb({ events: await leaveOutHeldBack(events, heldBack) }),
          ),
      },
      this.init,
    );
    return ApolloLink.from([addCacheEventsRequestLink, saveEventsCacheLink, saveEventsDumbCacheLink]);
  }
}

interface UserNews extends UserAnswer {
  /** What a change has changed. */
  updateUser?: Partial<User>;
}

interface UserControllerInit extends CacheSaveServices {
  dataSyncService: Pick<DataSyncService, 'clearCalDAVData' | 'showCopy' | 'syncCalendarsAnew'>;
  eventService: PageEventService;
  userService: OfflineUserService;
}

export class UserController {
  constructor(private readonly init: UserControllerInit) {}

  getApolloLinks(): ApolloLink {
    return new CacheSaveLink<UserNews>(
      {
        // The network may go right after a change, before anybody has asked for the user again.
        operationName: ['UserQuery', 'UpdateUserTimezone', 'TutorialUpdate'],
        isServersOwn: true,
        // A slow database may have several answers before it, also from other web views.
        onResponse: ({ data }) => this.init.context.withLock(ACCOUNT_LOCK, () => this.store(data)),
      },
      this.init,
    );
  }

  private async store({ user, updateUser }: UserNews): Promise<void> {
    const { dataSyncService, eventService, userService } = this.init;
    const stored = await userService.getUser();
    const newest = user ?? (stored && { ...stored, ...updateUser });
    if (!newest) return;
    await userService.writeUser({ user: newest });
    if (!stored || stored.timezone.name === newest.timezone.name) return;
    // Rules of series name their days by the account's clocks. The server has put them in other words, but the network may
    // go before these come. A screen may have been answered with the old ones.
    await eventService.followZone(stored.timezone.name, newest.timezone.name);
    void dataSyncService.showCopy();
    // Some may have come already.
    await dataSyncService.clearCalDAVData();
    void dataSyncService.syncCalendarsAnew({ updateView: true });
  }
}

export class HolidayController {
  constructor(private readonly init: CacheSaveServices & { holidayService: OfflineHolidayService }) {}

  getApolloLinks(): ApolloLink {
    const { holidayService } = this.init;
    return new CacheSaveLink<{ holidays: Holiday[] }>(
      {
        operationName: 'HolidaysQuery',
        isServersOwn: true,
        onResponse: ({ data: { holidays } }) => holidayService.writeHolidays({ holidays }),
      },
      this.init,
    );
  }
}
