import { TableSchema, type TableStore } from '@/storage/db';

/** A batch of statistics that could not be sent. */
export interface StoredRequest {
  id: string;
  /** When it was stored, in milliseconds since the epoch. */
  ts: number;
  url: string;
  method: string;
  body: string | null;
  withCredentials: boolean;
}

export interface VexorBatchTables {
  vexorBatchQueue: StoredRequest;
}

export function getVexorBatchQueueSchema(): TableSchema<StoredRequest> {
  return TableSchema.describe<StoredRequest>()
    .setPrimaryKey('id')
    .setIndexes({ tsIdx: { keyPath: 'ts' } })
    .setDtypes({ id: 'TEXT', ts: 'INTEGER', url: 'TEXT', method: 'TEXT', body: 'TEXT' });
}

export class VexorBatchQueueStore {
  constructor(private readonly table: TableStore<StoredRequest>) {}

  add(request: StoredRequest): Promise<void> {
    return this.table.put([request]);
  }

  /** The oldest ones. They stay until they are deleted. */
  takePortion(limit: number): Promise<StoredRequest[]> {
    return this.table.find({ index: 'tsIdx', orderBy: 'asc', limit });
  }

  delete(ids: readonly string[]): Promise<void> {
    return this.table.purge({ keys: ids });
  }

  count(): Promise<number> {
    return this.table.count();
  }
}
