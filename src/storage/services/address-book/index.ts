export { AddressBookPreloader } from './address-book-preloader';
export {
  AddressBookRequestHandler,
  type ContactsAnswer,
  type ContactsParams,
} from './address-book-request-handler';
export {
  type AddressBookTables,
  getAddressBookSchema,
} from './address-book-schema';
export { AddressBookService, type ContactSuggests } from './address-book-service';
export { AddressBookSuggestSearch } from './address-book-suggest-search';
export type { Contact } from './contact';
