export type { ServerEvent } from './api/event-types';
export { EventToCalendarService } from './calendars/event-to-calendar-service';
export {
  calendarDepsRegistry,
  eventDepsRegistry,
  loggerConfigRegistry,
  type OfflineConfig,
  type OfflineConfigKey,
} from './config/offline-config';
export { OfflineConfigService, type OfflineConfigServiceInit } from './config/offline-config-service';
export { createOfflineConfigServiceProvider } from './config/offline-config-service-provider';
export type { OfflineEnvironment } from './config/offline-environment';
export { type CalendarRecord, type CalendarTables, openCalendarDb } from './database/calendar-db';
export { openConfigDb } from './database/config-db';
export { defineOfflineDatabase, type OpenDatabaseOptions } from './database/define-offline-database';
export type { EventRecord } from './events/event-record';
export { type EventUri, makeOid, uriToOid } from './events/event-uri';
export type { OfflineLogger, OfflineLoggerSpace, OfflineTracer } from './logging/offline-logger';
export type { EventReference, WriteEventsOptions, WriteEventsResult } from './queries/write-events';
export type { EventServiceInit, EventWithCalendar } from './service/event-reader';
export { EventService } from './service/event-service';
export { OfflineUserService } from './users/offline-user-service';
