/*
 * Answers the event fields of the API for events that live in several accounts at once. A change
 * first finds out whether the caller holds the original or a copy of somebody else's event. Then
 * it goes to the caller's backend, is handled as an answer to an invitation, or is made in the
 * organizer's account. Rooms are booked here, beside the backend's own work. Repeated requests to
 * create or split find the event that the first one made.
 */
import { omit } from 'es-toolkit';
import {
  Access,
  type AttendeeInput,
  type EventWithCalendar,
  type RootAnswers,
  type RootArguments,
  type RootField,
  toEventUri,
} from '@/offline/backend';
import { findRecords } from '../delivery/event-chain';
import { bookRooms, findRooms } from '../rooms/event-rooms';
import type { Account } from '../world/account';
import { normalizeEmail } from '../world/normalize-email';
import { readAmpToken } from './amp-token';
import { answerInvitation, declineInvitation } from './answer-invitation';
import type { ApiCall, ApiResolvers } from './api-call';
import { findIfAny } from './find-if-any';
import { checkIsOriginal, findOriginal } from './original-event';
import { refuse } from './server-errors';

/** What the product's backend answers to the same field. */
function askBackend<F extends RootField>(
  { account }: ApiCall,
  field: F,
  args: RootArguments[F],
): RootAnswers[F] | Promise<RootAnswers[F]> | undefined {
  return account.backend.rootResolver.rootResolver[field]?.(args);
}

/** For changes that only the organizer may make. */
function forOrganizer<
  F extends 'deleteAttendee' | 'reInviteAttendee' | 'updateAttendee' | 'updateEventRecurrence',
>(field: F) {
  return async (args: RootArguments[F], call: ApiCall) => {
    // Awaited first: whatever it throws keeps the backend from being asked at all.
    await checkIsOriginal(call, args.uri);
    return askBackend(call, field, args);
  };
}

/** A request that comes again, because its answer was lost, makes no second event. */
async function findCreated(account: Account, uid: string): Promise<EventWithCalendar | undefined> {
  const events = await findRecords(account, uid);
  // There are three outcomes: no record at all gives undefined, a record that the user organizes
  // or has full access to is returned, and records without either are refused because the uid is
  // taken.
  const event = events.find(({ isOrganizer, access }) => isOrganizer || access === Access.FULL);
  if (!event && events.length > 0) throw refuse('event already exists', 'invalid');
  if (!event) return undefined;
  const calendar = await account.backend.eventToCalendarService.getCalendarUnsafe(event.calendarID);
  return { ...event, calendar };
}

/** Each of them once. */
function toGuests(attendees: readonly AttendeeInput[]): AttendeeInput[] {
  const guests = attendees.map(({ email, role }) => ({ email: normalizeEmail(email), role }));
  // The map is keyed by address, so a later entry replaces the role but keeps the first place.
  // From a with role X, b, and a with role Y come a with role Y, then b.
  return [...new Map(guests.map((guest) => [guest.email, guest])).values()];
}

async function createEvent(
  { event }: RootArguments['createEvent'],
  { account }: ApiCall,
): Promise<EventWithCalendar> {
  const { uid, from, to, fullDay } = event;
  // Comes before any writing, so a repeat neither stores the event nor books its rooms again.
  const existing = await findCreated(account, uid);
  if (existing) return existing;
  const { eventService } = account.backend;
  const attendees = toGuests(event.attendees ?? []);
  const stored = await eventService.createEvent({ eventInput: { ...event, attendees } });
  if (event.confrooms?.length) await bookRooms(account, { uid }, event.confrooms);
  // The answer names the rooms that findRooms reports after booking, not those that were asked
  // for.
  const created = { ...stored, confrooms: [...(await findRooms(account, { uid }))] };
  // Compared as instants, so another spelling of the same time does not count as moved.
  const isMoved = Date.parse(created.from) !== Date.parse(from) || Date.parse(created.to) !== Date.parse(to);
  if (!fullDay || !isMoved) return created;
  // Whole days were put on their midnight. A client that sends another time is to see what it sent.
  await eventService.edit(async (events) => {
    // The record is read again inside the edit, and nothing is changed if it is gone by then.
    const record = await events.getEvent(created.oid);
    if (record) events.change(record, [{ from, to }]);
  });
  return { ...created, from, to };
}

async function updateEvent(args: RootArguments['updateEvent'], call: ApiCall) {
  const { uri, event, recurrenceRange } = args;
  // Comes before rooms are read or anything is changed.
  await checkIsOriginal(call, uri);
  // Has to be read before the backend changes the event, because bookRooms is to know which rooms
  // there were until now.
  const seen = event.confrooms ? await findRooms(call.account, uri) : [];
  // The backend knows no rooms by their ids, and would forget those that other times have of their own.
  const updated = await askBackend(call, 'updateEvent', { ...args, event: omit(event, ['confrooms']) });
  // For a change of the whole series the rooms are addressed by uid alone, otherwise by the uri of
  // the one that was changed.
  const changed = recurrenceRange === 'ALL' ? { uid: uri.uid } : uri;
  // A new start also reaches the rooms when the request names none; event.confrooms is undefined
  // then.
  if (event.confrooms || event.from) await bookRooms(call.account, changed, event.confrooms, seen);
  return updated;
}

async function reactEvent({ input }: RootArguments['reactEvent'], call: ApiCall) {
  const original = await findOriginal(call, input);
  const answered = original && (await answerInvitation(call, original, input));
  // Without an original, or when answerInvitation returns nothing, the caller's own backend
  // handles the answer.
  if (!answered) return askBackend(call, 'reactEvent', { input });
  if (!input.setDefaultReminders) return answered;
  const { eventService, eventToCalendarService } = call.account.backend;
  // The reminders come from the user's default calendar, even if the event is in another one.
  const { reminders } = await eventToCalendarService.getDefaultCalendarUnsafe();
  // Built from the answered copy, not from the input, so the reminders go to the record that was
  // just changed.
  const uri = {
    eventUID: answered.uid,
    calendarUID: answered.calendarID,
    recurrenceID: answered.recurrenceID,
  };
  return {
    ...answered,
    reminders: await eventService.updateReminders({ uri, input: { reminders: reminders ?? [] } }),
  };
}

async function deleteEvent({ event }: RootArguments['deleteEvent'], call: ApiCall) {
  const original = await findOriginal(call, event);
  const copy = original && (await declineInvitation(call, original, event));
  // For a guest, deleting means declining. Only when there was nothing to decline does the backend
  // delete the event.
  if (!copy) return askBackend(call, 'deleteEvent', { event });
  // The answer is put together by hand here, and a missing recurrenceID becomes null.
  const { recurrenceID = null, recurrenceRange } = event;
  return { uid: event.uid, calendar: copy.calendar, recurrenceID, recurrenceRange };
}

async function appendAttendee(
  { input: { attendee }, ...range }: RootArguments['appendAttendee'],
  call: ApiCall,
) {
  const { uri } = range;
  // Normalized before the comparisons below, which would otherwise miss a guest whose address is
  // written differently.
  const input = { attendee: { ...attendee, email: normalizeEmail(attendee.email) } };
  const args = { ...range, input };
  const records = await findRecords(call.account, uri.uid);
  const isInvited = records.some(
    ({ source, attendees }) =>
      source === 'ICS_REQUEST' && attendees.some(({ email }) => email === input.attendee.email),
  );
  if (isInvited) throw refuse('attendee already invited in ics request event', 'invalid');

  const original = await findOriginal(call, uri);
  // A guest may go on only if the original lets attendees invite. In all other cases, also when no
  // original was found, checkIsOriginal decides.
  if (!original?.record.attendeesCanInvite) await checkIsOriginal(call, uri);
  if (!original) return askBackend(call, 'appendAttendee', args);
  const { organizer, record } = original;
  // Leave to invite is no leave to change the role or the answer of somebody who is there already.
  if (record.attendees.some(({ email }) => email === input.attendee.email)) {
    throw refuse('attendee already invited in ics request event', 'invalid');
  }
  // The caller's uri names the caller's calendar; the organizer's backend needs the calendar in
  // which the original is kept.
  const originalArgs = { ...args, uri: { ...uri, calendar: record.calendarID } };
  // Joined before the backend is asked, so the organizer's edits become part of this operation and
  // are stored together with it. Made without joining, they would not wait for its result.
  await call.joint.join(organizer);
  // Only the account is exchanged; the rest of the call stays the caller's.
  return askBackend({ ...call, account: organizer }, 'appendAttendee', originalArgs);
}

/** The former organizer stays a guest, whose copy follows the event from now on. */
async function changeOrganizer(args: RootArguments['changeOrganizer'], call: ApiCall) {
  await checkIsOriginal(call, args.uri);
  const records = await findRecords(call.account, args.uri.uid);
  const isAttendee = records.some(({ attendees }) => attendees.some(({ email }) => email === args.user));
  // The check concerns guests alone. Somebody who is not among the attendees is left to the
  // backend.
  if (isAttendee && !(await call.world.findAccount(args.user))) {
    throw refuse('forbidden due to external_calendar_attendee_can_not_become_organizer', 'forbidden');
  }
  return askBackend(call, 'changeOrganizer', args);
}

/** Events as several people have them: each changes where the organizer keeps it, and goes from there to the guests. */
export const eventResolvers = {
  createEvent,
  reactEvent,
  deleteEvent,
  appendAttendee,
  changeOrganizer,
  updateEvent,
  updateEventRecurrence: forOrganizer('updateEventRecurrence'),
  updateAttendee: forOrganizer('updateAttendee'),
  deleteAttendee: forOrganizer('deleteAttendee'),
  reInviteAttendee: forOrganizer('reInviteAttendee'),

  splitFromFollowing: async (args, call) => {
    await checkIsOriginal(call, args.uri);
    // newUID is the key for repeats: if the first request has already split the series, its event
    // is returned and nothing is split again.
    return (await findCreated(call.account, args.newUID)) ?? askBackend(call, 'splitFromFollowing', args);
  },

  complaintSpam: async ({ input }, call) => {
    const original = await findOriginal(call, input);
    const copy = original && (await declineInvitation(call, original, input));
    // The calendar is given by its id here, whereas deleteEvent answers with the calendar itself.
    return copy ? { uid: copy.uid, calendar: copy.calendarID } : askBackend(call, 'complaintSpam', { input });
  },

  /** Those that are gone are missing from the answer: that is what is being asked. */
  eventsByURIs: async ({ uris }, { account }) => {
    const events = await Promise.all(uris.map((uri) => findIfAny(account, toEventUri(uri))));
    // Drops the undefined ones and keeps the others in the order asked.
    return events.flatMap((event) => event ?? []);
  },

  ampEvent: async (_args, { world, ampToken = '' }) => {
    // The reader comes from the token, not from call.account. A token that cannot be read, or one
    // for an unknown person, gives null.
    const uri = readAmpToken(ampToken);
    const reader = uri && (await world.findAccount(uri.email));
    return reader ? findIfAny(reader, uri) : null;
  },
} satisfies ApiResolvers;
