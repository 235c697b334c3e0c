import { runWhenIdle } from '@/foundation/async';
import { defaultLogCleaners } from '@/foundation/log-cleaners';
import { now } from '../clock';
import { createLogEntry, type LogEntry } from '../log-entry';
import { composeLogEntryCleaners, createCleaner, createTopLevelCleaner } from './entry-cleaner';
import { logEntryCleaners, operationCleaner } from './log-entry-cleaners';

const IDLE_TIMEOUT_MS = 2000;
const NEXT_SLICE_TIMEOUT_MS = 50;
/** Stays well below what a person notices as a hitch. */
const SLICE_MS = 10;

const cutSecrets = createCleaner(defaultLogCleaners);

/** For files: objects stay whole, secrets and addresses are cut. */
export const cleanLogEntry = composeLogEntryCleaners([createTopLevelCleaner([operationCleaner]), cutSecrets]);

const cleanFully = composeLogEntryCleaners([createTopLevelCleaner(logEntryCleaners), cutSecrets]);

/** For what leaves line by line: the calendar's own objects are cut down as well. */
export function cleanLogEntries(entries: readonly LogEntry[]): LogEntry[] {
  return entries.map(cleanFully);
}

/** The same when nothing more urgent is to be done, and a few entries at a time. */
export async function cleanLogEntriesIdle(entries: readonly LogEntry[]): Promise<LogEntry[]> {
  const waiting = [...entries];
  const cleaned: LogEntry[] = [];
  const cleanSome = () => {
    const end = now() + SLICE_MS;
    while (waiting.length > 0 && now() < end) cleaned.push(...cleanLogEntries(waiting.splice(0, 1)));
  };
  while (waiting.length > 0) {
    await runWhenIdle(cleanSome, { timeout: cleaned.length ? NEXT_SLICE_TIMEOUT_MS : IDLE_TIMEOUT_MS });
  }
  return cleaned;
}

/** A single value, as it would stand in a cleaned line. */
export function cleanLogValue(value: unknown): unknown {
  return cleanFully(createLogEntry('log', null, null, [value])).args?.[0];
}
