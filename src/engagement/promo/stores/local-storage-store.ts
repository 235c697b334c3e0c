/*
 * Keeps one promo's record as JSON under a single storage key. fetchStore() reads it into `data`,
 * the inherited getters answer from that copy, and each mark works out new values from it and
 * writes the whole record back. fetchStore() must therefore come first, or a mark counts from zero
 * and overwrites what was stored.
 */
import { isPlainObject } from '@/foundation/guards';
import { getCurrentTimestamp } from '../promo-time';
import type { StorageDeps } from '../registries';
import { EMPTY_STORE_DATA, type StoreData, StoreSnapshotKeeper } from './store-snapshot-keeper';

/** Fields that we do not know are kept, after ours. */
function toStoreData(stored: unknown): StoreData {
  // Anything but a plain object, such as a damaged text, reads as an empty record. A count that is
  // no number becomes 0.
  const { state, time, counts, ...otherFields } = isPlainObject(stored) ? stored : {};
  const { close, show, ...otherCounts } = isPlainObject(counts) ? counts : {};
  return {
    state: Boolean(state),
    time: Number(time) || 0,
    counts: { close: Number(close) || 0, show: Number(show) || 0, ...otherCounts },
    ...otherFields,
  };
}

export class LocalStorageStore extends StoreSnapshotKeeper {
  private readonly key: string;

  constructor(
    id: string,
    private readonly storage: StorageDeps,
  ) {
    super(id);
    this.key = storage.keyPattern(id);
  }

  override async fetchStore(): Promise<void> {
    this.data = toStoreData(this.storage.getAsJSON(this.key));
  }

  markAsShowed(): Promise<void> {
    const { counts } = this.data;
    return this.write({ time: getCurrentTimestamp(), counts: { ...counts, show: counts.show + 1 } });
  }

  markAsClosed(): Promise<void> {
    const { counts } = this.data;
    return this.write({ counts: { ...counts, close: counts.close + 1 } });
  }

  markAsCompleted(): Promise<void> {
    return this.write({ state: true });
  }

  markAsIncompleted(): Promise<void> {
    return this.write({ state: false });
  }

  updateTime(): Promise<void> {
    return this.write({ time: getCurrentTimestamp() });
  }

  reset(): Promise<void> {
    return this.withSnapshot(() => {
      // The copy is emptied too, or the next mark would count on from the old numbers.
      this.updateData(EMPTY_STORE_DATA);
      return this.storage.removeItem(this.key);
    });
  }

  private write(changes: Partial<StoreData>): Promise<void> {
    return this.withSnapshot(() => {
      // Comes before the write, because `this.data` is what gets written.
      this.updateData(changes);
      return this.storage.setAsJSON(this.key, this.data);
    });
  }
}
