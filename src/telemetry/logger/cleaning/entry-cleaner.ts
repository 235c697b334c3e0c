import { isArray } from '@/foundation/guards';
import { cleanValue, getTypeText, type ValueCleaner } from '@/foundation/log-cleaners';
import type { LogEntry } from '../log-entry';

/** Gives a cleaned copy of the entry and of all that it holds. */
export type EntryCleaner = (entry: LogEntry) => LogEntry;

/** Marks a function as a cleaner of values at every depth, and gives it its types. */
const createArgCleaner = (cleaner: ValueCleaner): ValueCleaner => cleaner;

/** Marks a function as one that knows a kind of object and keeps little of it. */
export const createTopLevelArgCleaner = createArgCleaner;

function createEntryCleaner(cleanArgs: (args: unknown) => unknown): EntryCleaner {
  const cleanEntry: EntryCleaner = (entry) => {
    const args = cleanArgs(entry.args);
    return { ...entry, args: isArray(args) ? args : null, entries: entry.entries.map(cleanEntry) };
  };
  return cleanEntry;
}

/** Walks everything that an entry's arguments hold and gives each single value to the cleaners. */
export function createCleaner(cleaners: readonly ValueCleaner[]): EntryCleaner {
  return createEntryCleaner((args) => cleanValue(args, cleaners));
}

/**
 * Only makes the arguments harmless: no cycles, no parts of the page.
 * @public
 */
export const noopCleaner = createCleaner([]);

const DEFAULT_MAX_DEPTH = 10;

/** Gives every value to the cleaners, lists and records first of all, and goes on with what they leave of it. */
export function createTopLevelCleaner(
  cleaners: readonly ValueCleaner[],
  maxDepth = DEFAULT_MAX_DEPTH,
): EntryCleaner {
  function clean(value: unknown, path: readonly string[], seen: Set<unknown>): unknown {
    if (seen.has(value)) return `${getTypeText(value)}(cycle)`;
    try {
      const cleaned = cleaners.reduce((result, cleaner) => cleaner(result, path), value);
      if (path.length >= maxDepth || typeof cleaned !== 'object' || cleaned === null) return cleaned;
      if (isArray(cleaned)) {
        seen.add(value);
        return cleaned.map((item, index) => clean(item, [...path, String(index)], seen));
      }
      if (getTypeText(value) !== '[object Object]') return cleaned;
      seen.add(value);
      return Object.fromEntries(
        Object.entries(cleaned).map(([key, member]) => [key, clean(member, [...path, key], seen)]),
      );
    } catch (error) {
      return `[${error}]`;
    }
  }
  return createEntryCleaner((args) => clean(args, [], new Set()));
}

/** One after the other, each on what the one before it gave. */
export function composeLogEntryCleaners(cleaners: readonly EntryCleaner[]): EntryCleaner {
  return (entry) => cleaners.reduce((cleaned, clean) => clean(cleaned), entry);
}
