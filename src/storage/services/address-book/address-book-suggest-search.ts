/*
 * Suggests contacts for a typed text through two searches over the same sentences: one on the
 * whole display name, one on the email and the separate parts of the name. Both are started
 * together, and the merged answer puts the first search's contacts ahead, without duplicates and
 * within the limit.
 */
import type { SearchGroup } from '@/storage/db';
import type { AddressBookService, ContactSuggests } from './address-book-service';
import { getSentences } from './contacts-search';
import { normalizeName } from './search-text';

const NAME_FIELDS = [
  'normalized_first_name',
  'normalized_middle_name',
  'normalized_last_name',
  'normalized_nick_name',
];

function toExactSearch(sentences: readonly string[]): SearchGroup {
  const patterns = sentences.map((sentence) => {
    return { type: 'FULL_LIKE', path: 'normalized_display_name', like: normalizeName(sentence) } as const;
  });
  return { type: 'OR', patterns };
}

/**
 * Each sentence gives five patterns, one for the email and four for the names, and a match on one
 * of them is enough. The names are normalized because the columns they are compared with are.
 */
function toPartialSearch(sentences: readonly string[]): SearchGroup {
  const patterns = sentences.flatMap((sentence) => [
    { type: 'NORM_LIKE', path: 'email', like: sentence } as const,
    ...NAME_FIELDS.map((path) => ({ type: 'LIKE', path, like: normalizeName(sentence) }) as const),
  ]);
  return { type: 'OR', patterns };
}

/** Those who match as typed come first. */
function mergeSearchResults(
  exact: ContactSuggests,
  partial: ContactSuggests,
  limit?: number,
): ContactSuggests {
  const known = new Set(exact.contacts.map(({ id }) => id));
  // Both searches had the full limit, so enough remain after the duplicates go: with a limit of 3,
  // one exact match and three partial ones including it, 1 + 2 make 3.
  const others = partial.contacts.filter(({ id }) => !known.has(id));
  const contacts = [
    ...exact.contacts,
    ...others.slice(0, limit === undefined ? undefined : limit - known.size),
  ];
  // The labels come from the exact answer alone; `getSuggests` leaves them empty in both.
  return { ...exact, contacts, total: contacts.length };
}

/** Answers the address-book API's suggest request from the device. */
export class AddressBookSuggestSearch {
  constructor(private readonly addressbook: AddressBookService) {}

  /** Without a text, whoever comes first. */
  async get(searchText: string, limit?: number): Promise<ContactSuggests> {
    const sentences = getSentences(searchText, this.addressbook.translit);
    const [exact, partial] = await Promise.all([
      this.addressbook.getSuggests(toExactSearch(sentences), limit),
      this.addressbook.getSuggests(toPartialSearch(sentences), limit),
    ]);
    return mergeSearchResults(exact, partial, limit);
  }
}
