/*
 * Describes the tables that hold the address book on the device: contacts, facts about the last
 * download, and labels. `AddressBookTables` ties each table name to its record type, and
 * `getAddressBookSchema` gives the keys, indexes and column types under the same names, by which
 * `AddressBookService` opens them.
 */
import { type Schemas, TableSchema } from '@/storage/db';
import type { StoredContact } from './to-stored-contact';

/**
 * The service keeps one such record at a time. The preloader plans from it: the time gives the age
 * of the copy, and `total` can raise the limit of the next request.
 */
export interface AddressBookStats {
  /** The address-book block of the last download. */
  payload?: { total?: number; [member: string]: unknown };
  /** When that was, in milliseconds since the epoch. */
  updated_at: number;
}

export interface ContactLabel {
  id: string;
  name: string;
}

export interface AddressBookTables {
  contacts: StoredContact;
  stats: AddressBookStats;
  labels: ContactLabel;
}

/**
 * The indexes that begin with `type` let the service read personal contacts apart from common
 * ones, each group already in order.
 */
export function getAddressBookSchema(): Schemas<AddressBookTables> {
  return {
    contacts: TableSchema.describe<StoredContact>()
      .setPrimaryKey('id')
      .setIndexes({
        typePriorityIdx: { keyPath: ['type', 'priority'] },
        typeDisplayNameIdx: { keyPath: ['type', 'normalized_display_name'] },
        emailIdx: { keyPath: 'email' },
        firstNameIdx: { keyPath: 'normalized_first_name' },
        lastNameIdx: { keyPath: 'normalized_last_name' },
        middleNameIdx: { keyPath: 'normalized_middle_name' },
        nickNameIdx: { keyPath: 'normalized_nick_name' },
      })
      .setDtypes({
        id: 'TEXT',
        priority: 'INTEGER',
        normalized_display_name: 'TEXT',
        type: 'TEXT',
        normalized_first_name: 'TEXT',
        normalized_last_name: 'TEXT',
        normalized_middle_name: 'TEXT',
        normalized_nick_name: 'TEXT',
        email: 'TEXT',
      }),
    stats: TableSchema.describe<AddressBookStats>()
      .setPrimaryKey('updated_at')
      .setDtypes({ updated_at: 'INTEGER' }),
    labels: TableSchema.describe<ContactLabel>()
      .setPrimaryKey('id')
      .setIndexes({ nameIdx: { keyPath: 'name' } })
      .setDtypes({ id: 'TEXT', name: 'TEXT' }),
  };
}
