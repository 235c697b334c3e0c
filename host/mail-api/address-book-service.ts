/*
 * Serves the address book from a fixed list of contacts, under two base paths with the same
 * answers. One method lists contacts, in short or full form, and the other suggests them for typed
 * words.
 */
import type { HostService } from '../server/host-context';
import { type Contact, contacts, labels } from './contacts';
import { serveMailApi } from './serve-mail-api';

/** The page asks at the API's address; the copy for use without a network is asked for on the page's own. */
const bases = ['/host/api/api/v1/ab', '/api/v1/ab'];

export const addressBookService: HostService = {
  name: 'address book',
  register(app, context) {
    for (const base of bases) {
      serveMailApi(app, context, `${base}/smart`, ({ fields: { simple, limit } }) => {
        const found = contacts.slice(0, getLimit(limit));
        return {
          body: simple
            ? { contacts: found.map(toShortContact) }
            : { addressbook: { total: contacts.length }, contacts: found, labels },
        };
      });
      serveMailApi(app, context, `${base}/smart/suggest`, ({ fields: { search, limit } }) => {
        // An empty search splits into one empty word, which begins any text, so everybody is
        // found.
        const words = String(search ?? '')
          .toLowerCase()
          .split(/\s+/);
        const found = contacts.filter((contact) => words.every((word) => isMeant(contact, word)));
        return { body: { contacts: found.slice(0, getLimit(limit)).map(toSuggestion) } };
      });
    }
  },
};

/**
 * A missing, zero or non-numeric limit means the whole list.
 */
function getLimit(limit: unknown): number {
  return Number(limit) || contacts.length;
}

/**
 * A word must begin a part of the name or an address: 'кры ан' finds Анна Крылова, as each word
 * begins one part, in any order.
 */
function isMeant({ display_name: name, emails }: Contact, word: string): boolean {
  return [...name.toLowerCase().split(' '), ...emails].some((text) => text.startsWith(word));
}

function toShortContact({ id, display_name, nick, emails }: Contact) {
  return { id, display_name, nick, emails };
}

/**
 * Takes the first address only, which for each contact is the korvalo.example one.
 */
function toSuggestion({ id, display_name, nick, emails: [email] }: Contact) {
  return { id, display_name, nick, email };
}
