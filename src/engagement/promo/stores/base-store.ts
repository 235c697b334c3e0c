/** What outlives the page of one promo: its shows, closes and completion. */
export abstract class BaseStore {
  constructor(private readonly id: string) {}

  getId(): string {
    return this.id;
  }

  async fetchStore(): Promise<void> {
    // Only a store that keeps a copy has something to read.
  }

  isShowed(): boolean {
    return this.getShowCount() > 0;
  }

  isClosed(): boolean {
    return this.getCloseCount() > 0;
  }

  abstract getShowCount(): number;
  abstract getCloseCount(): number;
  /** Seconds; 0 for never. */
  abstract getShowTime(): number;
  abstract isComplete(): boolean;
  abstract markAsShowed(): Promise<void>;
  abstract markAsClosed(): Promise<void>;
  abstract markAsCompleted(): Promise<void>;
  abstract markAsIncompleted(): Promise<void>;
  abstract updateTime(): Promise<void>;
  abstract reset(): Promise<void>;
}
