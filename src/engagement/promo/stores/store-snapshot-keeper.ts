/*
 * Holds a promo's record in memory and answers the store's getters from it. Subclasses change it
 * through updateData() inside withSnapshot(), which restores the former record on failure.
 */
import { BaseStore } from './base-store';

export interface StoreData {
  /** Completed. */
  state: boolean;
  time: number;
  counts: { close: number; show: number };
}

export const EMPTY_STORE_DATA: StoreData = { state: false, time: 0, counts: { close: 0, show: 0 } };

abstract class SelfDataKeeper extends BaseStore {
  /**
   * All instances start from this one shared object, so it must be replaced and never changed in
   * place.
   */
  protected data = EMPTY_STORE_DATA;

  getShowCount(): number {
    return this.data.counts.show;
  }

  getCloseCount(): number {
    return this.data.counts.close;
  }

  getShowTime(): number {
    return this.data.time;
  }

  isComplete(): boolean {
    return this.data.state;
  }
}

export abstract class StoreSnapshotKeeper extends SelfDataKeeper {
  protected updateData(changes: Partial<StoreData>): void {
    // The merge is shallow, so `counts` must be passed whole.
    this.data = { ...this.data, ...changes };
  }

  /** Takes the change back when it fails. */
  protected async withSnapshot(change: () => unknown): Promise<void> {
    // A reference is enough, since updateData() builds a new object.
    const snapshot = this.data;
    try {
      await change();
    } catch {
      // The error stops here: the promise resolves even when nothing was saved.
      this.data = snapshot;
    }
  }
}
