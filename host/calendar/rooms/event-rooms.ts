import { mergeList } from '@/foundation/plain-data';
import type { EventRecord, EventUriInput } from '@/offline/backend';
import { findRecords } from '../delivery/event-chain';
import type { Account } from '../world/account';
import { type Room, rooms } from './sample-rooms';

/*
 * Rooms are kept in the event itself, so they move, split and go with it. Each also notes when it was asked for:
 * of two events that want a room at once, the earlier request has it.
 */
type RoomEntry = EventRecord['confrooms'][number] & { bookedAt?: number };
type WithRooms = { confrooms: readonly RoomEntry[] };

const toAddress = ({ record }: Room) => `room-${record.id}@rooms.korvalo.example`;

export function toRoomEntries(ids: readonly string[], bookedAt: number): RoomEntry[] {
  const wanted = rooms.filter(({ record }) => ids.includes(String(record.id)));
  return wanted.map((room) => ({ email: toAddress(room), title: room.record.name, bookedAt }));
}

/** Nothing when the event does not want the room. */
export function getBookedAt({ confrooms }: WithRooms, room: Room): number | undefined {
  const entry = confrooms.find(({ email }) => email === toAddress(room));
  return entry && (entry.bookedAt ?? 0);
}

type Time = Pick<EventUriInput, 'uid' | 'recurrenceID'>;

const isTime = (record: EventRecord, { recurrenceID }: Time) =>
  Date.parse(record.recurrenceID ?? '') === Date.parse(recurrenceID ?? '');

/** The rooms of one time of a series are the series', unless it has a record of its own. */
export async function findRooms(account: Account, time: Time): Promise<readonly RoomEntry[]> {
  const records = await findRecords(account, time.uid);
  const named = records.find((record) => isTime(record, time));
  return (named ?? records.find(({ recurrenceID }) => !recurrenceID))?.confrooms ?? [];
}

/**
 * With a `recurrenceID` for that occurrence alone. Without `ids` the event asks anew for the rooms that it has. Of `seen`
 * the person has made the list of `ids`: other times of a series may have rooms of their own, and keep them.
 */
export async function bookRooms(
  account: Account,
  time: Time,
  ids?: readonly string[] | null,
  seen: readonly RoomEntry[] = [],
): Promise<void> {
  const bookedAt = Date.now();
  const wanted = toRoomEntries(ids ?? [], bookedAt);
  const changed = (await findRecords(account, time.uid))
    .filter((record) => !time.recurrenceID || isTime(record, time))
    .filter((record) => ids?.length || record.confrooms.length > 0)
    .map((record) => {
      const rooms = ids
        ? mergeList(seen, wanted, record.confrooms, { getKey: ({ email }) => email })
        : record.confrooms;
      const confrooms = rooms.map((entry) => ({ ...entry, bookedAt }));
      return { ...record, confrooms, hasConfrooms: confrooms.length > 0 };
    });
  if (changed.length > 0) await account.backend.eventService.edit((events) => events.put(changed));
}
