import type { SearchGroup } from '@/storage/db';

/**
 * Repeats what the range of an index of several columns says about the first ones. The browser's database has no
 * use for it, but SQLite follows such an index only where it reads "equals".
 */
export function withEqualities(members: Record<string, string | number>, search?: SearchGroup): SearchGroup {
  const equalities = Object.entries(members).map(
    ([path, value]) => ({ type: 'VALUE_IN', path, available: [value] }) as const,
  );
  return { type: 'AND', patterns: search ? [...equalities, search] : equalities };
}
