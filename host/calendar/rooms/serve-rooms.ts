/*
 * Answers the HTTP calls of the meeting room service: which offices, locations and rooms there
 * are, when rooms are busy, which times of a series collide with other bookings, and which rooms
 * an event has booked. Requests under the base path pass the token check first. The two routes
 * about busy times share findOthers, which turns a range into a function from room to bookings,
 * and byRoomId, which calls such a function for the rooms asked about. Bookings are looked up anew
 * for each request, while rooms, offices and locations come from fixed sample lists.
 */
import type { Context, Hono } from 'hono';
import { HTTPException } from 'hono/http-exception';
import type { Interval } from '@/foundation/dates';
import type { HostContext } from '../../server/host-context';
import { readBody } from '../../server/read-body';
import { readBearerToken } from '../../server/tokens';
import { findRecords } from '../delivery/event-chain';
import type { Worlds } from '../worlds';
import { getBookedAt } from './event-rooms';
import { collide, findBookings, findNeeds, type RoomBooking } from './find-bookings';
import { locations, offices, type Room, rooms } from './sample-rooms';

const base = '/host/api/calendar/confrooms/api';
const MAX_ROOMS_A_REQUEST = 10;

interface OverlapsRequest {
  repeats: Interval<string>[];
  confroom_ids: number[];
  event_uid?: string;
}

/**
 * A missing or unreadable bound parses to NaN, and NaN in either one makes the sum NaN, so a
 * single test covers both. The exception ends the request with a 400.
 */
function toRange({ from, to }: Partial<Interval<string>>): Interval<number> {
  const range = { from: Date.parse(from ?? ''), to: Date.parse(to ?? '') };
  if (Number.isNaN(range.from + range.to)) throw new HTTPException(400, { message: 'Malformed time' });
  return range;
}

/**
 * Ids come as strings from a query and as numbers from a JSON body, hence the conversion. The
 * filter walks the rooms and not the ids, so an unknown id is left out and a repeated one yields a
 * single entry.
 */
function byRoomId<T>(ids: readonly (string | number)[], describe: (room: Room) => T): Record<number, T> {
  const asked = rooms.filter(({ record }) => ids.map(Number).includes(record.id));
  return Object.fromEntries(asked.map((room) => [room.record.id, describe(room)]));
}

/**
 * The service that knows the meeting rooms. They are booked by saving an event through the calendar API.
 *
 * Faults of its own: "rooms-disabled"; "rooms-taken", by which others hold every room all the time.
 */
export function serveRooms(app: Hono, context: HostContext, worlds: Worlds): void {
  const hasFault = (request: Context, kind: string) =>
    context.sessionOf(request).faults.take({ request: [request.req.path] }, [kind]) !== null;

  async function openAccount(request: Context) {
    const session = context.sessionOf(request);
    const world = await worlds.of(session);
    return { world, account: await world.openAccount(request.req.header('x-email') || session.email) };
  }

  /** An event is not in its own way. */
  async function findOthers(request: Context, range: Interval<number>, eventUid?: string) {
    // Returns before the account is opened: each room gets one booking as long as the asked range,
    // and the filter by eventUid below does not apply to it.
    if (hasFault(request, 'rooms-taken'))
      return (): RoomBooking[] => [{ ...range, ownerEmail: 'office@korvalo.example' }];
    const { world, account } = await openAccount(request);
    const bookingsOf = await findBookings(world, range, account.timezone);
    return (room: Room) => bookingsOf(room).filter((booking) => !eventUid || booking.eventUid !== eventUid);
  }

  // Hono runs handlers in the order of their registration, so this has to stay above the routes;
  // one registered earlier would answer without a token.
  app.use(`${base}/*`, async (request, next) => {
    const isAccepted = context.sessionOf(request).tokens.accepts(readBearerToken(request));
    return isAccepted ? next() : request.json({}, 401);
  });

  app.get(`${base}/confrooms/check/`, (request) =>
    request.json({ confrooms_enabled: !hasFault(request, 'rooms-disabled') }),
  );
  app.get(`${base}/offices/`, (request) => request.json({ offices }));
  app.get(`${base}/locations/`, (request) =>
    request.json({
      locations: locations.filter(({ office }) => office.id === Number(request.req.query('office_id'))),
    }),
  );

  app.get(`${base}/confrooms/`, (request) => {
    // Query values are strings, hence the Number calls below. Without a location_id the number is
    // NaN, which equals no id, and no room is found.
    const { location_id: locationId, capacity = 0 } = request.req.query();
    const wanted = request.req.queries('facility') ?? [];
    const fitting = rooms
      .filter(({ facilities }) => wanted.every((facility) => facilities.includes(facility)))
      .map(({ record }) => record)
      .filter((record) => record.location.id === Number(locationId) && record.capacity >= Number(capacity));
    return request.json({ confrooms: fitting });
  });

  app.get(`${base}/confrooms/freebusy/`, async (request) => {
    const bookingsOf = await findOthers(
      request,
      toRange(request.req.query()),
      request.req.query('event_uid'),
    );
    const toBusy = ({ from, to, ownerEmail }: RoomBooking) => ({
      from: new Date(from),
      to: new Date(to),
      owner_email: ownerEmail,
    });
    const ids = request.req.queries('confroom_ids') ?? [];
    return request.json({
      free_busy: byRoomId(ids, (room) => ({ free_busy: bookingsOf(room).map(toBusy) })),
    });
  });

  app.post(`${base}/booking/find_overlaps/`, async (request) => {
    const body = await readBody<OverlapsRequest>(request, {
      repeats: Array.isArray,
      confroom_ids: Array.isArray,
    });
    // With no repeats, Math.min and Math.max below would give Infinity and -Infinity as the range.
    // Ten rooms still pass, eleven do not.
    if (body.confroom_ids.length > MAX_ROOMS_A_REQUEST || body.repeats.length === 0)
      return request.json({}, 400);
    const repeats = body.repeats.map(toRange);
    // One span around all repeats, so bookings and needs are looked up once. Monday 10:00-11:00
    // and Wednesday 10:00-11:00 give Monday 10:00 to Wednesday 11:00; collide then judges each
    // repeat by itself.
    const range = {
      from: Math.min(...repeats.map(({ from }) => from)),
      to: Math.max(...repeats.map(({ to }) => to)),
    };
    const bookingsOf = await findOthers(request, range, body.event_uid);
    const { account } = await openAccount(request);
    const isNeeded = await findNeeds(account, range, body.event_uid);
    const overlaps = byRoomId(body.confroom_ids, (room) => {
      const bookings = bookingsOf(room);
      const needs = repeats.filter((repeat) => isNeeded(room, repeat));
      const taken = needs.filter((need) => bookings.some((booking) => collide(booking, need)));
      // Measured against needs, not repeats: if 3 of 5 repeats need the room, 3 taken mean "busy"
      // and 2 taken "partially-free". With no needs both lengths are 0, but the status is still
      // "free" because taken is empty.
      const whenTaken = taken.length === needs.length ? 'busy' : 'partially-free';
      return {
        confroom_id: room.record.id,
        status: taken.length > 0 ? whenTaken : 'free',
        overlaps: taken.map(({ from }) => new Date(from)),
      };
    });
    return request.json({ overlaps });
  });

  app.get(`${base}/booking/`, async (request) => {
    const { event_uid: uid = '', recurrence_id: recurrenceId = '' } = request.req.query();
    const records = await findRecords((await openAccount(request)).account, uid);
    // Compares instants, so two notations of one moment match. Without a recurrence_id both sides
    // may be NaN, which does not equal itself, and the search falls through to the master.
    const exception = records.find(
      ({ recurrenceID }) => Date.parse(recurrenceID ?? '') === Date.parse(recurrenceId),
    );
    const event =
      exception ?? records.find(({ recurrenceKind }) => recurrenceKind === 'master') ?? records[0];
    const booked = rooms.filter((room) => event && getBookedAt(event, room) !== undefined);
    return request.json({ bookings: booked.map(({ record }) => ({ confroom: record })) });
  });
}
