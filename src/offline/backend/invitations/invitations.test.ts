/*
 * Runs the invitation code through the event service of a freshly opened backend and checks the
 * records that end up in the database. Most cases create an event in "home" or "team", change
 * attendees or answer as the user, and compare the output of list(), which condenses each record
 * to one line. The last case freezes the date and follows one inbox through several changes, so
 * its steps depend on each other.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AttendeeRole, AttendeeStatus, RecurrenceRange } from '../api/enums';
import type { EventInput } from '../api/schema.generated';
import type { OfflineBackend } from '../offline-backend';
import { applyPatches } from '../patches/apply-patches';
import { openBackend } from '../testing/open-backend';
import { BOSS, makeEventInput } from '../testing/open-calendar';

const GUEST = 'guest@korvalo.example';
const { REQUIRED } = AttendeeRole;
const { ACCEPTED, DECLINED, NEEDS_ACTION } = AttendeeStatus;
const { ALL, FOLLOWING, ONE } = RecurrenceRange;

let backend: OfflineBackend;
let email: string;

beforeEach(async () => {
  ({ backend, email } = await openBackend());
});

// Only the inbox case fakes the date, but it is restored here so that a failed expectation cannot
// leave it frozen for the next case.
afterEach(() => void vi.useRealTimers());

const daily = { recurrence: { freq: 'DAILY' } };
/**
 * The day is put behind a fixed zero, so only 1 to 9 give a valid date. 07:00 UTC is 10:00 at the
 * +03:00 offset used below, the hour at which the daily series takes place.
 */
const onMarch = (day: number, calendarUID = 'home') => ({
  eventUID: 'E',
  calendarUID,
  recurrenceID: `2024-03-0${day}T07:00:00Z`,
});

function create(members: Partial<EventInput>) {
  return backend.eventService.createEvent({ eventInput: makeEventInput(members) });
}

/** One line a record: where it lies, the user's own answer, and who is listed with which answer. */
async function list(): Promise<string[]> {
  const events = await backend.calendarDb.use('event').find();
  return events
    .map(({ calendarID, recurrenceIdTs, status, attendees }) => {
      // The day comes from the recurrence ID, not from the actual start, so a moved occurrence
      // keeps its old number. Masters and single events print no day.
      const day = recurrenceIdTs > 0 ? ` ${new Date(recurrenceIdTs).getUTCDate()}` : '';
      const people = attendees.map(
        (attendee) => `${attendee.email === email ? 'me' : attendee.email}:${attendee.status}`,
      );
      return `${calendarID}${day} ${status} ${people.join(' ')}`;
    })
    .sort();
}

it('invites to a series and all of its exceptions, or to its later part alone', async () => {
  await create(daily);
  // Without a range, this edit stores an exception for the 5th, which the invitation to the whole
  // series must reach as well.
  await backend.eventService.updateEvent({ uri: onMarch(5), input: { title: 'Moved' } });
  const input = { attendee: { email: GUEST, role: REQUIRED } };
  await backend.eventService.appendAttendee({
    uri: { ...onMarch(4), recurrenceID: null },
    recurrenceRange: ALL,
    input,
  });
  const both = `ACCEPTED me:ACCEPTED ${GUEST}:NEEDS_ACTION`;
  expect(await list()).toEqual([`home 5 ${both}`, `home ${both}`]);

  // The second guest is invited from the 7th on, which cuts the series in two. The exception of
  // the 5th stays with the earlier part and must not list the newcomer.
  const other = { attendee: { email: 'late@korvalo.example', role: REQUIRED } };
  const attendees = await backend.eventService.appendAttendee({
    uri: onMarch(7),
    recurrenceRange: FOLLOWING,
    input: other,
  });
  expect(attendees.map((attendee) => attendee.email)).toEqual([email, GUEST, 'late@korvalo.example']);
  // Both masters print as "home" without a day, since list() leaves out the uid. They differ only
  // in the late guest.
  expect(await list()).toEqual([
    `home 5 ${both}`,
    `home ${both}`,
    `home ${both} late@korvalo.example:NEEDS_ACTION`,
  ]);
});

it('gives a copy to those who join an event of a shared calendar, and takes it when they leave', async () => {
  await create({ calendar: 'team' });
  const uri = { eventUID: 'E', calendarUID: 'team' };
  await backend.eventService.appendAttendee({ uri, input: { attendee: { email, role: REQUIRED } } });
  // The same people are listed in both records, but the status in front differs: the copy in
  // "home" waits for an answer, while the record in "team" stays ACCEPTED.
  const people = `${BOSS}:ACCEPTED me:NEEDS_ACTION`;
  expect(await list()).toEqual([`home NEEDS_ACTION ${people}`, `team ACCEPTED ${people}`]);

  // The attendee removed is the user, which is the condition for deleting the copy in "home" too.
  await backend.eventService.deleteAttendee({ uri, input: { attendee: email } });
  expect(await list()).toEqual([`team ACCEPTED ${BOSS}:ACCEPTED`]);
});

// Each row holds a name, the range, the expected lines and the reminders of the declined records.
// The answer is given on the 7th, with an exception already on the 5th: ALL changes both records,
// ONE adds an exception for the 7th, and FOLLOWING splits off a declined series.
it.each([
  ['the whole series', ALL, ['home 5 DECLINED me:DECLINED', 'home DECLINED me:DECLINED'], [600, 600]],
  [
    'one occurrence',
    ONE,
    ['home 5 ACCEPTED me:ACCEPTED', 'home 7 DECLINED me:DECLINED', 'home ACCEPTED me:ACCEPTED'],
    [600],
  ],
  [
    'the later part',
    FOLLOWING,
    ['home 5 ACCEPTED me:ACCEPTED', 'home ACCEPTED me:ACCEPTED', 'home DECLINED me:DECLINED'],
    [600],
  ],
])(
  'stores an answer to %s with the default reminders',
  async (_name, recurrenceRange, expected, reminders) => {
    await create(daily);
    await backend.eventService.updateEvent({ uri: onMarch(5), input: { title: 'Moved' } });
    const { recurrenceID } = onMarch(7);
    const input = { uid: 'E', calendar: 'home', recurrenceID, recurrenceRange, status: DECLINED };
    const answered = await backend.eventService.reactEvent({
      input: { ...input, setDefaultReminders: true },
    });
    expect(answered).toMatchObject({ status: DECLINED, reminders: [{ interval: 600 }] });
    expect(await list()).toEqual(expected);
    const changed = await backend.calendarDb
      .use('event')
      .find({ filter: ({ status }) => status === DECLINED });
    // One interval of 600 is expected for each declined record, so ALL gives two, as the exception
    // of the 5th takes over the reminders along with its master.
    expect(changed.flatMap((event) => event.reminders?.map(({ interval }) => interval))).toEqual(reminders);
  },
);

it('leaves a day that was declined, or moved, by itself as it is when the rest of the series is accepted', async () => {
  await create({ ...daily, calendar: 'team', attendees: [{ email, role: REQUIRED }] });
  // Moves the 7th from 10:00 to 12:00 in the user's own copy, which makes it an exception that is
  // still unanswered.
  const later = { from: '2024-03-07T12:00:00+03:00', to: '2024-03-07T13:00:00+03:00' };
  await backend.eventService.updateEvent({ uri: onMarch(7), input: later });
  const react = (day: number, answer: object) =>
    backend.eventService.reactEvent({
      input: {
        uid: 'E',
        calendar: 'home',
        recurrenceID: onMarch(day).recurrenceID,
        status: ACCEPTED,
        ...answer,
      },
    });
  await react(6, { status: DECLINED, recurrenceRange: ONE });
  // No range is given, so this counts as a first answer to the whole series and spares the
  // exceptions, although it names the 5th.
  await react(5, {});
  // Cutting at 15 characters keeps the calendar, the day and the start of the status. NEEDS_ACTION
  // is cut to NEEDS_AC, and a line without a day reaches the first letter of the first attendee.
  const listOwn = async () =>
    (await list()).filter((line) => line.startsWith('home')).map((line) => line.slice(0, 15));
  expect(await listOwn()).toEqual(['home 6 DECLINED', 'home 7 NEEDS_AC', 'home ACCEPTED b']);
  // The same answer with ALL spelled out is no longer a first answer, so it overwrites the
  // exceptions of the 6th and 7th too.
  await react(5, { recurrenceRange: ALL });
  expect(await listOwn()).toEqual(['home 6 ACCEPTED', 'home 7 ACCEPTED', 'home ACCEPTED b']);
});

it('shows the answer in the shared calendar that the invitation came from', async () => {
  await create({ calendar: 'team', attendees: [{ email, role: REQUIRED }] });
  await backend.eventService.reactEvent({ input: { uid: 'E', calendar: 'home', status: ACCEPTED } });
  const people = `${BOSS}:ACCEPTED me:ACCEPTED`;
  expect(await list()).toEqual([`home ACCEPTED ${people}`, `team ACCEPTED ${people}`]);
  await create({ ...daily, uid: 'D', calendar: 'team', attendees: [{ email, role: REQUIRED }] });
  const later = { recurrenceID: onMarch(7).recurrenceID, recurrenceRange: FOLLOWING };
  const input = { ...later, uid: 'D', calendar: 'home', status: ACCEPTED };
  const { uid } = await backend.eventService.reactEvent({ input });
  // The answer splits the series in both calendars. Finding two records under the returned uid
  // proves that the later parts share one new uid and can still be matched.
  const parts = await backend.calendarDb.use('event').find({ filter: (event) => event.uid === uid });
  expect(parts.map(({ calendarID }) => calendarID)).toEqual(['home', 'team']);
  // An answer in the shared calendar itself splits its series once.
  await create({ ...daily, uid: 'S', calendar: 'team', attendees: [{ email, role: REQUIRED }] });
  // Here the calendar answered in is the shared one, so the second pass of reactEvent, meant for a
  // different shared calendar, is skipped.
  const declined = { ...later, uid: 'S', calendar: 'team', status: DECLINED };
  await expect(backend.eventService.reactEvent({ input: declined })).resolves.toMatchObject({
    status: DECLINED,
  });
});

it('answers for one time of a series when the rest of it is unknown here', async () => {
  await create(daily);
  const { recurrenceID } = await backend.eventService.createOrFindOverride({ uri: onMarch(5) });
  // Removes the master by its key, uid and calendar joined by a colon, and leaves the exception of
  // the 5th behind. The answer below asks for ALL, but falls back to ONE as no series is found.
  await backend.eventService.deleteEventsByOids({ oids: ['E:home'] });
  const input = { uid: 'E', calendar: 'home', recurrenceID, recurrenceRange: ALL, status: DECLINED };
  await backend.eventService.reactEvent({ input });
  expect(await list()).toEqual(['home 5 DECLINED me:DECLINED']);
});

it('hands an event over only to somebody who comes', async () => {
  await create({ attendees: [{ email: GUEST, role: REQUIRED }] });
  const uri = { eventUID: 'E', calendarUID: 'home' };
  const hand = () => backend.eventService.changeOrganizer({ uri, newOrganizerEmail: GUEST });
  await expect(hand()).rejects.toThrow('new organizer status must be "ACCEPTED"');
  const [event] = await backend.calendarDb.use('event').find();
  // Writes the acceptance straight into the table, since the guest cannot answer through this
  // user's backend.
  const attendees = event?.attendees.map((attendee) => ({ ...attendee, status: ACCEPTED })) ?? [];
  await backend.calendarDb.use('event').put(event ? [{ ...event, attendees }] : []);
  expect(await hand()).toMatchObject({ email: GUEST });
  // The first handover has made the guest the organizer, so the user may not repeat it.
  await expect(hand()).rejects.toThrow('only organizer can change organizer');
});

it('lists what waits for an answer: of a series, its next unanswered time', async () => {
  // Only Date is faked, so real timers keep running for the asynchronous database work. The moment
  // is 10:30 at +03:00.
  vi.useFakeTimers({ now: new Date('2024-03-05T07:30:00Z'), toFake: ['Date'] });
  const guest = { attendees: [{ email, role: REQUIRED }], calendar: 'team' };
  await create({ ...guest, ...daily });
  const at = (hour: number) => ({
    from: `2024-03-05T${hour}:00:00+03:00`,
    to: `2024-03-05T${hour + 1}:00:00+03:00`,
  });
  // This single event began at 10:00, half an hour before the frozen moment, and must not be
  // listed. The series occurrence of 10:00 does appear, because it is still going on and has no
  // exception.
  await create({ ...guest, ...at(10), uid: 'over', title: 'Began already' });
  await create({ ...guest, ...at(18), uid: 'today', title: 'Tonight' });
  const show = async () => {
    const { hasEvents, connection } = (await backend.eventService.inbox()).events;
    expect(hasEvents).toBe(connection.edges.length > 0);
    return connection.edges.map(
      ({ node }) => `${node.from.slice(8, 16)} ${node.title} ${node.calendar.title}`,
    );
  };
  expect(await show()).toEqual(['05T10:00 Meeting home', '05T18:00 Tonight home']);

  const answer = (day: number) =>
    backend.eventService.reactEvent({
      input: {
        ...{ uid: 'E', calendar: 'home', status: ACCEPTED },
        recurrenceID: onMarch(day).recurrenceID,
        recurrenceRange: ONE,
      },
    });
  await answer(5);
  await answer(6);
  // The accepted 5th and 6th are skipped, which moves the series behind the event of tonight.
  expect(await show()).toEqual(['05T18:00 Tonight home', '07T10:00 Meeting home']);

  // Another client has moved the series, and left the answers under its old time.
  const moved = { from: '2024-03-04T11:00:00+03:00', to: '2024-03-04T12:00:00+03:00' };
  await backend.eventService.edit(async (events) => {
    const series = await events.getEvent('E:home');
    if (series) events.put([applyPatches(series, [moved])]);
  });
  // The exceptions still carry 07:00 UTC while the series now starts at 08:00 UTC, yet they must
  // go on hiding the 5th and 6th. Otherwise 05T11:00 would come up again.
  expect(await show()).toEqual(['05T18:00 Tonight home', '07T11:00 Meeting home']);

  // Who is invited to one time of a series only has that one.
  const [waiting] = await backend.calendarDb
    .use('event')
    .find({ filter: ({ uid, calendarID }) => uid === 'today' && calendarID === 'home' });
  if (!waiting) throw new Error('The invitation is missing');
  // The new uid belongs to no waiting master, so the override is listed by itself instead of being
  // left to an expansion.
  await backend.eventService.edit((events) =>
    events.put([{ ...waiting, oid: 'alone', uid: 'alone', title: 'Once', recurrenceKind: 'override' }]),
  );
  expect(await show()).toContain('05T18:00 Once home');
  expect(waiting.status).toBe(NEEDS_ACTION);

  // The organizer has moved one time of a series that was accepted.
  await backend.eventService.reactEvent({ input: { uid: 'E', calendar: 'home', status: ACCEPTED } });
  await backend.eventService.edit(async (events) => {
    const series = await events.getEvent('E:home');
    const time = { ...onMarch(8), from: '2024-03-08T15:00:00+03:00', to: '2024-03-08T16:00:00+03:00' };
    if (series)
      events.put([
        applyPatches({ ...series, status: NEEDS_ACTION }, [
          { ...time, oid: 'E:home:8', recurrenceKind: 'override' },
        ]),
      ]);
  });
  // The accepted series no longer offers the 7th, but its moved 8th waits alone. Both events at
  // 18:00 start together, and the stable sort keeps single events before overrides.
  expect(await show()).toEqual(['05T18:00 Tonight home', '05T18:00 Once home', '08T15:00 Meeting home']);
});
