export {
  Access,
  AttendeeRole,
  AttendeeStatus,
  CalendarInviteType,
  CalendarReaction,
  CalendarType,
  DescType,
  EventSource,
  RecurrenceFreq,
  RecurrenceRange,
} from './api/enums';
export type {
  Attendee,
  AttendeeInput,
  Calendar,
  CalendarArguments,
  CalendarAttendee,
  Event,
  EventArguments,
  EventAttendee,
  EventInbox,
  EventInput,
  Holiday,
  PublicUser,
  RecurrenceInput,
  User,
} from './api/schema.generated';
export type { ServerEvent } from './api/server-event';
export { CaldavService } from './caldav/caldav-service';
export {
  CalendarService,
  type WriteCalendarsOptions,
} from './calendars/calendar-service';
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
export { createOfflineBackendProvider } from './create-offline-backend-provider';
export { openAddressbookDb } from './database/addressbook-db';
export {
  type CalendarRecord,
  type CalendarTables,
  type NoteRecord,
  openCalendarDb,
} from './database/calendar-db';
export { openConfigDb } from './database/config-db';
export { defineOfflineDatabase } from './database/define-offline-database';
export { fromWallClock, startOfWallDay, toWallClock } from './dates/wall-clock';
export { toIsoDateTime } from './dates/zoned-dates';
export { CalendarNotFoundError, EventNotFoundError, UserNotExistError } from './errors/not-found-errors';
export {
  OnlyOrganizerError,
  OrganizerNotAttendeeError,
  OrganizerRoleError,
  OrganizerStatusError,
} from './errors/organizer-errors';
export { toGraphQLError } from './errors/to-graphql-error';
export { createEventRecords } from './events/create-event-records';
export { withEventKeys } from './events/event-keys';
export type { ChosenDays, EventRecord } from './events/event-record';
export { isSharedCalendarEvent } from './events/event-tests';
export { type EventUri, makeOid } from './events/event-uri';
export { readInZone } from './events/read-in-zone';
export { LoggerSpace } from './logging/logger-space';
export type { OfflineLogger, OfflineLoggerSpace, OfflineTracer } from './logging/offline-logger';
export { type DeviceLog, getPersistedLogProvider } from './logging/persisted-log-provider';
export { OfflineBackend } from './offline-backend';
export { attendeeStatusPatch, withoutOwnAnswers } from './patches/attendee-patches';
export { type EventReference, toRecords, type WriteEventsOptions } from './queries/write-events';
export { expandOccurrences, isInInterval } from './recurrence/expand-occurrences';
export { type EventUriInput, toEventUri } from './resolvers/event-uri-input';
export { getExecutableSchema } from './resolvers/executable-schema';
export type { ResolverMap, RootAnswers, RootArguments, RootField } from './resolvers/resolver-map';
export type { GraphqlOperation } from './resolvers/root-resolver';
export type { EventServiceInit, EventWithCalendar } from './service/event-reader';
export { type EventCopies, EventService } from './service/event-service';
export { OfflineAddressBookService } from './users/offline-address-book-service';
export { OfflineHolidayService } from './users/offline-holiday-service';
export { OfflineUserService } from './users/offline-user-service';
