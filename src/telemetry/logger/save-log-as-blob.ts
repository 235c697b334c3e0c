/*
 * Builds a JSON file body from the time of saving, the caller's detail and the log. Only the
 * top-level entries are handed to the cleaner, before serialising; the detail goes in as passed.
 */
import { isArray } from '@/foundation/guards';
import type { EntryCleaner } from './cleaning/entry-cleaner';
import type { LogEntry } from './log-entry';

export interface SavedLogOptions {
  detail: unknown;
  logger: LogEntry[] | { entries(): LogEntry[] };
  cleaner: EntryCleaner;
}

/** The body of a file with the log. */
export function saveLogAsBlob({ detail, logger, cleaner }: SavedLogOptions): Blob {
  const entries = isArray(logger) ? logger : logger.entries();
  const log = { ts: Date.now(), detail, logger: { entries: entries.map(cleaner) } };
  return new Blob([JSON.stringify(log, null, 2)], { type: 'application/json;charset=utf-8' });
}
