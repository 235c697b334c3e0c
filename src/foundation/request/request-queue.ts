/** A request that waits for its turn. */
export interface QueuedRequest {
  readonly type: string;
  /** Sends it; settles, in either way, when it has ended. */
  send: () => Promise<unknown>;
}

/** Sends requests one after the other; neighbouring GETs go together. */
export class RequestQueue {
  private items: QueuedRequest[] = [];
  private isRunning = false;
  private readonly waitForOthers: () => Promise<unknown>;

  /** `waitForOthers` settles when the requests that were sent past the queue are done. */
  constructor(waitForOthers: () => Promise<unknown>) {
    this.waitForOthers = waitForOthers;
  }

  get hasItems(): boolean {
    return this.items.length > 0;
  }

  get isBusy(): boolean {
    return this.isRunning || this.hasItems;
  }

  add(item: QueuedRequest): void {
    this.items.push(item);
    if (!this.isRunning) void this.run();
  }

  remove(item: QueuedRequest): void {
    this.items = this.items.filter((queued) => queued !== item);
  }

  clear(): void {
    this.items = [];
  }

  private async run(): Promise<void> {
    this.isRunning = true;
    // A failure of another request must not hold the queue up.
    await this.waitForOthers().catch(() => undefined);
    while (this.hasItems) {
      await Promise.all(this.takeNext().map((item) => item.send().catch(() => undefined)));
    }
    this.isRunning = false;
  }

  private takeNext(): QueuedRequest[] {
    const firstWrite = this.items.findIndex(({ type }) => type !== 'GET');
    const readCount = firstWrite < 0 ? this.items.length : firstWrite;
    return this.items.splice(0, Math.max(readCount, 1));
  }
}
