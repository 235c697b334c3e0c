/*
 * Turns build constants into three config sections and hands them over in two steps. The
 * constructor puts them into the in-memory cache at once; setup then stores them one by one and
 * tells the worker to drop what it had cached and apply the logger settings. Both steps use the
 * same sections object, so page and storage get the same values.
 */
import {
  CALENDAR_DEFAULT_COLOR,
  EVENT_TITLE_MAX_L,
  FOUNDATION_CALLS_LOCATIONS,
  OFFLINE_DB_ATOMIC_NO_TRANSACTION,
  OFFLINE_DEBUG,
  OFFLINE_LOG_CONSOLE_LVLS,
  OFFLINE_LOG_CUT_INT_MS,
  OFFLINE_LOG_DB_LVLS,
  OFFLINE_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH,
  OFFLINE_LOG_KEEP_LAST_MS,
  OFFLINE_LOG_LVLS,
  OFFLINE_LOG_MAIL_BRIDGE_LVLS,
  OFFLINE_LOG_W_TMOUT_MS,
  PERSISTED_LOGS,
} from '@/config/constants';
import {
  calendarDepsRegistry,
  eventDepsRegistry,
  loggerConfigRegistry,
  type OfflineConfig,
  type OfflineConfigKey,
  OfflineConfigService,
  type OfflineConfigServiceInit,
} from '@/offline/backend';
import type { AppLogLevel } from '@/telemetry/logger';
import type { Delegate } from '../offline-platform';

const SECTION_KEYS: readonly OfflineConfigKey[] = ['foundation', 'logger', 'database'];
const LOG_LEVELS: readonly AppLogLevel[] = ['info', 'error', 'warn', 'debug'];

/**
 * Keeps the order of LOG_LEVELS, not that of the names, and drops unknown names and duplicates:
 * ['debug', 'x', 'info', 'info'] gives ['info', 'debug']. An empty list gives no levels.
 */
function toLevels(names: readonly string[]): AppLogLevel[] {
  return LOG_LEVELS.filter((level) => names.includes(level));
}

/** What the flags say, in the form in which the worker reads it. */
function getOfflineConfigSections(): OfflineConfig {
  return {
    foundation: {
      event: eventDepsRegistry.setup({
        CALLS_LOCATIONS: [...FOUNDATION_CALLS_LOCATIONS],
        TITLE_MAX_SIZE: EVENT_TITLE_MAX_L,
      }),
      calendar: calendarDepsRegistry.setup({ CALENDAR_DEFAULT_COLOR }),
      user: {},
      holiday: {},
      eventToCalendar: {},
    },
    logger: loggerConfigRegistry.setup({
      silent: !OFFLINE_DEBUG,
      persisted: PERSISTED_LOGS,
      persistedLogLevel: toLevels(OFFLINE_LOG_LVLS),
      consoleLogLevel: toLevels(OFFLINE_LOG_CONSOLE_LVLS),
      loggerDbLogLevels: toLevels(OFFLINE_LOG_DB_LVLS),
      autoCutInterval: OFFLINE_LOG_CUT_INT_MS,
      keepLast: OFFLINE_LOG_KEEP_LAST_MS,
      writeTimeout: OFFLINE_LOG_W_TMOUT_MS,
      mailBridgeLogLevels: toLevels(OFFLINE_LOG_MAIL_BRIDGE_LVLS),
      mailBridgeDetailsMaxLength: OFFLINE_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH,
    }),
    database: { sys: { doNotWrapAtomicRequestsInTransaction: OFFLINE_DB_ATOMIC_NO_TRANSACTION } },
  };
}

/** The page knows the flags, and stores them for the worker, which does not. */
export class PageConfigService extends OfflineConfigService {
  /**
   * Field initialisers run after super and before the rest of the constructor, so the sections are
   * ready for Object.assign there.
   */
  private readonly sections = getOfflineConfigSections();

  constructor(
    init: OfflineConfigServiceInit,
    private readonly delegate: Delegate,
  ) {
    super(init);
    Object.assign(this.cache, this.sections);
  }

  async setup(): Promise<void> {
    for (const key of SECTION_KEYS) await this.setConfig(key, this.sections[key]);
    // Comes after the loop, since a worker that reread earlier could pick up the old sections. If
    // a write fails, setup rejects and this call is not made. The local fallback does nothing,
    // because this page's cache already has the values.
    await this.delegate(
      'invalidateConfigCache',
      async (_keys: readonly OfflineConfigKey[]) => undefined,
    )(SECTION_KEYS);
    await this.delegate('applyLoggerConfig', async () => undefined)();
  }
}
