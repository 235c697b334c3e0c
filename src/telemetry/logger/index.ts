export { AppLogger, logFailure, type SimpleLogger } from './app-logger';
export { cleanLogEntries, cleanLogEntriesIdle, cleanLogEntry } from './cleaning/clean-log-entries';
export { cleanLoggerBatch } from './cleaning/clean-logger-batch';
export {
  createLogger,
  type ScopedLogger,
} from './create-logger';
export { addHttpClientLoggerInterceptor } from './http-client-logger';
export { createConsoleByLevels, createConsoleLogger } from './layers/console-logger';
export type { LayerSetting } from './layers/layer-setting';
export { type BatchCleaner, LayeredLogger } from './layers/layered-logger';
export {
  type AppLogLevel,
  type CleanedLine,
  type LayerRecord,
  LEVEL_TAGS,
  type LogLayer,
} from './layers/log-layer';
export { MailBridgeLogLayer, type MailBridgeLogLayerInit } from './layers/mail-bridge-log-layer';
export {
  PersistedLogLayer,
  type PersistedLogProvider,
} from './layers/persisted-log-layer';
export type { TracerScope } from './layers/tracer-log-layer';
export { isIgnoreRule, TracerReporter } from './layers/tracer-reporter';
export { withEnvPrefix } from './layers/with-env-prefix';
export { createLevelMethods, type LevelMethods } from './level-methods';
export { createLogEntry, createScopeEntry, EntryType, isLogEntry, type LogEntry } from './log-entry';
export { getLoggerContext, revertLoggerContext, switchLoggerContext } from './logger-context';
export type { LoggerOptions } from './logger-options';
export { type ConsoleSink, type LogOutput, universalOutput } from './output';
export { plexoLogger } from './plexo-logger';
export { saveLogAsBlob } from './save-log-as-blob';
