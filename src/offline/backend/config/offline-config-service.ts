import { getDeviceTimezone, isValidTimezone } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { isPlainObject } from '@/foundation/guards';
import type { Database, TableStore } from '@/storage/db';
import type { ConfigTables, StoredConfig } from '../database/config-db';
import {
  BUILT_IN_CONFIG,
  type CalendarDeps,
  calendarDepsRegistry,
  type EventDeps,
  eventDepsRegistry,
  eventToCalendarDepsRegistry,
  holidayDepsRegistry,
  type OfflineConfig,
  type OfflineConfigKey,
  userDepsRegistry,
} from './offline-config';
import type { OfflineEnvironment } from './offline-environment';

export interface OfflineConfigServiceInit {
  db: Database<ConfigTables>;
  env: OfflineEnvironment;
}

function isStored<K extends OfflineConfigKey>(
  record: unknown,
  _key: K,
): record is { data: OfflineConfig[K] } {
  return isPlainObject(record) && isPlainObject(record.data);
}

/**
 * The settings of the offline code. The page writes them from its flags; the worker, which has none, reads them
 * from the database.
 */
export class OfflineConfigService {
  readonly configStore: TableStore<StoredConfig>;
  protected readonly cache: Partial<OfflineConfig> = {};
  private readonly reads: { [K in OfflineConfigKey]?: Promise<OfflineConfig[K]> } = {};

  constructor(readonly init: OfflineConfigServiceInit) {
    this.configStore = init.db.use('config');
  }

  get env(): OfflineEnvironment {
    return this.init.env;
  }

  /** The given zone, or the device's while no account says better. That is asked for each time, since it travels. */
  get timezone(): string {
    const { timeZone } = this.env;
    if (timeZone && isValidTimezone(timeZone)) return timeZone;
    return getDeviceTimezone();
  }

  /** Concurrent calls for one key share one read. */
  getConfig<K extends OfflineConfigKey>(key: K): Promise<OfflineConfig[K]> {
    const running = this.reads[key];
    if (running) return running;

    const read: Promise<OfflineConfig[K]> = this.readConfig(key, () => this.reads[key] === read);
    this.reads[key] = read;
    const forget = () => {
      if (this.reads[key] === read) delete this.reads[key];
    };
    read.then(forget, forget);
    return read;
  }

  /** What is known at once, for callers that must not wait for a database. The next call may know better. */
  peekConfig<K extends OfflineConfigKey>(key: K): OfflineConfig[K] {
    const cached = this.cache[key];
    if (cached !== undefined) return cached;
    this.getConfig(key).catch(noop);
    return BUILT_IN_CONFIG[key];
  }

  async setConfig<K extends OfflineConfigKey>(key: K, value: OfflineConfig[K]): Promise<void> {
    this.cache[key] = value;
    delete this.reads[key];
    await this.configStore.put([{ id: key, data: value }]);
  }

  async invalidateCache(keys: readonly OfflineConfigKey[]): Promise<void> {
    for (const key of keys) {
      delete this.cache[key];
      delete this.reads[key];
    }
  }

  async warmupCache(): Promise<void> {
    await this.getConfig('foundation');
    await this.getConfig('logger');
    await this.getConfig('database');
  }

  async withOfflineDeps<T>(read: (foundation: OfflineConfig['foundation']) => T): Promise<T> {
    return read(await this.getConfig('foundation'));
  }

  getCalendarDeps(): Promise<CalendarDeps> {
    return this.withOfflineDeps(({ calendar }) => calendarDepsRegistry.setup(calendar ?? {}));
  }

  getEventDeps(): Promise<EventDeps> {
    return this.withOfflineDeps(({ event }) => eventDepsRegistry.setup(event ?? {}));
  }

  getEventToCalendarDeps(): Promise<object> {
    return this.withOfflineDeps(({ eventToCalendar }) =>
      eventToCalendarDepsRegistry.setup(eventToCalendar ?? {}),
    );
  }

  getHolidayDeps(): Promise<object> {
    return this.withOfflineDeps(({ holiday }) => holidayDepsRegistry.setup(holiday ?? {}));
  }

  getUserDeps(): Promise<object> {
    return this.withOfflineDeps(({ user }) => userDepsRegistry.setup(user ?? {}));
  }

  private async readConfig<K extends OfflineConfigKey>(
    key: K,
    isCurrent: () => boolean,
  ): Promise<OfflineConfig[K]> {
    const cached = this.cache[key];
    if (cached !== undefined) return cached;

    const record = await this.configStore.get(key);
    // Set or dropped in the meantime: what was read is of yesterday.
    if (!isCurrent()) return this.getConfig(key);
    const value = isStored(record, key) ? record.data : BUILT_IN_CONFIG[key];
    this.cache[key] = value;
    return value;
  }
}
