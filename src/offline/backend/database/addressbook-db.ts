/*
 * Describes the address book database that each login has, with the storage service's own schema.
 */
import { type AddressBookTables, getAddressBookSchema } from '@/storage/services/address-book';
import { defineOfflineDatabase } from './define-offline-database';

export const openAddressbookDb = defineOfflineDatabase<AddressBookTables>({
  name: 'addressbook',
  version: 2,
  schema: getAddressBookSchema(),
});
