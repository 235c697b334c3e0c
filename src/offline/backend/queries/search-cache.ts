const LIFETIME_MS = 30_000;

/** Remembers the last search while somebody pages through it. */
export class SearchCache<E> {
  private last: { key: string; events: Promise<E[]>; expiresAt: number } | undefined;

  get(key: string, search: () => Promise<E[]>): Promise<E[]> {
    if (this.last?.key === key && this.last.expiresAt > Date.now()) return this.last.events;
    const entry = { key, events: search(), expiresAt: Date.now() + LIFETIME_MS };
    this.last = entry;
    entry.events.catch(() => {
      if (this.last === entry) this.clear();
    });
    return entry.events;
  }

  /** To be called whenever an event changes. */
  clear(): void {
    this.last = undefined;
  }
}
