import { createDIRegistry, type RegistryValues } from '@/foundation/registry';
import type { SysSettings } from '@/storage/db';
import type { AppLogLevel } from '@/telemetry/logger';

export interface LoggerConfig {
  /** Nothing is printed. */
  silent: boolean;
  /** Lines are kept in the log database. */
  persisted: boolean;
  persistedLogLevel: AppLogLevel[];
  consoleLogLevel: AppLogLevel[];
  /** For the log database's own messages. */
  loggerDbLogLevels: AppLogLevel[];
  /** How often old lines are thrown away, in milliseconds. */
  autoCutInterval: number;
  /** Older lines are thrown away, in milliseconds. */
  keepLast: number;
  /** How long lines are gathered before they are written, in milliseconds. */
  writeTimeout: number;
  mailBridgeLogLevels: AppLogLevel[];
  mailBridgeDetailsMaxLength: number;
}

export interface CalendarDeps {
  CALENDAR_DEFAULT_COLOR: string;
}

/** What the service's owner decides about events. */
export interface EventDeps {
  TITLE_MAX_SIZE: number;
  /** Beginnings of the addresses that count as call links, as patterns; an empty list accepts every link. */
  CALLS_LOCATIONS: string[];
}

/** What is stored; a section or a value that is missing has its default. */
export interface OfflineConfig {
  database: { sys?: RegistryValues<SysSettings> };
  foundation: {
    calendar?: RegistryValues<CalendarDeps>;
    event?: RegistryValues<EventDeps>;
    eventToCalendar?: object;
    holiday?: object;
    user?: object;
  };
  logger: RegistryValues<LoggerConfig>;
}

export type OfflineConfigKey = keyof OfflineConfig;

const DEFAULT_LOG_LEVELS: AppLogLevel[] = ['info', 'error', 'warn'];

export const databaseSysRegistry = createDIRegistry<SysSettings>({
  doNotWrapAtomicRequestsInTransaction: false,
});

export const calendarDepsRegistry = createDIRegistry<CalendarDeps>({ CALENDAR_DEFAULT_COLOR: '#9EDBFF' });

export const eventDepsRegistry = createDIRegistry<EventDeps>({ CALLS_LOCATIONS: [], TITLE_MAX_SIZE: 256 });

/* Nothing is configured here yet; the sections are stored with the others. */
export const eventToCalendarDepsRegistry = createDIRegistry({});
export const holidayDepsRegistry = createDIRegistry({});
export const userDepsRegistry = createDIRegistry({});

export const loggerConfigRegistry = createDIRegistry<LoggerConfig>({
  silent: true,
  persisted: false,
  persistedLogLevel: DEFAULT_LOG_LEVELS,
  consoleLogLevel: DEFAULT_LOG_LEVELS,
  loggerDbLogLevels: DEFAULT_LOG_LEVELS,
  autoCutInterval: 3_600_000,
  keepLast: 86_400_000,
  writeTimeout: 1000,
  mailBridgeLogLevels: DEFAULT_LOG_LEVELS,
  mailBridgeDetailsMaxLength: 512,
});

/** What stands when nothing was stored. */
export const BUILT_IN_CONFIG: OfflineConfig = {
  database: { sys: databaseSysRegistry.setup({}) },
  foundation: {
    calendar: calendarDepsRegistry.setup({}),
    event: eventDepsRegistry.setup({}),
    eventToCalendar: eventToCalendarDepsRegistry.setup({}),
    holiday: holidayDepsRegistry.setup({}),
    user: userDepsRegistry.setup({}),
  },
  logger: loggerConfigRegistry.setup({}),
};
