import type { Change } from './calendar-model';

/** One thing that has happened. */
export type Entry =
  | { what: 'begun'; change: Change; by: string }
  | { what: 'confirmed' | 'failed'; id: number; error?: string }
  /** By the server; with an error, it has refused. */
  | { what: 'run'; id: number; error?: string }
  | { what: 'mishap'; mishap: string; id?: number }
  /** By the person, after the server had not taken it. */
  | { what: 'given up'; id: number }
  | { what: 'told'; notice: string; by: string }
  /** Of the device's database. */
  | { what: 'silence'; side: 'before' | 'after'; forMs: number }
  | { what: 'note'; text: string };

/** All that has happened in one run, in its order. */
export class Story {
  readonly entries: (Entry & { at: number })[] = [];
  private readonly startedAt = Date.now();

  add(entry: Entry): void {
    this.entries.push({ at: Date.now() - this.startedAt, ...entry });
  }

  /** -1 when that has not happened to the change. */
  indexOf(what: Entry['what'], id: number): number {
    return this.entries.findIndex(
      (entry) =>
        entry.what === what && ('change' in entry ? entry.change.id : 'id' in entry && entry.id) === id,
    );
  }

  get changes(): Change[] {
    return this.entries.flatMap((entry) => (entry.what === 'begun' ? entry.change : []));
  }

  toString(): string {
    return this.entries.map((entry) => JSON.stringify(entry)).join('\n');
  }
}
