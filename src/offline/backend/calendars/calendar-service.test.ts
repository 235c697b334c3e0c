/*
 * Runs the calendar service against an opened backend and checks both the records it returns and
 * what stays stored. A fresh backend before each test keeps calendars and events from leaking
 * between them. The tests cover creating, changing attendees, merging updates, answering an
 * invitation and taking over the server's list. Where calendars disappear, the event table is
 * counted too, since their events must go with them.
 */
import { beforeEach, expect, it } from 'vitest';
import { Access, AttendeeStatus, CalendarReaction } from '../api/enums';
import type { CalendarInput } from '../api/schema.generated';
import type { OfflineBackend } from '../offline-backend';
import { openBackend } from '../testing/open-backend';
import { makeCalendar, makeEventInput } from '../testing/open-calendar';

const GUEST = 'guest@korvalo.example';

let backend: OfflineBackend;
let email: string;

beforeEach(async () => {
  ({ backend, email } = await openBackend());
});

/**
 * The uid stays "new" unless overridden, so calling this twice in a test asks for the same
 * calendar again.
 */
function create(members: Partial<CalendarInput> = {}) {
  const input = { uid: 'new', title: 'New', description: '', reminders: [], sortWeight: 3, ...members };
  return backend.calendarService.createCalendar({ input });
}

async function getUids(): Promise<string[]> {
  return (await backend.calendarService.findCalendars()).map(({ uid }) => uid);
}

it('creates a calendar with its owner in their place', async () => {
  const attendees = [
    { email: GUEST, access: Access.READ },
    { email, access: Access.READ },
  ];
  // The owner asks for READ in second place and ends up with FULL and ACCEPTED, still second; a
  // null freebusyEnabled is stored as false.
  const calendar = await create({ attendees, freebusyEnabled: null });
  expect(calendar).toMatchObject({
    color: '#9EDBFF',
    freebusyEnabled: false,
    isDefaultKey: 0,
    type: 'PERSONAL',
  });
  expect(calendar.attendees.map(({ user, access, status }) => [user.email, access, status])).toEqual([
    [GUEST, 'READ', 'NEEDS_ACTION'],
    [email, 'FULL', 'ACCEPTED'],
  ]);
  // The uid is already stored, so the existing record comes back and the title "Again" is ignored.
  expect(await create({ title: 'Again' })).toEqual(calendar);
});

it('changes the attendees without listing anybody twice', async () => {
  await create();
  const { calendarService } = backend;
  const change = { uid: 'new', input: { email: GUEST, access: Access.READ } };
  await calendarService.appendCalendarAttendee(change);
  // Marks everybody as accepted first; otherwise the guest's return to NEEDS_ACTION below could
  // not be told from a status that never changed.
  await calendarService.patchCalendar('new', [
    (calendar) => ({
      ...calendar,
      attendees: calendar.attendees.map((attendee) => ({ ...attendee, status: AttendeeStatus.ACCEPTED })),
    }),
  ]);
  const again = await calendarService.appendCalendarAttendee(change);
  expect(again?.attendees.map(({ status }) => status)).toEqual(['ACCEPTED', 'NEEDS_ACTION']);
  const raised = await calendarService.updateCalendarAttendee({
    uid: 'new',
    input: { email: GUEST, access: Access.WRITE },
  });
  expect(raised?.attendees[1]).toMatchObject({ access: 'WRITE', user: { email: GUEST } });
  const left = await calendarService.deleteCalendarAttendee({ uid: 'new', input: GUEST });
  expect(left?.attendees).toHaveLength(1);
  // No record has this uid, so the update yields an empty list and the result is undefined.
  expect(await calendarService.deleteCalendarAttendee({ uid: 'gone', input: GUEST })).toBeUndefined();
});

it('merges an update into the calendar; null clears only what it can do without', async () => {
  // The undefined color is dropped before the merge, so the stored color survives.
  const input = { title: 'Team', sharingToken: { token: 't', access: Access.READ }, color: undefined };
  await backend.calendarService.updateCalendar({ uid: 'work', input });
  // Null clears the sharing token, but for the title it counts as left out, so "Team" from the
  // first update remains.
  const calendar = await backend.calendarService.updateCalendar({
    uid: 'work',
    input: { sharingToken: null, title: null },
  });
  expect(calendar).toMatchObject({ title: 'Team', sharingToken: null, color: '#9EDBFF' });
});

it('loses a declined calendar with its events', async () => {
  await backend.eventService.createEvent({ eventInput: makeEventInput({ calendar: 'work' }) });
  const react = (status: CalendarReaction) =>
    backend.calendarService.reactCalendar({ input: { uid: 'work', status } });
  expect(await react(CalendarReaction.ACCEPT)).toMatchObject({ status: 'ACCEPTED' });
  // The answer is the record as patched before the deletion, which is why it can still be returned
  // although the calendar is gone from the store.
  expect(await react(CalendarReaction.DECLINE)).toMatchObject({ status: 'DECLINED' });
  expect(await getUids()).not.toContain('work');
  expect(await backend.calendarDb.use('event').count()).toBe(0);
});

it("takes over the server's list and keeps what was created offline until it is known there", async () => {
  await create();
  await backend.eventService.createEvent({ eventInput: makeEventInput({ calendar: 'work' }) });
  // Of the stored calendars this list names just home. It lacks read, team and work, which are
  // deleted, and also new, which stays because it was created offline; fresh is unknown so far and
  // gets added.
  const calendars = [makeCalendar('home', { isDefault: true, title: 'Renamed' }), makeCalendar('fresh')];
  const written = await backend.calendarService.writeCalendars({ calendars });
  const toUids = (list: { uid: string }[]) => list.map(({ uid }) => uid);
  expect(toUids(written.deleted)).toEqual(['read', 'team', 'work']);
  expect(toUids(written.added)).toEqual(['fresh']);
  expect(toUids(written.updated)).toEqual(['home']);
  expect(await getUids()).toEqual(['fresh', 'home', 'new']);
  // The one event belonged to work and went with it.
  expect(await backend.calendarDb.use('event').count()).toBe(0);
  expect(await backend.eventToCalendarService.getDefaultCalendarUnsafe()).toMatchObject({ title: 'Renamed' });

  // The same list again, now without the exemption for calendars created offline, so new is
  // removed as well.
  await backend.calendarService.writeCalendars({ calendars, deleteCreatedInOffline: true });
  expect(await getUids()).toEqual(['fresh', 'home']);
});
