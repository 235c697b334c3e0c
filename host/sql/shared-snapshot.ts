import type { Database } from 'node-sqlite3-wasm';

interface Snapshot {
  database: Database;
  close: () => void;
}

/** Shares one snapshot between all who read while somebody writes. */
export class SharedSnapshot {
  private readonly open: () => Snapshot;
  private current: { snapshot: Snapshot; readers: number } | undefined;

  constructor(open: () => Snapshot) {
    this.open = open;
  }

  read(): { database: Database; leave: () => void } {
    this.current ??= { snapshot: this.open(), readers: 0 };
    const shared = this.current;
    shared.readers += 1;
    const leave = (): void => {
      shared.readers -= 1;
      if (shared.readers === 0 && shared !== this.current) shared.snapshot.close();
    };
    return { database: shared.snapshot.database, leave };
  }

  /** Somebody has written: whoever reads from now on needs a new one. */
  expire(): void {
    const expired = this.current;
    this.current = undefined;
    if (expired?.readers === 0) expired.snapshot.close();
  }
}
