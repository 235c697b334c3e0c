/** First in, first out. */
export class Queue<T> {
  private entries: T[] = [];

  add(entry: T): void {
    this.entries.push(entry);
  }

  next(): T | null {
    return this.entries.shift() ?? null;
  }

  clearAll(): void {
    this.entries = [];
  }

  /** Empties the queue; an entry that is added meanwhile is taken in the same run. */
  forEach(take: (entry: T) => void): void {
    for (let entry = this.next(); entry !== null; entry = this.next()) take(entry);
  }
}
