import type { LoggerKit } from './create-logger';
import type { LogEntry } from './log-entry';

/** Every level, with the mark that its lines begin with. */
const badges = {
  log: null,
  info: '❕ ',
  done: '✅ ',
  warn: '⚠️ ',
  error: '🛑 ',
  fatal: '❌ ',
  verbose: '🔎 ',
  debug: '🔎 ',
} as const;

type LogLevel = keyof typeof badges;
export type LevelMethods = Record<LogLevel, (...values: unknown[]) => LogEntry>;

/** A logger with one method for each level. */
export function createLevelMethods({ createEntry, logger }: LoggerKit): LevelMethods {
  const add =
    (level: LogLevel) =>
    (...values: unknown[]) =>
      logger.add(createEntry(level, badges[level], null, values));
  return {
    log: add('log'),
    info: add('info'),
    done: add('done'),
    warn: add('warn'),
    error: add('error'),
    fatal: add('fatal'),
    verbose: add('verbose'),
    debug: add('debug'),
  };
}
