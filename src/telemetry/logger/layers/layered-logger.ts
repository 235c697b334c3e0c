import { runWhenIdle } from '@/foundation/async';
import { noop, resolveValue } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { safeJsonStringify } from '@/foundation/plain-data';
import { cleanLogEntries } from '../cleaning/clean-log-entries';
import type { LevelMethods } from '../level-methods';
import type { LogEntry } from '../log-entry';
import type { AppLogLevel, CleanedLine, LayerRecord, LogLayer } from './log-layer';
import { withEnvPrefix } from './with-env-prefix';

const BATCH_TIMEOUT_MS = 1000;

export type BatchCleaner = (entries: LogEntry[]) => LogEntry[] | Promise<LogEntry[]>;

type LineLogger = Pick<LevelMethods, AppLogLevel>;

export interface LayeredLoggerInit {
  /** Gets every line first, and prints it. */
  plexoLogger: LineLogger | Promise<LineLogger> | (() => LineLogger | Promise<LineLogger>);
  prefix?: string;
  cleaner?: BatchCleaner;
  layers: LogLayer[];
}

interface QueuedLine extends Omit<LayerRecord, 'plexo'> {
  entry: LogEntry;
}

export type LayerClass<L extends LogLayer> = abstract new (...args: never[]) => L;

function toCleanedLine(entry: LogEntry): CleanedLine {
  const [msg, detail] = entry.args ?? [];
  return { entry, msg: String(msg), details: safeJsonStringify(detail, '<<unknown>>') };
}

/** Hands lines to its layers: in batches, cleaned once, when the page has time for it. */
export class LayeredLogger {
  private queue: QueuedLine[] = [];
  private scheduledRun: AbortController | null = null;

  constructor(private readonly init: LayeredLoggerInit) {}

  /** Never fails. Whoever waits knows that an error line is out; other lines follow when there is time. */
  async log(level: AppLogLevel, msg: string, detail?: unknown): Promise<void> {
    const { plexoLogger, prefix, layers } = this.init;
    try {
      const logger = await resolveValue(plexoLogger);
      const entry = logger[level](withEnvPrefix(msg, prefix), ...(detail === undefined ? [] : [detail]));
      if (!layers.some((layer) => layer.takes?.(level) ?? true)) return;
      this.queue.push({ level, msg, detail, entry, ts: Date.now() });
      if (level === 'error') await this.flush();
      else this.scheduleRun();
    } catch {
      // Whatever is wrong with the log, the code that logs has work to do.
    }
  }

  /** The first layer of that class, which may also be given by its name. */
  findLayer<L extends LogLayer>(layerClass: LayerClass<L>): L | undefined;
  findLayer(className: string): LogLayer | undefined;
  findLayer(wanted: LayerClass<LogLayer> | string): LogLayer | undefined {
    return this.init.layers.find((layer) =>
      isString(wanted) ? layer.constructor.name === wanted : layer instanceof wanted,
    );
  }

  private flush(): Promise<void> {
    this.scheduledRun?.abort();
    return this.processQueue();
  }

  private scheduleRun(): void {
    if (this.scheduledRun) return;
    this.scheduledRun = new AbortController();
    runWhenIdle(() => this.processQueue(), {
      timeout: BATCH_TIMEOUT_MS,
      controller: this.scheduledRun,
    }).catch(noop);
  }

  private async processQueue(): Promise<void> {
    const lines = this.queue;
    this.queue = [];
    this.scheduledRun = null;
    if (lines.length === 0) return;
    const { cleaner = cleanLogEntries, layers } = this.init;
    const entries = await cleaner(lines.map(({ entry }) => entry));
    const records = lines.flatMap(({ entry: _entry, ...line }, index): LayerRecord[] => {
      const entry = entries[index];
      return entry ? [{ ...line, plexo: toCleanedLine(entry) }] : [];
    });
    // A layer that fails must not keep the others from their lines.
    await Promise.all(records.flatMap((record) => layers.map((layer) => layer.apply(record).catch(noop))));
  }
}
