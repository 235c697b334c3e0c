/*
 * Gives the address book in local storage the shape of the API that callers expect, by passing
 * each call on to a handler for contacts or one for suggestions. Both handlers work over the same
 * `AddressBookService`.
 */
import type { Database } from '@/storage/db';
import {
  AddressBookRequestHandler,
  AddressBookService,
  AddressBookSuggestSearch,
  type AddressBookTables,
  type Contact,
  type ContactSuggests,
  type ContactsAnswer,
  type ContactsParams,
} from '@/storage/services/address-book';
import type { OfflineLoggerSpace } from '../logging/offline-logger';

/** Answers the address-book API from the login's own copy. */
export class OfflineAddressBookService {
  readonly addressbook: AddressBookService;
  readonly Contacts: AddressBookRequestHandler;
  readonly Suggests: AddressBookSuggestSearch;

  constructor({ db, loggerSpace }: { db: Database<AddressBookTables>; loggerSpace: OfflineLoggerSpace }) {
    this.addressbook = new AddressBookService({ db, logger: loggerSpace.scope('addressbook-service') });
    // Both get the one service made above, so contacts set through `Contacts` and the search in
    // `Suggests` rest on the same tables.
    this.Contacts = new AddressBookRequestHandler(this.addressbook);
    this.Suggests = new AddressBookSuggestSearch(this.addressbook);
  }

  parseContactsParams(query: URLSearchParams): ContactsParams {
    return this.Contacts.parseParams(query);
  }

  getContacts({ params }: { params: ContactsParams }): Promise<ContactsAnswer> {
    return this.Contacts.get(params);
  }

  setContacts({ contacts }: { contacts: readonly Contact[] }): Promise<void> {
    return this.Contacts.set(contacts);
  }

  getSuggests({ params }: { params: { search: string; limit?: number } }): Promise<ContactSuggests> {
    // Without a limit, undefined is passed on and the search decides how many to give.
    return this.Suggests.get(params.search, params.limit);
  }
}
