import { memoize } from 'es-toolkit';
import { pageConsole } from '@/foundation/page';
import {
  type AppLogLevel,
  createConsoleByLevels,
  createLevelMethods,
  createLogger,
  LayeredLogger,
  type LevelMethods,
  MailBridgeLogLayer,
  PersistedLogLayer,
  type ScopedLogger,
  universalOutput,
} from '@/telemetry/logger';
import { type LoggerConfig, loggerConfigRegistry } from '../config/offline-config';
import type { OfflineConfigService } from '../config/offline-config-service';
import { LOGGER_SCOPE_PREFIXES } from './logger-scope-prefixes';
import type { OfflineLogger, OfflineLoggerSpace, OfflineTracer } from './offline-logger';
import { type DeviceLog, getPersistedLogProvider } from './persisted-log-provider';

function toOfflineLogger(logger: LayeredLogger, tracer: OfflineTracer): OfflineLogger {
  const write = (level: AppLogLevel) => (message: string, detail?: unknown) =>
    void logger.log(level, message, detail);
  return { info: write('info'), warn: write('warn'), error: write('error'), debug: write('debug'), tracer };
}

/**
 * The loggers of the offline code for one login. The page and the worker each have their own; both follow the
 * settings that the page has stored.
 */
export class LoggerSpace implements OfflineLoggerSpace {
  static readonly get = memoize(
    ({ configService }: { configService: OfflineConfigService }) => new LoggerSpace(configService),
    { getCacheKey: ({ configService }) => configService.env.login },
  );

  readonly scope = memoize((key: string) => this.createScope(key));
  private readonly logger: ScopedLogger<LevelMethods> = createLogger(
    { output: universalOutput() },
    createLevelMethods,
  );
  private firstSetup: Promise<void> | undefined;
  private config = loggerConfigRegistry.setup({});
  private isConfigured = false;
  private isPersistingDisposed = false;

  private constructor(private readonly configService: OfflineConfigService) {}

  /** Reads the settings anew. */
  async applyConfig(): Promise<void> {
    this.apply(loggerConfigRegistry.setup(await this.configService.getConfig('logger')));
  }

  /** Lines wait for this, so that none is printed or kept against the settings. */
  setup(): Promise<void> {
    // Without its settings the log still has to work: some line may say why they cannot be read.
    this.firstSetup ??= this.applyConfig().catch(() => this.apply(this.config));
    return this.firstSetup;
  }

  /** Stops writing to the device for good. */
  async disposePersistedLogsWrite(): Promise<void> {
    if (this.config.persisted) this.getDeviceLog().writer.destroy();
    this.isPersistingDisposed = true;
  }

  private apply(config: LoggerConfig): void {
    this.config = config;
    this.isConfigured = true;
    const { persistedLogLevel, writeTimeout, keepLast, autoCutInterval } = config;
    if (config.persisted && !this.isPersistingDisposed) {
      const writerConfig = { logLevel: persistedLogLevel, writeTimeout, keepLast, autoCutInterval };
      this.getDeviceLog().writer.setConfig(writerConfig);
    }
    this.logger.setup({
      storeLast: 100,
      time: 'DATE',
      silent: config.silent,
      output: universalOutput({
        out: {
          ...createConsoleByLevels(config.consoleLogLevel),
          group: (...values) => pageConsole.group(...values),
          groupEnd: () => pageConsole.groupEnd(),
          log: (...values) => pageConsole.log(...values),
        },
      }),
    });
  }

  private createScope(key: string): OfflineLogger {
    const { env } = this.configService;
    const read = <K extends keyof LoggerConfig>(name: K) =>
      this.isConfigured ? this.config[name] : this.setup().then(() => this.config[name]);
    const logger = new LayeredLogger({
      plexoLogger: () => this.setup().then(() => this.logger),
      prefix: LOGGER_SCOPE_PREFIXES[key],
      cleaner: env.loggerCleaner,
      layers: [
        new PersistedLogLayer({
          enabled: () => !this.isPersistingDisposed && read('persisted'),
          getProvider: () => this.getDeviceLog(),
        }),
        new MailBridgeLogLayer({
          buildVersion: env.buildVersion,
          sendLog: env.sendMailBridgeLog,
          logLevel: () => read('mailBridgeLogLevels'),
          maxLength: () => read('mailBridgeDetailsMaxLength'),
        }),
      ],
    });
    return toOfflineLogger(logger, env.tracer);
  }

  /** Asked for only once lines are to be kept: a log that nobody wants is never opened. */
  private getDeviceLog(): DeviceLog {
    const { configService } = this;
    return getPersistedLogProvider({
      login: configService.env.login,
      db: { configService },
      logLevels: () => this.config.loggerDbLogLevels,
    });
  }
}
