import { isError, isPlainObject } from '@/foundation/guards';
import { describeError } from '@/foundation/log-cleaners';
import { getAppLoggerSettings } from '../app-logger-settings';
import type { LogEntry } from '../log-entry';
import { cleanLogEntries, cleanLogEntriesIdle } from './clean-log-entries';

/** On the way to a worker an error would lose its name and code. */
function withDescribedErrors(entry: LogEntry): LogEntry {
  const args = entry.args?.map((arg) => {
    if (isError(arg)) return describeError(arg);
    return isPlainObject(arg) && isError(arg.error) ? { ...arg, error: describeError(arg.error) } : arg;
  });
  return { ...entry, args: args ?? null };
}

/** Cleans lines in the background worker, else in the page. Gives them in the same order. */
export async function cleanLoggerBatch(entries: LogEntry[]): Promise<LogEntry[]> {
  const { cleaner = cleanLogEntriesIdle } = getAppLoggerSettings();
  try {
    return await cleaner(entries.map(withDescribedErrors));
  } catch {
    return cleanLogEntries(entries);
  }
}
