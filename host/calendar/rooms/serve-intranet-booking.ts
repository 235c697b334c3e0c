/*
 * Turns the intranet's forms into the calendar's GraphQL mutations. GET fills a form from the
 * query and from the event, if `calendar_uid` finds one; POST reads the same query anew, so
 * nothing is kept between the two. A booking has its fields checked first, then the room's other
 * bookings, and the form comes back with the problem if either fails. Otherwise `change` runs one
 * mutation and answers with the page that reports the outcome.
 */
import { randomUUID } from 'node:crypto';
import { pick } from 'es-toolkit';
import type { Context, Hono } from 'hono';
import { MS_IN_MINUTE } from '@/foundation/dates';
import { fromWallClock, toWallClock } from '@/offline/backend';
import type { HostContext } from '../../server/host-context';
import { executeOperation } from '../api/execute-operation';
import { openCall } from '../api/open-call';
import { findRecords } from '../delivery/event-chain';
import type { Worlds } from '../worlds';
import { getBookedAt } from './event-rooms';
import { findBookings } from './find-bookings';
import { type BookingFields, renderBookingForm, renderCancelForm, renderResult } from './intranet-pages';
import { rooms } from './sample-rooms';

const pages = ['/confroom/booking/', '/calendars/event/edit'];

const CREATE = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }';
const UPDATE = `mutation ($uri: EventURI!, $event: UpdateEventInput!, $range: RecurrenceRange) {
  updateEvent(uri: $uri, event: $event, recurrenceRange: $range) { uid }
}`;
const DELETE = 'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }';

/** The rule of the calendar's form, out of the wider record that it sends. */
function readSeries(series: string | undefined) {
  if (!series) return undefined;
  // Keys outside this list are dropped, so they do not reach the mutation's input.
  return pick(JSON.parse(series), ['freq', 'interval', 'weekdays', 'monthdays', 'months', 'count', 'until']);
}

/**
 * The intranet's pages that book a room with its event, change and cancel it, and tell the calendar's window.
 *
 * Faults of its own: "booking-fails" (status 500), "booking-stranger" (from another origin), "booking-other-type".
 */
export function serveIntranetBooking(app: Hono, context: HostContext, worlds: Worlds): void {
  /** The intranet calls the event's uid "calendar_uid". */
  async function open(request: Context) {
    const session = context.sessionOf(request);
    const world = await worlds.of(session);
    const account = await world.openAccount(session.email);
    const [event] = await findRecords(account, request.req.query('calendar_uid') ?? '');
    return { world, event, timezone: request.req.query('tz') ?? account.timezone };
  }

  async function change(request: Context, action: string, query: string, variables: Record<string, unknown>) {
    const session = context.sessionOf(request);
    const has = (kind: string) => session.faults.take({ request: [request.req.path] }, [kind]) !== null;
    const operation = { query, variables };
    const call = await openCall(worlds, session, {
      email: session.email,
      operation,
      origin: new URL(request.req.url).origin,
    });
    // With the fault "booking-fails" the mutation does not run at all, so the calendar stays as it
    // was. The page itself is still answered with 200; the 500 travels only in its message.
    const hasFailed = has('booking-fails') || (await executeOperation(call, operation)).errors;
    const type = `confrooms-booking/${has('booking-other-type') ? 'close' : action}`;
    return request.html(renderResult(type, hasFailed ? 500 : 200, has('booking-stranger')));
  }

  app.get('/intranet/calendars/event/info/', async (request) => {
    const { event } = await open(request);
    // The events that POST creates below carry this source; one with another source, or no event
    // at all, gets 404.
    if (event?.source !== 'INTRANET') return request.json({}, 404);
    return request.json({ can_edit: event.isOrganizer, content_type: 'confroom.booking', id: event.uid });
  });

  app.on('GET', pages, async (request) => {
    const { event, timezone } = await open(request);
    const query = request.req.query();
    if (query.delete) return event ? request.html(renderCancelForm(event.title)) : request.notFound();
    // `||` rather than `??` before the parsed values' fallbacks, as a missing or unreadable time
    // gives NaN. An occurrence's `recurrence_id` goes before the event's `from`, which may be the
    // start of the whole series.
    const start = Number(query.start) || Date.parse(query.recurrence_id ?? event?.from ?? '') || Date.now();
    const minutes = event ? (Date.parse(event.to) - Date.parse(event.from)) / MS_IN_MINUTE : 30;
    // Compared with undefined because a room without a noted time gives 0, and the event has that
    // room all the same.
    const room = rooms.find((each) => event && getBookedAt(event, each) !== undefined);
    // `toWallClock` gives the user's clock as if it were UTC, so the ISO text shows local time:
    // 10:00 UTC reads 13:00 in Moscow, cut to the minute for the input.
    return request.html(
      renderBookingForm({
        title: query.title ?? event?.title ?? '',
        start: new Date(toWallClock(start, timezone)).toISOString().slice(0, 16),
        duration: query.duration ?? String(minutes),
        room: String(room?.record.id),
        isSeries: Boolean(query.series),
      }),
    );
  });

  app.on('POST', pages, async (request) => {
    const { world, event, timezone } = await open(request);
    const query = request.req.query();
    const uri = event && { uid: event.uid, calendar: event.calendarID, recurrenceID: query.recurrence_id };
    const range = query.recurrence_id ? 'ONE' : undefined;
    if (query.delete) return change(request, 'cancel', DELETE, { event: { ...uri, recurrenceRange: range } });

    const {
      title = '',
      start = '',
      duration = '',
      room: roomId = '',
    } = Object.fromEntries(new URLSearchParams(await request.req.text()));
    const fields: BookingFields = { title, start, duration, room: roomId, isSeries: Boolean(query.series) };
    const room = rooms.find(({ record }) => record.id === Number(roomId));
    // The `Z` reads the typed time as if it were UTC, which is the form `fromWallClock` takes:
    // 13:00 typed in Moscow ends as 10:00 UTC.
    const wallStart = Date.parse(`${start}Z`);
    // The negated comparison also turns away a duration that is no number, since NaN is not above
    // 0.
    if (!room || Number.isNaN(wallStart) || !(Number(duration) > 0))
      return request.html(renderBookingForm(fields, 'Проверьте поля'));
    const from = fromWallClock(wallStart, timezone);
    const to = from + Number(duration) * MS_IN_MINUTE;
    // Only this one time is checked. Other dates of a series may be taken already: there
    // `findBookings` leaves the room with the earlier request.
    const bookings = (await findBookings(world, { from, to }, timezone))(room);
    // The event's own booking is no obstacle, so it can move by less than its length. Standing
    // bookings have no `eventUid` and thus block every event.
    if (bookings.some(({ eventUid }) => !event || eventUid !== event.uid)) {
      return request.html(renderBookingForm(fields, 'В это время переговорная занята'));
    }

    const booked = {
      title: title || room.record.name,
      from: new Date(from).toISOString(),
      to: new Date(to).toISOString(),
      confrooms: [roomId],
    };
    if (uri) return change(request, 'edit', UPDATE, { uri, event: booked, range });
    const guests =
      query.invited_users?.split(',').filter((email) => email !== context.sessionOf(request).email) ?? [];
    return change(request, 'create', CREATE, {
      event: {
        ...booked,
        uid: randomUUID().toUpperCase(),
        source: 'INTRANET',
        recurrence: readSeries(query.series),
        calendar: query.calendar_id,
        description: query.comment ?? '',
        call: query.video_conference_link,
        location: { description: `${room.record.name}, ${room.record.location.name}` },
        attendees: guests.map((email) => ({ email, role: 'REQUIRED' })),
      },
    });
  });
}
