import deepEqual from 'fast-deep-equal';
import type { EventRecord } from '@/offline/backend';
import type { Account } from '../world/account';

export type StoredRecords = ReadonlyMap<string, EventRecord>;

export function toStoredRecords(records: readonly EventRecord[]): StoredRecords {
  return new Map(records.map((record) => [record.oid, record]));
}

/** Every record that a person has of an event, in all of their calendars. */
export function findRecords({ backend }: Account, uid: string): Promise<EventRecord[]> {
  return backend.eventService.findCopies(uid);
}

/** What a person still has of the series that an event was split off. */
export async function findFormer(account: Account, [event]: readonly EventRecord[]): Promise<EventRecord[]> {
  return event?.splitFrom ? findRecords(account, event.splitFrom) : [];
}

/** As the database gives it back, without the time that it adds itself. */
function toComparable(record: EventRecord | undefined): unknown {
  return record && JSON.parse(JSON.stringify({ ...record, updatedAt: '' }));
}

export function isSameRecord(first: EventRecord, second: EventRecord | undefined): boolean {
  return deepEqual(toComparable(first), toComparable(second));
}

/** Stores what differs and no more: whoever is told the same twice has nothing to pass on. */
export async function replaceRecords(
  { backend }: Account,
  stored: StoredRecords,
  wanted: readonly EventRecord[],
): Promise<void> {
  const changed = wanted.filter((record) => !isSameRecord(record, stored.get(record.oid)));
  const kept = new Set(wanted.map(({ oid }) => oid));
  const gone = [...stored.values()].filter(({ oid }) => !kept.has(oid));
  if (changed.length + gone.length === 0) return;
  await backend.eventService.edit(async (events) => {
    await events.remove(gone);
    await events.put(changed);
  });
}
