import { chunk } from 'es-toolkit';
import { createTransliterator } from '@/foundation/text';
import {
  type Database,
  type DatabaseLogger,
  inTransaction,
  type QueryOptions,
  type SearchGroup,
  type TableStore,
} from '@/storage/db';
import type { AddressBookStats, AddressBookTables, ContactLabel } from './address-book-schema';
import { AB_SUGGEST_FIELDS, buildProjection, type Contact, getProjectionKeysForAbContact } from './contact';
import { type ContactType, type StoredContact, toStoredContact } from './to-stored-contact';

export type ContactOrder = 'display_name' | 'priority';

interface ContactsQuery {
  /** Shown beside those that every answer shows. */
  fields?: readonly string[];
  limit?: number;
  search?: SearchGroup;
  sort?: ContactOrder;
}

export interface ContactSuggests {
  contacts: Contact[];
  labels: ContactLabel[];
  total: number;
}

interface AddressBookServiceInit {
  db: Database<AddressBookTables>;
  logger: Pick<DatabaseLogger, 'debug'>;
  /** How many readings of a text in the other alphabet are tried. */
  maxTranslit?: number;
}

const RECORDS_PER_TASK = 200;
const LAST_CHARACTER = '\uffff';

/** By name from A to Z, by priority from the highest down. */
function getOrder(type: ContactType, sort: ContactOrder): QueryOptions<StoredContact> {
  if (sort === 'display_name') {
    const name = (normalized_display_name: string) => ({ type, normalized_display_name });
    return {
      index: 'typeDisplayNameIdx',
      orderBy: 'asc',
      range: ({ bound }) => bound(name(''), name(LAST_CHARACTER)),
    };
  }
  const rank = (priority: number) => ({ type, priority });
  return {
    index: 'typePriorityIdx',
    orderBy: 'desc',
    range: ({ bound }) => bound(rank(0), rank(Number.POSITIVE_INFINITY)),
  };
}

/** The old records give way to the new ones in one step: a failure in between leaves the old ones. */
function replaceAll<R extends object>(store: TableStore<R>, records: readonly R[]): Promise<void> {
  return inTransaction(store, 'readwrite', async (transaction) => {
    await store.clear({ transaction });
    // All at once, the address book of a large company would hold the page for seconds.
    for (const part of chunk(records, RECORDS_PER_TASK)) await store.add(part, { transaction });
  });
}

/** The user's address book on the device. */
export class AddressBookService {
  /** A text as it reads in the other alphabet, if it does. */
  readonly translit: (text: string) => string[];
  private readonly contacts: TableStore<StoredContact>;
  private readonly stats: TableStore<AddressBookStats>;
  private readonly labels: TableStore<ContactLabel>;
  private readonly logger: AddressBookServiceInit['logger'];
  private lastStats: AddressBookStats | undefined;

  constructor({ db, logger, maxTranslit = 3 }: AddressBookServiceInit) {
    this.contacts = db.use('contacts');
    this.stats = db.use('stats');
    this.labels = db.use('labels');
    this.logger = logger;
    this.translit = createTransliterator({ maxTranslits: maxTranslit });
  }

  async getContacts({
    fields,
    limit = Number.POSITIVE_INFINITY,
    search,
    sort = 'priority',
  }: ContactsQuery = {}): Promise<Contact[]> {
    const personal = await this.contacts.find({ ...getOrder('personal', sort), search, limit });
    const left = Math.max(0, limit - personal.length);
    const common =
      left > 0 ? await this.contacts.find({ ...getOrder('common', sort), search, limit: left }) : [];
    return [...personal, ...common].map(buildProjection(getProjectionKeysForAbContact(fields)));
  }

  async getContactsByIds(ids: readonly string[], fields?: readonly string[]): Promise<Contact[]> {
    const contacts = await this.contacts.find({ keys: ids });
    return contacts.map(buildProjection(getProjectionKeysForAbContact(fields)));
  }

  setContacts(contacts: readonly Contact[]): Promise<void> {
    return replaceAll(this.contacts, contacts.map(toStoredContact));
  }

  async getSuggests(search: SearchGroup, limit?: number): Promise<ContactSuggests> {
    const rows = await this.contacts.find({ search, limit });
    const answer = { contacts: rows.map(buildProjection(AB_SUGGEST_FIELDS)), labels: [], total: rows.length };
    this.logger.debug('📚 [addressbook][service] getSuggests', { search, rows, answer });
    return answer;
  }

  /** What is known of the last download; nothing before the first one. */
  async getStats(): Promise<AddressBookStats | undefined> {
    const [stored] = await this.stats.find({ limit: 1 });
    return stored ?? this.lastStats;
  }

  setStats(stats: AddressBookStats): Promise<void> {
    this.lastStats = stats;
    return replaceAll(this.stats, [stats]);
  }

  getLabels(): Promise<ContactLabel[]> {
    return this.labels.find();
  }

  setLabels(labels: readonly ContactLabel[]): Promise<void> {
    return replaceAll(this.labels, labels);
  }
}
