import { type CallOptions, inTransaction, TableSchema, type TableStore } from '@/storage/db';

export interface ActionsQueueItem<P = unknown> {
  /** When it was made, in milliseconds since the epoch; no two items of a queue have the same. */
  ts: number;
  uid: string;
  actionName: string;
  params: P;
}

const OLDEST_FIRST = { index: 'tsIdx', orderBy: 'asc' } as const;

export function getActionsQueueSchema<P>(): TableSchema<ActionsQueueItem<P>> {
  return TableSchema.describe<ActionsQueueItem<P>>()
    .setPrimaryKey('uid')
    .setIndexes({ tsIdx: { keyPath: 'ts' } })
    .setDtypes({ ts: 'INTEGER', uid: 'TEXT' });
}

/** Actions that outlive the page, in the order in which they were made. */
export class ActionsQueue<P = unknown> {
  private paused = false;
  private pauseBuffer: ActionsQueueItem<P>[] = [];
  private lastTs = 0;

  constructor(
    private readonly store: TableStore<ActionsQueueItem<P>>,
    private readonly now: () => number = Date.now,
  ) {}

  /** For an item that is being made. */
  takeTime(): number {
    this.lastTs = Math.max(this.now(), this.lastTs + 1);
    return this.lastTs;
  }

  makeItem(uid: string, actionName: string, params: P, ts = this.takeTime()): ActionsQueueItem<P> {
    return { ts, uid, actionName, params };
  }

  /**
   * Behind all others, also when another tab has just added one or the device's clock was set back. One that took its time
   * before keeps it if it can: others that have taken theirs since, and are inserted later, belong behind it.
   */
  async add(uid: string, actionName: string, params: P, takenTs = 0): Promise<ActionsQueueItem<P>> {
    if (this.paused) return this.insertItem(this.makeItem(uid, actionName, params));
    return inTransaction(this.store, 'readwrite', async (transaction) => {
      const [newest] = await this.store.find({ index: 'tsIdx', orderBy: 'desc', limit: 1, transaction });
      const newestTs = newest?.ts ?? 0;
      this.lastTs = Math.max(this.lastTs, newestTs);
      const ts = takenTs > newestTs ? takenTs : this.takeTime();
      return this.insertItem(this.makeItem(uid, actionName, params, ts), { transaction });
    });
  }

  async insertItem(item: ActionsQueueItem<P>, options?: CallOptions): Promise<ActionsQueueItem<P>> {
    if (this.paused) this.pauseBuffer.push(item);
    else await this.store.put([item], options);
    return item;
  }

  /** Items are read by their time wherever they were put. */
  insertByTime(item: ActionsQueueItem<P>): Promise<ActionsQueueItem<P>> {
    return this.insertItem(item);
  }

  /** Gets the newest params, and may answer the same. One that has left meanwhile does not come back. */
  async change(uid: string, mutate: (params: P) => P): Promise<void> {
    const mutateItem = (item: ActionsQueueItem<P>) => {
      const params = mutate(item.params);
      return params === item.params ? item : { ...item, params };
    };
    await this.store.update({ keys: [uid], mutate: mutateItem });
  }

  delete(uids: readonly string[]): Promise<void> {
    return this.store.purge({ keys: uids });
  }

  deleteItem({ uid }: ActionsQueueItem<P>): Promise<void> {
    return this.delete([uid]);
  }

  async has(uid: string): Promise<boolean> {
    return (await this.store.get(uid)) !== undefined;
  }

  /** Without those that a pause holds back. */
  length(): Promise<number> {
    return this.store.count();
  }

  async peek(options?: CallOptions): Promise<ActionsQueueItem<P> | undefined> {
    const [oldest] = await this.store.find({ ...options, ...OLDEST_FIRST, limit: 1 });
    return oldest;
  }

  async dequeue(options?: CallOptions): Promise<ActionsQueueItem<P> | undefined> {
    const [oldest] = await this.store.delete({ ...options, ...OLDEST_FIRST, limit: 1 });
    return oldest;
  }

  dequeueAll(options?: CallOptions): Promise<ActionsQueueItem<P>[]> {
    return this.store.delete({ ...options, ...OLDEST_FIRST });
  }

  getAll(options?: CallOptions): Promise<ActionsQueueItem<P>[]> {
    return this.store.find({ ...options, ...OLDEST_FIRST });
  }

  /** In one transaction: a page that ends halfway must not leave the queue empty. */
  async setAll(items: readonly ActionsQueueItem<P>[], options?: CallOptions): Promise<void> {
    if (!options?.transaction) {
      await inTransaction(this.store, 'readwrite', (transaction) =>
        this.setAll(items, { ...options, transaction }),
      );
      return;
    }
    await this.dequeueAll(options);
    await this.store.put(items, options);
  }

  compact(rewrite: (items: ActionsQueueItem<P>[]) => readonly ActionsQueueItem<P>[]): Promise<void> {
    return inTransaction(this.store, 'readwrite', async (transaction) =>
      this.setAll(rewrite(await this.getAll({ transaction })), { transaction }),
    );
  }

  /** New items stay in memory until `resume`. */
  pause(): void {
    this.paused = true;
  }

  async resume(): Promise<void> {
    // More may come while the buffer is written.
    while (this.pauseBuffer.length > 0) {
      const written = [...this.pauseBuffer];
      await this.store.add(written);
      this.pauseBuffer = this.pauseBuffer.slice(written.length);
    }
    this.paused = false;
  }
}
