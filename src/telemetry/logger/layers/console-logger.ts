/*
 * Builds one console function per level and prints only the levels that a setting names. A call
 * returns nothing to wait for: the setting is resolved first, and the line is printed afterwards.
 * The prefixed variant passes its messages through the plain one.
 */
import { noop, resolveValue } from '@/foundation/functions';
import { getPageGlobal, pageConsole } from '@/foundation/page';
import type { LayerSetting } from './layer-setting';
import type { AppLogLevel } from './log-layer';
import { withEnvPrefix } from './with-env-prefix';

/** Tests switch the console off before anything loads. */
const isSilenced = getPageGlobal('__CONSOLE_LOGGER_SILENT__') === true;

type Levels = LayerSetting<readonly string[]>;
type LevelMap<A extends unknown[]> = Record<AppLogLevel, (...args: A) => void>;

function forEachLevel<A extends unknown[]>(log: (level: AppLogLevel, ...args: A) => void): LevelMap<A> {
  return {
    info: (...args) => log('info', ...args),
    debug: (...args) => log('debug', ...args),
    error: (...args) => log('error', ...args),
    warn: (...args) => log('warn', ...args),
  };
}

/** The console, for the wanted levels only. */
export function createConsoleByLevels(levels: Levels): LevelMap<unknown[]> {
  const print = async (level: AppLogLevel, values: unknown[]) => {
    // The levels are awaited for each line, so even a wanted line is printed only after the caller
    // has gone on.
    const wanted = await resolveValue(levels);
    if (!isSilenced && wanted.includes(level)) pageConsole[level](...values);
  };
  // Nobody awaits the print, so a rejected setting would otherwise become an unhandled rejection.
  return forEachLevel((level, ...values: unknown[]) => void print(level, values).catch(noop));
}

/** For what must not log into the log, such as the log's own database. */
export function createConsoleLogger(
  levels: Levels,
  { prefix }: { prefix?: string } = {},
): LevelMap<[msg: string, ...details: unknown[]]> {
  const output = createConsoleByLevels(levels);
  return forEachLevel((level, msg: string, ...details: unknown[]) =>
    output[level](withEnvPrefix(msg, prefix), ...details),
  );
}
