import type { LogEntry } from '../log-entry';
import { type LayerSetting, LayerSettingReader } from './layer-setting';
import type { AppLogLevel, LayerRecord, LogLayer } from './log-layer';

/** A login's log on the device, as much of it as lines need. All loggers of a login share one. */
export interface PersistedLogProvider {
  writer: {
    logEntry(entry: { level: string; detail: LogEntry; ts: number }): void;
    /** The oldest lines, as they are stored. */
    getEntries(limit?: number): Promise<unknown[]>;
    /** Stops writing for good. */
    destroy(): void;
  };
}

export interface PersistedLogLayerInit<P extends PersistedLogProvider> {
  enabled?: LayerSetting<boolean>;
  /** What the writer keeps; all levels reach it when this is absent. */
  logLevel?: LayerSetting<readonly string[] | undefined>;
  /** Asked for the first line that is kept, so that a log nobody wants is neither loaded nor opened. */
  getProvider: () => P | Promise<P>;
}

/** Lines that outlive the page, for the log export. */
export class PersistedLogLayer<P extends PersistedLogProvider = PersistedLogProvider> implements LogLayer {
  private readonly enabled: LayerSettingReader<boolean>;
  private readonly logLevel: LayerSettingReader<readonly string[] | undefined>;
  private readonly getProvider: () => P | Promise<P>;
  private openedProvider: P | Promise<P> | undefined;

  constructor({ enabled = true, logLevel, getProvider }: PersistedLogLayerInit<P>) {
    this.enabled = new LayerSettingReader(enabled);
    this.logLevel = new LayerSettingReader(logLevel);
    this.getProvider = getProvider;
  }

  get provider(): P | Promise<P> {
    this.openedProvider ??= this.getProvider();
    return this.openedProvider;
  }

  takes(level: AppLogLevel): boolean {
    return this.enabled.peek() !== false && (this.logLevel.peek()?.includes(level) ?? true);
  }

  async apply({ level, ts, plexo }: LayerRecord): Promise<void> {
    if (!(await this.enabled.get())) return;
    const { writer } = await this.provider;
    writer.logEntry({ detail: plexo.entry, level, ts });
  }
}
