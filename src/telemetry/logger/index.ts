export { AppLogger, type SimpleLogger } from './app-logger';
export { cleanLogEntries, cleanLogEntriesIdle, cleanLogEntry } from './clean-log-entries';
export { cleanLoggerBatch } from './clean-logger-batch';
export { createConsoleByLevels, createConsoleLogger } from './console-logger';
export {
  createLogger,
  type ScopedLogger,
} from './create-logger';
export { addHttpClientLoggerInterceptor } from './http-client-logger';
export type { LayerSetting } from './layer-setting';
export { type BatchCleaner, LayeredLogger } from './layered-logger';
export { createLevelMethods, type LevelMethods } from './level-methods';
export { createLogEntry, createScopeEntry, EntryType, isLogEntry, type LogEntry } from './log-entry';
export { type AppLogLevel, type CleanedLine, type LayerRecord, LEVEL_TAGS, type LogLayer } from './log-layer';
export { getLoggerContext, revertLoggerContext, switchLoggerContext } from './logger-context';
export type { LoggerOptions } from './logger-options';
export { MailBridgeLogLayer, type MailBridgeLogLayerInit } from './mail-bridge-log-layer';
export { type ConsoleSink, type LogOutput, universalOutput } from './output';
export {
  PersistedLogLayer,
  type PersistedLogProvider,
} from './persisted-log-layer';
export { plexoLogger } from './plexo-logger';
export { saveLogAsBlob } from './save-log-as-blob';
export type { TracerScope } from './tracer-log-layer';
export { isIgnoreRule, TracerReporter } from './tracer-reporter';
export { withEnvPrefix } from './with-env-prefix';
