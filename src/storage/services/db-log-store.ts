import { MS_IN_DAY, MS_IN_HOUR, MS_IN_SECOND } from '@/foundation/dates';
import { resolveValue, type ValueOrGetter } from '@/foundation/functions';
import { randomId } from '@/foundation/ids';
import { TableSchema, type TableStore } from '@/storage/db';
import { toJsonSafeLogDetail } from './json-safe-log-detail';

const LEVELS = ['info', 'warn', 'error', 'debug', 'verbose', 'fatal', 'done', 'log'] as const;
const TS_INDEX = 'tsIndex';

export interface LogRecord {
  uid: string;
  /** Milliseconds since the epoch. */
  ts: number;
  level: string;
  detail: unknown;
}

interface LogStoreEntry {
  level: string;
  detail: unknown;
  /** Now when absent. */
  ts?: number;
}

export interface DbLogStoreOptions {
  store: ValueOrGetter<TableStore<LogRecord>>;
  /** Takes out of the details what no log may keep. */
  cleaner?: (details: unknown[]) => Promise<unknown[]>;
  /** How long lines gather before they are written together, in ms. */
  writeTimeout?: number;
  /** How often old lines are deleted, in ms. */
  autoCutInterval?: number;
  /** The age at which lines are deleted, in ms. */
  keepLast?: number;
  keepMaxRecords?: number;
  /** The levels that are kept. */
  logLevel?: readonly string[];
  onError?: (error: unknown) => void;
}

export interface DbLogStore {
  logEntry(entry: LogStoreEntry): void;
  /** The oldest lines that are stored, then all that are still on their way. */
  getEntries(limit?: number): Promise<LogRecord[]>;
  /** Stops for good; lines that were not written yet are lost. */
  destroy(): void;
  /** Starts anew with the first options overlaid by these. */
  setConfig(options: Partial<DbLogStoreOptions>): void;
}

/** The table that a log store writes to. */
export function getLogStoreSchema(): TableSchema<LogRecord> {
  return TableSchema.describe<LogRecord>()
    .setPrimaryKey('uid')
    .setIndexes({ [TS_INDEX]: { keyPath: 'ts' } })
    .setDtypes({ ts: 'INTEGER', uid: 'TEXT' });
}

type Config = Required<Omit<DbLogStoreOptions, 'store' | 'cleaner'>> & Pick<DbLogStoreOptions, 'cleaner'>;

function toConfig({
  cleaner,
  writeTimeout = MS_IN_SECOND,
  autoCutInterval = MS_IN_HOUR,
  keepLast = MS_IN_DAY,
  keepMaxRecords = 0,
  logLevel = LEVELS,
  // biome-ignore lint/suspicious/noConsole: the app's log is written through this very store.
  onError = (error) => console.error(error),
}: DbLogStoreOptions): Config {
  return { cleaner, writeTimeout, autoCutInterval, keepLast, keepMaxRecords, logLevel, onError };
}

/** Keeps log lines in a table of the device, so that they outlive the page. */
class TableLogStore implements DbLogStore {
  private readonly options: DbLogStoreOptions;
  private readonly store: TableStore<LogRecord>;
  private config: Config;
  private entries: Required<LogStoreEntry>[] = [];
  private readonly batches = new Set<Promise<LogRecord[]>>();
  private writeTimer: ReturnType<typeof setTimeout> | undefined;
  private cutTimer: ReturnType<typeof setTimeout> | undefined;
  private isStopped = false;

  constructor(options: DbLogStoreOptions) {
    this.options = options;
    this.store = resolveValue(options.store);
    this.config = toConfig(options);
    void this.cutRepeatedly(this.config);
  }

  logEntry({ level, detail, ts = Date.now() }: LogStoreEntry): void {
    if (this.isStopped || !this.config.logLevel.includes(level)) return;
    this.entries.push({ level, detail, ts });
    if (level === 'error' || level === 'fatal') {
      void this.write();
    } else {
      this.writeTimer ??= setTimeout(() => void this.write(), this.config.writeTimeout);
    }
  }

  async getEntries(limit = 1000): Promise<LogRecord[]> {
    const stored = await this.store.find({ index: TS_INDEX, orderBy: 'asc', limit });
    const batches = [...this.batches, this.makeRecords(this.entries)];
    // A batch that cannot be made is reported by its write.
    const onTheirWay = await Promise.all(batches.map((batch) => batch.catch(() => [])));
    return [...stored, ...onTheirWay.flat()];
  }

  destroy(): void {
    this.isStopped = true;
    this.entries = [];
    this.stopTimers();
  }

  setConfig(options: Partial<DbLogStoreOptions>): void {
    if (this.isStopped) return;
    this.stopTimers();
    this.config = toConfig({ ...this.options, ...options });
    void this.cutRepeatedly(this.config);
  }

  private async write(): Promise<void> {
    clearTimeout(this.writeTimer);
    this.writeTimer = undefined;
    const batch = this.makeRecords(this.entries);
    this.entries = [];
    this.batches.add(batch);
    try {
      await this.store.put(await batch);
    } catch (error) {
      this.config.onError(error);
    } finally {
      this.batches.delete(batch);
    }
  }

  private async makeRecords(entries: readonly Required<LogStoreEntry>[]): Promise<LogRecord[]> {
    const details = entries.map(({ detail }) => detail);
    const cleaned = this.config.cleaner ? await this.config.cleaner(details) : details;
    return entries.map(({ level, ts }, position) => ({
      detail: toJsonSafeLogDetail(cleaned[position]),
      uid: randomId(),
      ts,
      level,
    }));
  }

  /** Until another configuration takes over. */
  private async cutRepeatedly(config: Config): Promise<void> {
    await this.cutByAge(config).catch(config.onError);
    await this.cutByCount(config).catch(config.onError);
    if (this.isStopped || this.config !== config) return;
    this.cutTimer = setTimeout(() => void this.cutRepeatedly(config), config.autoCutInterval);
  }

  private cutByAge({ keepLast }: Config): Promise<void> {
    const oldest = Date.now() - keepLast;
    return this.store.purge({ index: TS_INDEX, range: ({ upperBound }) => upperBound(oldest) });
  }

  private async cutByCount({ keepMaxRecords }: Config): Promise<void> {
    if (keepMaxRecords <= 0) return;
    const excess = (await this.store.count()) - keepMaxRecords;
    if (excess <= 0) return;
    // Counted from the nearer end: the first line that stays, or the last one that goes.
    const isNearStart = excess <= keepMaxRecords;
    const [pivot] = await this.store.find({
      index: TS_INDEX,
      orderBy: isNearStart ? 'asc' : 'desc',
      offset: isNearStart ? excess : keepMaxRecords,
      limit: 1,
    });
    if (!pivot) return;
    await this.store.purge({ index: TS_INDEX, range: ({ upperBound }) => upperBound(pivot.ts, isNearStart) });
  }

  private stopTimers(): void {
    clearTimeout(this.writeTimer);
    clearTimeout(this.cutTimer);
    this.writeTimer = undefined;
  }
}

export function createDbLogStore(options: DbLogStoreOptions): DbLogStore {
  return new TableLogStore(options);
}
