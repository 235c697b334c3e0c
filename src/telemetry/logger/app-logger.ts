import { interceptRuntimeErrors } from '../errors';
import { type AppLoggerSettings, getAppLoggerSettings, setAppLoggerSettings } from './app-logger-settings';
import { cleanLoggerBatch } from './cleaning/clean-logger-batch';
import { type LayerClass, LayeredLogger } from './layers/layered-logger';
import type { AppLogLevel, LogLayer } from './layers/log-layer';
import { MailBridgeLogLayer } from './layers/mail-bridge-log-layer';
import { PersistedLogLayer } from './layers/persisted-log-layer';
import { TracerLogLayer, type TracerScope } from './layers/tracer-log-layer';
import { TracerReporter } from './layers/tracer-reporter';
import { plexoLogger } from './plexo-logger';

export interface AppLoggerOptions {
  /** Put before every message. */
  prefix?: string;
  tracer?: TracerScope;
}

export type SimpleLogger = Record<AppLogLevel, (msg: string, detail?: unknown) => void>;

/**
 * The page's logger. Each line goes to the log in memory, to the crash tracer, to the native app's log and to the log
 * on the device, as far as these are there and want its level.
 */
export class AppLogger {
  private static shared: AppLogger | undefined;

  /** Called once, when the flags are known and before anything of note is logged. */
  static setup(settings: Partial<AppLoggerSettings> = {}): void {
    setAppLoggerSettings(settings);
    const { isDebug, storeLast } = getAppLoggerSettings();
    plexoLogger.setup({ silent: !isDebug, storeLast, time: 'DATE' });
    const runtimeLogger = AppLogger.scope({ prefix: '[RUNTIME]', tracer: { issueKey: 'runtime' } });
    interceptRuntimeErrors(runtimeLogger.toSimpleLogger());
  }

  static get(): AppLogger {
    AppLogger.shared ??= new AppLogger();
    return AppLogger.shared;
  }

  /** A logger of its own, usually one for each service. */
  static scope(options: AppLoggerOptions): AppLogger {
    return new AppLogger(options);
  }

  readonly tracer = new TracerReporter();
  private readonly logger: LayeredLogger;

  private constructor({ prefix, tracer: scope }: AppLoggerOptions = {}) {
    const settings = getAppLoggerSettings;
    this.logger = new LayeredLogger({
      plexoLogger,
      prefix,
      cleaner: cleanLoggerBatch,
      layers: [
        new TracerLogLayer({
          tracer: this.tracer,
          logLevel: () => settings().tracer.logLevel,
          maxLength: () => settings().tracer.maxLength,
          scope,
        }),
        new MailBridgeLogLayer({
          sendLog: (text) => settings().mailBridge?.sendLog(text),
          logLevel: () => settings().mailBridge?.logLevel ?? [],
          maxLength: () => settings().mailBridge?.maxLength ?? 0,
          buildVersion: () => settings().mailBridge?.buildVersion ?? '',
        }),
        new PersistedLogLayer({
          enabled: () => Boolean(settings().persisted),
          logLevel: () => settings().persisted?.logLevel,
          getProvider: () => {
            const { persisted } = settings();
            if (!persisted) throw new Error('There is no log on this device');
            return persisted.getProvider();
          },
        }),
      ],
    });
  }

  info(msg: string, detail?: unknown): void {
    void this.logger.log('info', msg, detail);
  }

  warn(msg: string, detail?: unknown): void {
    void this.logger.log('warn', msg, detail);
  }

  debug(msg: string, detail?: unknown): void {
    void this.logger.log('debug', msg, detail);
  }

  error(msg: string, detail?: unknown): void {
    void this.logger.log('error', msg, detail);
  }

  /** For kits that know no more than these four functions. */
  toSimpleLogger(): SimpleLogger {
    return {
      info: (msg, detail) => this.info(msg, detail),
      warn: (msg, detail) => this.warn(msg, detail),
      error: (msg, detail) => this.error(msg, detail),
      debug: (msg, detail) => this.debug(msg, detail),
    };
  }

  /** For those who need to know an output better than by its lines. */
  findLayer<L extends LogLayer>(layerClass: LayerClass<L>): L | undefined {
    return this.logger.findLayer(layerClass);
  }
}

/** For a promise that nobody waits for. */
export const logFailure = (line: string) => (error: unknown) => AppLogger.get().error(line, { error });
