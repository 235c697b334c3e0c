/*
 * Turns the query of a contacts request into typed params, and those into an answer read through
 * `AddressBookService`. `parseParams` is for queries that come as text; `get` also takes params
 * built in code, where a missing limit means no limit. Ids, if given, decide alone which contacts
 * come; otherwise the filter, addresses, order and offset do. Unless `simple` is set, the stored
 * stats and labels come along.
 */
import { isArray } from '@/foundation/guards';
import type { AddressBookStats, ContactLabel } from './address-book-schema';
import type { AddressBookService, ContactOrder } from './address-book-service';
import type { Contact } from './contact';
import { buildSearch, type ContactsFilter } from './contacts-search';

/** The query of the address-book API's contacts request. */
export interface ContactsParams {
  by_id?: string[];
  by_email?: string[];
  fields?: string[];
  /** Answers the contacts alone. */
  simple?: boolean;
  sort?: { field?: string };
  filter?: ContactsFilter;
  /** The contact that the last answer ended with. */
  offset_id?: string;
  limit?: number;
}

export interface ContactsAnswer {
  contacts: Contact[];
  addressbook?: AddressBookStats['payload'];
  /**
   * `total` counts the contacts of this answer, not of the whole book.
   */
  pagination?: { total: number; offset_id: string };
  labels?: ContactLabel[];
}

/** Answers the address-book API's contacts request from the device. */
export class AddressBookRequestHandler {
  constructor(private readonly addressbook: AddressBookService) {}

  /** Every value is JSON; what is not has its default. */
  parseParams(source: URLSearchParams | Readonly<Record<string, string>>): ContactsParams {
    const texts = new URLSearchParams(source);
    // A missing key is read as an empty text, on which `JSON.parse` throws, so it ends as
    // undefined just like broken JSON or a JSON null.
    const read = <K extends keyof ContactsParams>(key: K): ContactsParams[K] => {
      try {
        return JSON.parse(texts.get(key) ?? '') ?? undefined;
      } catch {
        return undefined;
      }
    };
    // A missing or unreadable limit becomes 1; a negative one, or a JSON text that is no number,
    // becomes 0.
    return {
      by_id: read('by_id'),
      by_email: read('by_email'),
      fields: read('fields'),
      simple: read('simple') ?? false,
      sort: read('sort'),
      filter: read('filter'),
      offset_id: read('offset_id'),
      limit: Math.max(0, Number(read('limit') ?? 1) || 0),
    };
  }

  async get(params: ContactsParams): Promise<ContactsAnswer> {
    const { limit = Number.POSITIVE_INFINITY, simple } = params;
    const contacts = await this.findContacts(params, limit);
    if (simple) return { contacts };
    const [stats, labels] = await Promise.all([this.addressbook.getStats(), this.addressbook.getLabels()]);
    // A page shorter than the limit is the last, so it names no offset. A full page may be the
    // last as well; the request after it then finds nothing.
    const last = contacts.length >= limit ? contacts[contacts.length - 1] : undefined;
    return {
      addressbook: stats?.payload,
      contacts,
      pagination: { total: contacts.length, offset_id: last?.id ?? '' },
      labels,
    };
  }

  set(contacts: readonly Contact[]): Promise<void> {
    return this.addressbook.setContacts(contacts);
  }

  private async findContacts(params: ContactsParams, limit: number): Promise<Contact[]> {
    const { addressbook } = this;
    const { by_id: ids, by_email: emails, fields, filter, offset_id: previousId } = params;
    // An empty list of ids does not count as a choice and falls through to the search.
    if (isArray(ids) && ids.length > 0) return addressbook.getContactsByIds(ids, fields);

    // Anything but `priority` means by name, whereas `getContacts` left to itself sorts by
    // priority.
    const sort: ContactOrder = params.sort?.field === 'priority' ? 'priority' : 'display_name';
    const query = { fields, sort, search: buildSearch(filter, emails, addressbook.translit) };
    if (!previousId) return addressbook.getContacts({ ...query, limit });
    // The offset is an id, not a position, so the whole ordered result is read and cut here. With
    // that contact at index 1 and a limit of 9, the slice runs from 2 up to 11.
    const contacts = await addressbook.getContacts(query);
    const previous = contacts.findIndex(({ id }) => id === previousId);
    // When the contact is no longer found, an empty page ends the paging; starting from the top
    // would repeat contacts already shown.
    return previous < 0 ? [] : contacts.slice(previous + 1, previous + 1 + limit);
  }
}
