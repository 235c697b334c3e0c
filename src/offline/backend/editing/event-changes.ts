import type { DbTransaction, TableStore } from '@/storage/db';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToMasterOid, uriToOid } from '../events/event-uri';

/** What an edit, or all edits of one operation, make of the stored events. Nothing is stored before the end. */
export class EventChanges {
  /** By oid; null for a removed record. */
  private readonly records = new Map<string, EventRecord | null>();
  private readonly added = new Set<string>();
  private readonly placed: { former: EventUri; recurrenceID: number }[] = [];

  get(oid: string): EventRecord | null | undefined {
    return this.records.get(oid);
  }

  add(records: readonly EventRecord[]): void {
    for (const { oid } of records) if (!this.records.has(oid)) this.added.add(oid);
    this.put(records);
  }

  /** Such a series has just been split off. */
  isAdded({ oid }: EventRecord): boolean {
    return this.added.has(oid);
  }

  put(records: readonly EventRecord[]): void {
    for (const record of records) this.records.set(record.oid, record);
  }

  remove(records: readonly EventRecord[]): void {
    for (const { oid } of records) this.records.set(oid, null);
  }

  /** For a time of a series that may have got another start: later fields of the operation call it by the old one. */
  notePlace(former: EventUri, recurrenceID: number): void {
    this.placed.push({ former, recurrenceID });
  }

  /** The uri with the start that the series has by now for the time that it names. */
  followMoves(uri: EventUri): EventUri {
    let named = uri;
    for (const { former, recurrenceID } of this.placed) {
      if (uriToOid(named) === uriToOid(former)) named = { ...uri, recurrenceID };
    }
    return named;
  }

  /** Whether an earlier field of the operation has said when the series takes place. */
  isPlaced(uri: EventUri): boolean {
    return this.placed.some(({ former }) => uriToMasterOid(former) === uriToMasterOid(uri));
  }

  /** What a search of the store would find, had the changes been stored. */
  applyTo(found: readonly EventRecord[], isWanted: (record: EventRecord) => boolean): EventRecord[] {
    const changed = [...this.records.values()].filter((record) => record !== null && isWanted(record));
    return [...found.filter(({ oid }) => !this.records.has(oid)), ...(changed as EventRecord[])];
  }

  async store(store: TableStore<EventRecord>, transaction: DbTransaction): Promise<void> {
    const entries = [...this.records];
    const records = entries.flatMap(([, record]) => record ?? []);
    const options = { transaction };
    await store.put(
      records.filter(({ oid }) => !this.added.has(oid)),
      options,
    );
    await store.add(
      records.filter(({ oid }) => this.added.has(oid)),
      options,
    );
    // Last: the server tells others in this order, who take their own reminders over from the series that was split.
    await store.purge({ keys: entries.flatMap(([oid, record]) => (record ? [] : [oid])), ...options });
  }
}
