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

/** With a `recurrenceID` for that occurrence alone. Without `ids` the event asks anew for the rooms that it has. */
export async function bookRooms(
  account: Account,
  { uid, recurrenceID }: Pick<EventUriInput, 'uid' | 'recurrenceID'>,
  ids?: readonly string[] | null,
): Promise<void> {
  const bookedAt = Date.now();
  const changed = (await findRecords(account, uid))
    .filter((record) => !recurrenceID || Date.parse(record.recurrenceID ?? '') === Date.parse(recurrenceID))
    .filter((record) => ids?.length || record.confrooms.length > 0)
    .map((record) => {
      const confrooms = ids
        ? toRoomEntries(ids, bookedAt)
        : record.confrooms.map((entry) => ({ ...entry, bookedAt }));
      return { ...record, confrooms, hasConfrooms: confrooms.length > 0 };
    });
  if (changed.length > 0) await account.backend.eventService.edit((events) => events.put(changed));
}
