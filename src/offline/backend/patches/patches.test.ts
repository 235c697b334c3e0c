/*
 * Runs the patches of an event on records built in memory, with no store opened here. A patch is a
 * function from record to record, so a case makes a record, applies the patch through applyPatches
 * or by a direct call, and compares the members that matter. The record comes from makeRecord,
 * which builds a new one on each call, so no case depends on another. The last table turns from
 * patches to validateEvent and feeds it records at and just beyond its limits.
 */
import { expect, it } from 'vitest';
import type { UpdateEventInput } from '../api/schema.generated';
import { createEventRecords } from '../events/create-event-records';
import type { EventRecord } from '../events/event-record';
import { BOSS, ME, makeCalendar, makeEventInput } from '../testing/open-calendar';
import { applyPatches, type EventPatch } from './apply-patches';
import { appendAttendeePatch, deleteAttendeePatch } from './attendee-patches';
import { callLinkPatch } from './call-link-patch';
import { changeOrganizerPatch } from './change-organizer-patch';
import { setUntilPatch } from './recurrence-patches';
import { updateInputPatch } from './update-input-patch';
import { validateEvent } from './validate-event';

/**
 * The offsets of +03:00 in the cases below are this zone's, so 07:00Z and 10:00+03:00 are the same
 * time of day here.
 */
const TIMEZONE = 'Europe/Moscow';
const GUEST = 'guest@korvalo.example';
/**
 * Has coordinates so that a case can show them gone once a place without any replaces it.
 */
const PLACE = { description: 'Office', geo: { latitude: 55, longitude: 37 } };

function makeRecord(members: Partial<EventRecord> = {}): EventRecord {
  const home = makeCalendar('home');
  const [event] = createEventRecords({
    input: makeEventInput({
      attendees: [{ email: GUEST, role: 'REQUIRED' }],
      location: PLACE,
      confrooms: ['1'],
      descType: 'HTML',
    }),
    target: home,
    defaultCalendar: home,
    user: home.owner,
    moment: { now: 0, timezone: TIMEZONE },
  });
  // The given members are laid over the finished record, and nothing derived from them is worked
  // out again here. A case that sets fromTs has to set whatever else should agree with it.
  return { ...event, ...members };
}

/**
 * Puts the list, the pages and the count side by side, because a patch that reaches only one of
 * them leaves the record at odds with itself.
 */
const getEmails = ({ attendees, attendeesConnection, attendeesCount }: EventRecord) => ({
  list: attendees.map(({ email }) => email),
  edges: attendeesConnection.edges.map(({ node }) => node.email),
  count: attendeesCount,
});

// The third column names only the members a case is about. Rooms arrive as ids, so ['2'] sets
// hasConfrooms while the list of named rooms becomes empty. Nulls for title, from and attaches
// count as left out, hence the title is still "Meeting".
it.each<[string, UpdateEventInput, Partial<EventRecord>]>([
  [
    'a new title leaves rooms and formatting',
    { title: 'New' },
    { title: 'New', hasConfrooms: true, isDescriptionHTML: true },
  ],
  ['no rooms any more', { confrooms: [] }, { hasConfrooms: false, confrooms: [] }],
  ['another room, whose name is not known', { confrooms: ['2'] }, { hasConfrooms: true, confrooms: [] }],
  ['plain text', { descType: 'TEXT' }, { descType: 'TEXT', isDescriptionHTML: false }],
  [
    'another place without its coordinates',
    { location: { location: { description: 'Café' } } },
    { location: { description: 'Café' } },
  ],
  ['no place', { location: { location: null } }, { location: null }],
  ['no call', { call: { url: null } }, { call: null }],
  [
    'nulls of what every event has',
    { title: null, from: null, attaches: null },
    { title: 'Meeting', attaches: [] },
  ],
])('an update changes what it names: %s', (_name, input, expected) => {
  // A call and a named room are there beforehand, otherwise the cases that clear them would pass
  // without any change.
  const record = makeRecord({
    call: 'https://call.example',
    confrooms: [{ title: 'Baikal', email: 'room@korvalo.example', role: null }],
  });
  const changed = applyPatches(record, [updateInputPatch(input, TIMEZONE)]);
  // The expected members are laid over the result itself, so the others are compared with
  // themselves and only the named ones can fail.
  expect(changed).toEqual({ ...changed, ...expected });
  expect(changed.fromTs).toBe(record.fromTs);
});

// What counts is the time of day in the zone, not the date: 10:00 a day later keeps the answers,
// 11:00 on the same day resets them, and 07:00Z is 10:00 again.
it.each([
  ['another day', { from: '2024-03-05T10:00:00+03:00', to: '2024-03-05T11:00:00+03:00' }, 'ACCEPTED'],
  ['another time', { from: '2024-03-04T11:00:00+03:00' }, 'NEEDS_ACTION'],
  ['the same time in other words', { from: '2024-03-04T07:00:00Z' }, 'ACCEPTED'],
])('guests are asked again about %s: %s', (_name, input, status) => {
  const record = makeRecord();
  // Everybody has accepted first, so a reset shows up as a changed status. Only the list is
  // prepared this way, which is enough because only the list is read below.
  const accepted = {
    ...record,
    attendees: record.attendees.map((attendee) => ({ ...attendee, status: 'ACCEPTED' as const })),
  };
  const changed = applyPatches(accepted, [updateInputPatch(input, TIMEZONE)]);
  // The organizer comes first and keeps the answer in all three cases; the guest's is the one that
  // may be reset.
  expect(changed.attendees.map((attendee) => attendee.status)).toEqual(['ACCEPTED', status]);
});

// The record starts with two attendees. A new one makes 2 + 3 - 2 = 3; inviting the guest again or
// taking out a stranger has to leave the count at 2.
it.each<[string, EventPatch, string[], number]>([
  [
    'somebody new',
    appendAttendeePatch({ attendee: { email: BOSS, role: 'OPTIONAL' } }),
    [ME, GUEST, BOSS],
    3,
  ],
  ['somebody again', appendAttendeePatch({ attendee: { email: GUEST, role: 'OPTIONAL' } }), [ME, GUEST], 2],
  ['out they go', deleteAttendeePatch({ attendee: GUEST }), [ME], 1],
  ['a stranger is taken out', deleteAttendeePatch({ attendee: BOSS }), [ME, GUEST], 2],
])('counts the attendees: %s', (_name, patch, emails, count) => {
  expect(getEmails(applyPatches(makeRecord(), [patch]))).toEqual({ list: emails, edges: emails, count });
});

it.each([
  ['https://www.call.example/1', 'https://www.call.example/1', ''],
  ['call.example/1', 'call.example/1', ''],
  ['https://other.example/1', null, 'Ссылка: https://other.example/1\n'],
])('keeps only its own calls as calls: %s', (call, expectedCall, description) => {
  const changed = applyPatches(makeRecord({ call }), [callLinkPatch({ CALLS_LOCATIONS: ['call.example'] })]);
  expect(changed).toMatchObject({ call: expectedCall, description });
});

it('hands an event only to somebody who comes', () => {
  const owner = { email: ME };
  const withGuest = (members: object) => {
    // Only the list is changed, since the checks of changeOrganizerPatch read the attendee from
    // there. The edges stay as they were made.
    const record = makeRecord();
    const [organizer, guest] = record.attendees;
    return { ...record, attendees: [organizer, { ...guest, ...members }] } as EventRecord;
  };
  const accepted = withGuest({ status: 'ACCEPTED' });
  // Returns a function instead of the result, because toThrow has to make the call itself. Where
  // the record is wanted, the function is called at once.
  const change =
    (record: EventRecord, email = GUEST, user = owner) =>
    () =>
      changeOrganizerPatch(email, user)(record);
  // The checks run in the order of these four lines: who asks, whether the new organizer is on the
  // list, their role, then their status. Each case passes the checks before its own, so the
  // message shows which one stopped it.
  expect(change(accepted, GUEST, { email: GUEST })).toThrow('only organizer can change organizer');
  expect(change(accepted, BOSS)).toThrow('new organizer is not presented in attendees list');
  expect(change(withGuest({ role: 'OPTIONAL' }))).toThrow('new organizer role must be "REQUIRED"');
  expect(change(withGuest({ status: 'TENTATIVE' }))).toThrow('new organizer status must be "ACCEPTED"');

  const changed = change(accepted)();
  // Whoever has handed it over may change no more of it than any guest, also until the server has heard of that.
  const left = { isOrganizer: false, access: 'WRITE' };
  expect(changed).toMatchObject({ organizer: { email: GUEST, isOrganizer: true }, ...left });
  // Both edges have to be marked anew, the former organizer's as well, or the pages would show two
  // organizers.
  expect(changed.attendeesConnection.edges.map(({ node }) => node.isOrganizer)).toEqual([false, true]);

  // A moved time has asked everybody anew, and another may be without this guest.
  const movedTime = { ...withGuest({ status: 'NEEDS_ACTION' }), recurrenceKind: 'override' } as const;
  // The patch spreads the record, so this one is still an override. That kind is what lets the
  // guest be invited and accepted on the way; the same status on a single event would be refused.
  const withoutGuest = deleteAttendeePatch({ attendee: GUEST })(movedTime);
  for (const time of [movedTime, withoutGuest]) {
    const handedOver = change(time)();
    expect(handedOver.organizer.email).toBe(GUEST);
    expect(handedOver.attendees).toMatchObject([{ email: ME }, { email: GUEST, status: 'ACCEPTED' }]);
  }
});

it('ends a series and forgets the exceptions after its end', () => {
  // The end, 23:59:59+03:00, is 20:59:59Z. The first exception falls exactly on it and is kept,
  // the second is one second later and goes.
  const exdates = ['2024-03-09T20:59:59Z', '2024-03-09T21:00:00Z'];
  const series = makeRecord({ recurrence: { freq: 'DAILY', count: 9, exdates } });
  // The count of 9 becomes null, because the new end takes its place.
  expect(applyPatches(series, [setUntilPatch('2024-03-09T23:59:59+03:00')]).recurrence).toEqual({
    freq: 'DAILY',
    until: '2024-03-09T23:59:59+03:00',
    count: null,
    exdates: exdates.slice(0, 1),
  });
});

// Pairs of values on both sides of a limit: 256 characters pass and 257 do not, 90 degrees pass
// and 90.5 do not. Equal start and end are refused only for a full day, and coordinates may be
// missing only together.
it.each<[Partial<EventRecord>, string | null]>([
  [{ title: 'x'.repeat(256) }, null],
  [{ title: 'x'.repeat(257) }, 'title is too long'],
  [{ fromTs: 2, toTs: 2 }, null],
  [{ fromTs: 3, toTs: 2 }, 'negative length event'],
  [{ fromTs: 2, toTs: 2, fullDay: true }, 'zero length fullday event'],
  [{ location: { geo: { latitude: 90, longitude: -180 } } }, null],
  [{ location: { geo: { latitude: null, longitude: null } } }, null],
  [{ location: { geo: { latitude: 90.5, longitude: 0 } } }, 'wrong coordinates'],
  [{ location: { geo: { latitude: 1, longitude: null } } }, 'wrong coordinates'],
  [{ call: 'call me' }, 'call me doesn\'t match format "url"'],
])('checks %j: %s', (members, message) => {
  // Validates the record directly, without applying patches, so the contradictory times reach the
  // check exactly as the table gives them.
  const check = () => validateEvent(makeRecord(members), { TITLE_MAX_SIZE: 256, CALLS_LOCATIONS: [] });
  if (message) expect(check).toThrow(message);
  else expect(check).not.toThrow();
});
