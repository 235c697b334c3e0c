import { type Interval, MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import { fromWallClock, startOfWallDay, toWallClock } from '@/offline/backend';
import { colleagues } from '../seed/people';
import type { Account } from '../world/account';
import type { CalendarWorld } from '../world/calendar-world';
import { findTimes } from '../world/find-times';
import { getBookedAt } from './event-rooms';
import type { Room } from './sample-rooms';

export interface RoomBooking extends Interval<number> {
  ownerEmail: string;
  eventUid?: string;
}

export const collide = (a: Interval<number>, b: Interval<number>) => a.from < b.to && b.from < a.to;

function getStandingBookings({ taken }: Room, range: Interval<number>, timezone: string): RoomBooking[] {
  const bookings: RoomBooking[] = [];
  const end = toWallClock(range.to, timezone);
  for (let day = startOfWallDay(toWallClock(range.from, timezone)); day < end; day += MS_IN_DAY) {
    const at = (hour: number) => fromWallClock(day + hour * MS_IN_HOUR, timezone);
    for (const [fromHour, toHour, weekdays] of taken) {
      if (weekdays && !weekdays.includes(new Date(day).getUTCDay())) continue;
      bookings.push({ from: at(fromHour), to: at(toHour), ownerEmail: colleagues.denis.email });
    }
  }
  return bookings;
}

/** When everybody's events have rooms, each once although its guests have copies. */
async function findTimesWithRooms(world: CalendarWorld, range: Interval<number>) {
  const found = await Promise.all(
    world.getEmails().map(async (email) => {
      const times = await findTimes(await world.openAccount(email), range);
      return times.filter(({ event }) => event.confrooms.length > 0 && event.organizer.email === email);
    }),
  );
  return found.flat();
}

/** Who has a room when. An occurrence whose time was taken already goes without it. */
export async function findBookings(
  world: CalendarWorld,
  range: Interval<number>,
  timezone: string,
): Promise<(room: Room) => RoomBooking[]> {
  const times = await findTimesWithRooms(world, range);
  return (room) => {
    const requests = times.flatMap(({ event, from, to }) => {
      const bookedAt = getBookedAt(event, room);
      if (bookedAt === undefined) return [];
      return { bookedAt, eventUid: event.uid, ownerEmail: event.organizer.email, from, to };
    });
    const granted = getStandingBookings(room, range, timezone);
    for (const request of requests.sort((a, b) => a.bookedAt - b.bookedAt)) {
      if (!granted.some((booking) => collide(booking, request))) granted.push(request);
    }
    return granted.filter((booking) => collide(booking, range)).sort((a, b) => a.from - b.from);
  };
}

/**
 * Whether an event needs a room at one of its times. If it has the room at the start of the range, those of its times that
 * are without have rooms of their own, or none.
 */
export async function findNeeds(
  account: Account,
  range: Interval<number>,
  eventUid?: string,
): Promise<(room: Room, time: Interval<number>) => boolean> {
  const times = (await findTimes(account, range, true)).filter(({ event }) => event.uid === eventUid);
  const eventAt = new Map(times.map(({ event, from }) => [from, event]));
  const hasRoom = (room: Room, start: number) => {
    const event = eventAt.get(start);
    return event && getBookedAt(event, room) !== undefined;
  };
  return (room, { from }) => !hasRoom(room, range.from) || hasRoom(room, from) !== false;
}
