/*
 * Turns what a request asks for into one search tree for the database. Each wish becomes an OR
 * group, so one hit inside it is enough, while the groups stand under a single AND, so a contact
 * has to satisfy them together. Addresses, text and labels that are absent or empty add no group.
 */
import { isArray, isBoolean } from '@/foundation/guards';
import type { SearchGroup, SearchPattern } from '@/storage/db';
import { normalizeSearchText } from './search-text';

export interface ContactsFilter {
  search?: string;
  labels?: string[];
  flags?: Record<string, unknown>;
}

const NAME_PATHS = ['email', 'name.first', 'name.middle', 'name.last', 'nick'];

/** The text and its readings in the other alphabet. */
export function getSentences(text: unknown, translit: (text: string) => string[]): string[] {
  const typed = normalizeSearchText(text);
  return [typed, ...translit(typed)].filter(Boolean);
}

function someOf(patterns: readonly SearchPattern[]): SearchGroup {
  return { type: 'OR', patterns };
}

/** The search that a request of the address-book API asks for. */
export function buildSearch(
  filter: ContactsFilter | undefined,
  emails: readonly string[] | undefined,
  translit: (text: string) => string[],
): SearchGroup {
  const patterns: SearchPattern[] = [];
  if (isArray(emails) && emails.length > 0) {
    patterns.push(someOf(emails.map((value) => ({ type: 'ARRAY_INCLUDES', path: 'emails', value }))));
  }
  const sentences = getSentences(filter?.search, translit);
  if (sentences.length > 0) {
    // Two readings over five paths give ten patterns in one group: either reading may hit at any
    // of the paths.
    const likes = sentences.flatMap((like) =>
      NAME_PATHS.map((path) => ({ type: 'NORM_LIKE', path, like }) as const),
    );
    patterns.push(someOf(likes));
  }
  const labels = filter?.labels;
  if (isArray(labels) && labels.length > 0) {
    patterns.push(someOf(labels.map((value) => ({ type: 'ARRAY_INCLUDES', path: 'labels', value }))));
  }
  // Without a wish, people who can be written to.
  for (const [flag, value] of Object.entries(filter?.flags ?? { has_mailbox: true })) {
    // An empty `flags` object lifts the default, and values other than booleans are skipped.
    if (isBoolean(value)) {
      patterns.push({ type: 'VALUE_IN', path: `flags.${flag}`, available: [value, String(value)] });
    }
  }
  return { type: 'AND', patterns };
}
