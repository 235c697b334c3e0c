import { defineOfflineDatabase, type NoteRecord } from '@/offline/backend';
import { TableSchema } from '@/storage/db';
import { getActionsQueueSchema } from '@/storage/services/actions-queue';
import type { HttpQueueItem, HttpQueueParams } from '../queue/http-queue';

export interface MetaRow extends NoteRecord {
  /** A change that its page is sending by itself. */
  inHand?: HttpQueueItem;
}

export interface MetaTables {
  meta: MetaRow;
  httpQueue: HttpQueueItem;
}

export const metaDatabase = defineOfflineDatabase<MetaTables>({
  name: 'meta',
  // Another version empties the tables, and with them the changes that people have not been able to send yet:
  // never change it without carrying "httpQueue" over.
  version: 5,
  schema: {
    meta: TableSchema.describe<MetaRow>().setPrimaryKey('id').setDtypes({ id: 'TEXT' }).setSafeAtOnce(),
    httpQueue: getActionsQueueSchema<HttpQueueParams>(),
  },
});
