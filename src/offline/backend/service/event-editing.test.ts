/*
 * Edits events through the event service and checks what is then shown and stored. Every test gets
 * a freshly opened calendar, creates an event, usually a series from Monday, 4 March 2024, and
 * changes it for one occurrence, the following ones or all. `listMarch` shows the outcome as UTC
 * starts with titles, so ten o'clock in Moscow reads 07:00, while `listStored` shows the records
 * behind it. Occurrences are named by their original start, and the order of edits within a test
 * matters, since later ones often use a name that earlier ones have outdated.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { toCallInfo } from '@/config/vocabulary/call-info';
import { AttendeeRole, AttendeeStatus, DescType, RecurrenceRange } from '../api/enums';
import type { UpdateEventInput } from '../api/schema.generated';
import type { EventUri } from '../events/event-uri';
import {
  BOSS,
  listEvents,
  ME,
  makeEventInput,
  type OpenCalendar,
  openCalendar,
} from '../testing/open-calendar';

const { ALL, FOLLOWING, ONE } = RecurrenceRange;
/**
 * Without a `recurrenceID` this names the series as a whole.
 */
const SERIES: EventUri = { eventUID: 'E', calendarUID: 'home' };

/**
 * The helpers read this variable when they are called, so a test may put a calendar with another
 * time zone here first and still use them.
 */
let calendar: OpenCalendar;

beforeEach(async () => {
  calendar = await openCalendar();
});

/** The occurrence of that day of March 2024. */
function onMarch(day: number, calendarUID = 'home'): EventUri {
  // Ten o'clock in Moscow, where the default series starts. The name stays the same after the
  // series has moved to another hour, which several tests rely on.
  return { eventUID: 'E', calendarUID, recurrenceID: `2024-03-${String(day).padStart(2, '0')}T07:00:00Z` };
}

/** Daily from Monday, 4 March, 10:00 to 11:00 in Moscow. */
function createDaily(members: Parameters<typeof makeEventInput>[0] = {}) {
  // A recurrence among `members` replaces the daily one as a whole; the two are not merged.
  const eventInput = makeEventInput({ recurrence: { freq: 'DAILY' }, ...members });
  return calendar.eventService.createEvent({ eventInput });
}

/**
 * Both days are included, counted from midnight to midnight in Moscow: 5 to 7 ends at 00:00 on the
 * 8th.
 */
function listMarch(from: number, to: number) {
  const toText = (day: number) => `2024-03-${String(day).padStart(2, '0')}T00:00:00+03:00`;
  return listEvents(calendar, toText(from), toText(to + 1));
}

/**
 * One line for each record. Overrides have records of their own, so this shows whether one was
 * really removed or is merely no longer listed.
 */
async function listStored() {
  const events = await calendar.db.use('event').find();
  return events.map(({ oid, title }) => `${oid} ${title}`);
}

it('deletes one occurrence with its override and leaves the series unchanged otherwise', async () => {
  const created = await createDaily();
  const uri = onMarch(6);
  await calendar.eventService.updateEvent({ uri, recurrenceRange: ONE, input: { title: 'Moved' } });
  const series = await calendar.eventService.deleteEvent({ uri, recurrenceRange: ONE });
  // The occurrence is now an exception of the series, yet the series keeps the time of its last
  // update.
  expect(series).toMatchObject({
    updatedAt: created.updatedAt,
    recurrence: { exdates: ['2024-03-06T07:00:00Z'] },
  });
  expect(await listMarch(5, 7)).toEqual(['2024-03-05T07:00 Meeting', '2024-03-07T07:00 Meeting']);
  expect(await listStored()).toEqual(['E:home Meeting']);
});

it('deletes an occurrence and all later ones, but not an earlier one that was moved beyond them', async () => {
  await createDaily({ recurrence: { freq: 'DAILY', count: 20 } });
  const { eventService } = calendar;
  // No range is given: an update that names an occurrence then changes that one alone.
  const move = (day: number, title: string) =>
    eventService.updateEvent({
      uri: onMarch(day),
      input: { title, from: '2024-03-20T12:00:00+03:00', to: '2024-03-20T13:00:00+03:00' },
    });
  // Both are moved to 20 March, one from before the coming cut and one from after it. An override
  // belongs to the day it was moved from, so only the first survives.
  await move(6, 'Earlier one');
  await move(12, 'Later one');
  await eventService.deleteEvent({ uri: onMarch(11), recurrenceRange: ONE });

  // The series now ends with 9 March by Moscow's clocks. That end replaces the count of 20, and
  // the exception of the 11th goes because it lies beyond it.
  const series = await eventService.deleteEvent({ uri: onMarch(10), recurrenceRange: FOLLOWING });
  expect(series.recurrence).toMatchObject({ until: '2024-03-09T23:59:59+03:00', count: null, exdates: [] });
  // Another device still showed these.
  await eventService.deleteEvent({ uri: onMarch(15), recurrenceRange: FOLLOWING });
  expect(await listMarch(4, 30)).toEqual([
    '2024-03-04T07:00 Meeting',
    '2024-03-05T07:00 Meeting',
    '2024-03-07T07:00 Meeting',
    '2024-03-08T07:00 Meeting',
    '2024-03-09T07:00 Meeting',
    '2024-03-20T09:00 Earlier one',
  ]);

  // A cut at the first occurrence leaves no earlier part of the series.
  await eventService.deleteEvent({ uri: onMarch(4), recurrenceRange: FOLLOWING });
  expect(await listMarch(4, 19)).toEqual([]);
});

it.each([
  [
    'past midnight',
    { from: '2024-03-04T23:00:00+03:00', to: '2024-03-05T01:00:00+03:00' },
    '2024-03-07T20:00:00Z',
    ['2024-03-07T23:00:00+03:00', '2024-03-08T01:00:00+03:00'],
  ],
  [
    'for whole days',
    { fullDay: true, from: '2024-03-04T00:00:00Z', to: '2024-03-06T00:00:00Z' },
    '2024-03-07T00:00:00Z',
    ['2024-03-07T03:00:00+03:00', '2024-03-09T03:00:00+03:00'],
  ],
])('changes one occurrence of a series that lasts %s', async (_name, times, recurrenceID, expected) => {
  // Every third day from the 4th makes the 7th the second occurrence. Its override gets the length
  // of the series, two hours across midnight or two whole days. Full days start at midnight UTC,
  // hence 03:00 in Moscow.
  await createDaily({ ...times, recurrence: { freq: 'DAILY', interval: 3 } });
  const uri = { ...SERIES, recurrenceID };
  const override = await calendar.eventService.updateEvent({ uri, input: { title: 'Other' } });
  expect([override.from, override.to]).toEqual(expected);
  expect(override).toMatchObject({ title: 'Other', recurrenceKind: 'override' });
  expect((await calendar.eventService.findEvent({ uri: SERIES })).title).toBe('Meeting');
});

// The edit is made on 6 March while the series begins on the 4th, so the new hours have to be
// carried back to the first day. The last column is in UTC: 11:00 in Moscow is 08:00.
it.each<[string, UpdateEventInput, string[], string]>([
  [
    'an hour later',
    { from: '2024-03-06T11:00:00+03:00', to: '2024-03-06T12:30:00+03:00' },
    ['2024-03-04T11:00:00+03:00', '2024-03-04T12:30:00+03:00'],
    '08:00',
  ],
  [
    'until after midnight',
    { from: '2024-03-06T22:00:00+03:00', to: '2024-03-07T02:00:00+03:00' },
    ['2024-03-04T22:00:00+03:00', '2024-03-05T02:00:00+03:00'],
    '19:00',
  ],
  [
    'for whole days',
    { fullDay: true, from: '2024-03-06T00:00:00Z', to: '2024-03-07T00:00:00Z' },
    ['2024-03-04T03:00:00+03:00', '2024-03-05T03:00:00+03:00'],
    '00:00',
  ],
])(
  'moves a whole series %s: same dates, what was taken out stays out, everybody asked again',
  async (_name, input, expected, hour) => {
    await createDaily({ attendees: [{ email: BOSS, role: AttendeeRole.REQUIRED }] });
    const { eventService } = calendar;
    await eventService.deleteEvent({ uri: onMarch(5), recurrenceRange: ONE });
    await eventService.updateEvent({ uri: onMarch(7), input: { title: 'Other' } });
    // Sets every answer to accepted directly in the record. Otherwise the `NEEDS_ACTION` expected
    // below could be left over from the invitation and would not prove that the move asks again.
    await eventService.updateEventInternal(
      { uri: SERIES, input: {} },
      {
        attendee: (record) => ({
          ...record,
          attendees: record.attendees.map((a) => ({ ...a, status: 'ACCEPTED' })),
        }),
      },
    );

    const series = await eventService.updateEvent({ uri: onMarch(6), recurrenceRange: ALL, input });
    expect([series.from, series.to]).toEqual(expected);
    expect(series.attendees.map(({ status }) => status)).toEqual(['ACCEPTED', 'NEEDS_ACTION']);
    // The 5th was deleted at the old hour and must stay out at the new one. The 7th keeps its own
    // title but moves along with the series.
    expect(await listMarch(4, 8)).toEqual([
      `2024-03-04T${hour} Meeting`,
      `2024-03-06T${hour} Meeting`,
      `2024-03-07T${hour} Other`,
      `2024-03-08T${hour} Meeting`,
    ]);
  },
);

it('makes every occurrence a day longer and keeps the exceptions', async () => {
  await createDaily({ recurrence: { freq: 'DAILY', interval: 3 } });
  const { eventService } = calendar;
  await eventService.deleteEvent({ uri: onMarch(7), recurrenceRange: ONE });
  await eventService.updateEvent({ uri: onMarch(13), input: { title: 'Other' } });
  // The start stays at ten o'clock on the 10th and only the end moves, so one hour becomes
  // twenty-five.
  const input = { from: '2024-03-10T10:00:00+03:00', to: '2024-03-11T11:00:00+03:00' };
  const series = await eventService.updateEvent({ uri: onMarch(10), recurrenceRange: ALL, input });
  expect([series.from, series.to]).toEqual(['2024-03-04T10:00:00+03:00', '2024-03-05T11:00:00+03:00']);
  expect(await listMarch(4, 10)).toEqual(['2024-03-04T07:00 Meeting', '2024-03-10T07:00 Meeting']);
  // The override has its own title only; its end follows the series to the next day.
  const renamed = await eventService.findEvent({ uri: onMarch(13) });
  expect(renamed).toMatchObject({ title: 'Other', to: '2024-03-14T11:00:00+03:00' });
});

it('takes only the hour of an update that names no time of the series', async () => {
  await createDaily({ recurrence: { freq: 'WEEKLY' } });
  // 18 March is a Monday of this series, but the request names no occurrence from which a move
  // could be measured. So the series keeps its first day and takes over just twelve o'clock.
  const input = { from: '2024-03-18T12:00:00+03:00', to: '2024-03-18T13:00:00+03:00' };
  await calendar.eventService.updateEvent({ uri: SERIES, recurrenceRange: ALL, input });
  expect(await listMarch(4, 11)).toEqual(['2024-03-04T09:00 Meeting', '2024-03-11T09:00 Meeting']);
});

it('has every day again once "every day" is chosen, but none that was deleted', async () => {
  const weekdays = ['MO', 'WE', 'FR'].map((day) => ({ day }));
  await createDaily({ recurrence: { freq: 'WEEKLY', weekdays } });
  const { eventService } = calendar;
  await eventService.deleteEvent({ uri: onMarch(8), recurrenceRange: ONE });
  // Nothing is left on that Wednesday.
  const input = { from: '2024-03-01T10:00:00+03:00', to: '2024-03-01T11:00:00+03:00' };
  // Moves a Wednesday to Friday, 1 March. Friday is in the rule already, so Wednesday the 6th
  // remains; missing are the 13th, which moved away, and the 8th, which was deleted.
  await eventService.updateEvent({ uri: onMarch(13), recurrenceRange: ALL, input });
  expect(await listMarch(1, 15)).toEqual(
    ['01', '04', '06', '11', '15'].map((day) => `2024-03-${day}T07:00 Meeting`),
  );
  // The 13th returns because the move had merely left it empty. The 8th was deleted and stays out
  // under the new rule, too.
  await eventService.updateEventRecurrence({ uri: SERIES, input: { recurrence: { freq: 'DAILY' } } });
  expect(await listMarch(6, 14)).toEqual(
    ['06', '07', '09', '10', '11', '12', '13', '14'].map((day) => `2024-03-${day}T07:00 Meeting`),
  );
});

it('leaves a renamed time where another one moves to its day', async () => {
  await createDaily({ recurrence: { freq: 'WEEKLY', weekdays: ['MO', 'WE'].map((day) => ({ day })) } });
  const { eventService } = calendar;
  const rename = (day: number, title: string) =>
    eventService.updateEvent({ uri: onMarch(day), input: { title } });
  await rename(11, 'Monday');
  await rename(13, 'Wednesday');
  // The named Wednesday goes to the Monday of the same week, where a renamed occurrence already
  // stands. Both must remain, at the new hour and with their own titles.
  const input = { from: '2024-03-11T12:00:00+03:00', to: '2024-03-11T13:00:00+03:00' };
  await eventService.updateEvent({ uri: onMarch(13), recurrenceRange: ALL, input });
  const shown = await listMarch(6, 18);
  // Two of the lines have the same start; sorting makes the result independent of which of them is
  // listed first.
  expect(shown.sort()).toEqual([
    '2024-03-06T09:00 Meeting',
    '2024-03-11T09:00 Monday',
    '2024-03-11T09:00 Wednesday',
    '2024-03-18T09:00 Meeting',
  ]);
});

it('finds a time of a series that has got another hour meanwhile, and refuses one that is gone', async () => {
  await createDaily({ recurrence: { freq: 'DAILY', until: '2024-03-08T07:00:00Z' } });
  const { eventService } = calendar;
  // From ten to eight o'clock: the occurrences now start at 05:00 UTC, while `onMarch` goes on
  // naming them by 07:00.
  const input = { from: '2024-03-05T08:00:00+03:00', to: '2024-03-05T09:00:00+03:00' };
  await eventService.updateEvent({ uri: onMarch(5), recurrenceRange: ALL, input });
  // Other devices still call them by ten o'clock.
  await eventService.deleteEvent({ uri: onMarch(5), recurrenceRange: ONE });
  await eventService.deleteEvent({ uri: onMarch(8), recurrenceRange: FOLLOWING });
  await eventService.updateEvent({ uri: onMarch(6), recurrenceRange: ONE, input: { title: 'Other' } });
  const shown = ['2024-03-04T05:00 Meeting', '2024-03-06T05:00 Other', '2024-03-07T05:00 Meeting'];
  expect(await listMarch(4, 9)).toEqual(shown);
  // The 8th lies beyond the new end of the series, so even a change to the whole series is refused
  // from there. The listing afterwards shows that no refused update left a trace.
  for (const recurrenceRange of [ONE, FOLLOWING, ALL]) {
    const update = eventService.updateEvent({ uri: onMarch(8), recurrenceRange, input: { title: 'Back' } });
    await expect(update).rejects.toThrow(/not_found|invalid recurrenceID/);
  }
  expect(await listMarch(4, 9)).toEqual(shown);
});

it('knows what was changed and deleted by the clocks of a zone without summer time', async () => {
  calendar = await openCalendar({ timeZone: '' });
  const { eventService, userService } = calendar;
  await createDaily({ recurrence: { freq: 'WEEKLY', count: 8 } });
  // Eight Mondays from 4 March end with 22 April. The 8th and the 15th are named by 07:00 UTC, as
  // the clocks had it when they were deleted and moved.
  await eventService.deleteEvent({ uri: { ...SERIES, recurrenceID: '2024-04-08T07:00:00Z' } });
  const moved = { ...SERIES, recurrenceID: '2024-04-15T07:00:00Z' };
  const times = { from: '2024-04-16T15:00:00+03:00', to: '2024-04-16T16:00:00+03:00' };
  await eventService.updateEvent({ uri: moved, input: { title: 'Moved', ...times } });

  const user = await userService.getUserUnsafe();
  // In Berlin the series starts at eight o'clock on 4 March, and once summer time has begun that
  // is 06:00 UTC. The names stored for April are now an hour off and still have to hit their
  // occurrences.
  await userService.writeUser({ user: { ...user, timezone: { ...user.timezone, name: 'Europe/Berlin' } } });

  const listApril = () => listEvents(calendar, '2024-04-01T00:00:00Z', '2024-05-30T00:00:00Z');
  const [first, last] = ['2024-04-01T06:00 Meeting', '2024-04-22T06:00 Meeting'];
  expect(await listApril()).toEqual([first, '2024-04-16T12:00 Moved', last]);
  // The override keeps its moved time and gets the new title, as does the one after it; 1 April
  // stays with the first series.
  await eventService.updateEvent({ uri: moved, recurrenceRange: FOLLOWING, input: { title: 'Later' } });
  expect(await listApril()).toEqual([first, '2024-04-16T12:00 Later', '2024-04-22T06:00 Later']);
  await eventService.deleteEvent({ uri: { ...SERIES, recurrenceID: '2024-04-01T06:00:00Z' } });
  expect(await listApril()).toEqual(['2024-04-16T12:00 Later', '2024-04-22T06:00 Later']);
});

it('calls no time deleted that others have moved with its series', async () => {
  await createDaily({ recurrence: { freq: 'WEEKLY' } });
  const { eventService } = calendar;
  // From Monday to Wednesday, so 11 March is no longer a day of the series.
  const input = { from: '2024-03-06T10:00:00+03:00', to: '2024-03-06T11:00:00+03:00' };
  await eventService.updateEvent({ uri: onMarch(4), recurrenceRange: ALL, input });
  await expect(eventService.deleteEvent({ uri: onMarch(11), recurrenceRange: ONE })).rejects.toThrow(
    'not_found',
  );
  // The second deletion succeeds quietly, because the 13th is among the exceptions of the series.
  // The 11th is not, and to pass over it in silence would hide that the series has moved.
  for (const _again of [1, 2]) await eventService.deleteEvent({ uri: onMarch(13), recurrenceRange: ONE });
  expect(await listMarch(4, 20)).toEqual(['2024-03-06T07:00 Meeting', '2024-03-20T07:00 Meeting']);
});

it('changes a whole series from one of its times that somebody else has taken out', async () => {
  await createDaily();
  const { eventService } = calendar;
  await eventService.deleteEvent({ uri: onMarch(5), recurrenceRange: ONE });
  const rename = { uri: onMarch(5), input: { title: 'Other' } };
  // An occurrence that was taken out cannot be changed by itself, but it still identifies its
  // series and serves as the place from which a change to all is made.
  await expect(eventService.updateEvent({ ...rename, recurrenceRange: ONE })).rejects.toThrow();
  await eventService.updateEvent({ ...rename, recurrenceRange: ALL });
  expect(await listMarch(4, 6)).toEqual(['2024-03-04T07:00 Other', '2024-03-06T07:00 Other']);

  // The move is measured from the missing 5th: same day, two hours later, so the whole series goes
  // from 07:00 to 09:00 UTC.
  const input = { from: '2024-03-05T12:00:00+03:00', to: '2024-03-05T13:00:00+03:00' };
  await eventService.updateEvent({ uri: onMarch(5), recurrenceRange: ALL, input });
  expect(await listMarch(4, 6)).toEqual(['2024-03-04T09:00 Other', '2024-03-06T09:00 Other']);
});

it('changes a whole series that has got another weekday meanwhile, and does not move it back', async () => {
  await createDaily({ recurrence: { freq: 'WEEKLY' } });
  const { eventService } = calendar;
  const moveTo = (day: string) => ({
    from: `2024-03-${day}T12:00:00+03:00`,
    to: `2024-03-${day}T13:00:00+03:00`,
  });
  // From Monday the 11th to Thursday the 14th, so the series now begins on the 7th.
  await eventService.updateEvent({ uri: onMarch(11), recurrenceRange: ALL, input: moveTo('14') });
  // The old name is good enough for a new title, which needs no date. New times are refused, since
  // the 11th is no longer a day of the series from which a move could be measured.
  const change = { uri: onMarch(11), recurrenceRange: ALL };
  await eventService.updateEvent({ ...change, input: { title: 'Other' } });
  await expect(eventService.updateEvent({ ...change, input: moveTo('11') })).rejects.toThrow('not_found');
  expect(await listMarch(4, 17)).toEqual(['2024-03-07T09:00 Other', '2024-03-14T09:00 Other']);
});

it('keeps the last day of a series that moves to a later time of day', async () => {
  // The end is the very start of the last occurrence. At the new hour that occurrence starts at
  // 09:00 UTC, after the old end, so the end has to move along or the 6th would be lost.
  await createDaily({ recurrence: { freq: 'DAILY', until: '2024-03-06T07:00:00Z' } });
  const input = { from: '2024-03-05T12:00:00+03:00', to: '2024-03-05T13:00:00+03:00' };
  await calendar.eventService.updateEvent({ uri: onMarch(5), recurrenceRange: ALL, input });
  const days = ['04', '05', '06'];
  expect(await listMarch(4, 10)).toEqual(days.map((day) => `2024-03-${day}T09:00 Meeting`));
});

it('moves "the second Wednesday" in months that begin with the new weekday, too', async () => {
  const recurrence = { freq: 'MONTHLY', weekdays: [{ day: 'WE', offset: 2 }] };
  await createDaily({ from: '2024-03-13T10:00:00+03:00', to: '2024-03-13T11:00:00+03:00', recurrence });
  const input = { from: '2024-03-14T10:00:00+03:00', to: '2024-03-14T11:00:00+03:00' };
  await calendar.eventService.updateEvent({ uri: onMarch(13), recurrenceRange: ALL, input });
  // August 2024 begins with a Thursday, so its second Thursday is the 8th. The day after the
  // second Wednesday would be the 15th, which is why the weekday itself has to change in the rule.
  const days = ['07-11', '08-08', '09-12'];
  expect(await listEvents(calendar, '2024-07-01T00:00:00Z', '2024-10-01T00:00:00Z')).toEqual(
    days.map((day) => `2024-${day}T07:00 Meeting`),
  );
});

it.each([
  ['in an ordinary night', '2024-03-27', '+01:00', '+01:00'],
  ['in the night in which the clocks change', '2024-03-30', '+01:00', '+02:00'],
])('ends a night shift that began %s at eight', async (_name, day, offset, offsetAfter) => {
  calendar = await openCalendar({ timeZone: 'Europe/Berlin' });
  // Both days lie late in the month, so the next one has two digits without padding.
  const next = Number(day.slice(-2)) + 1;
  await createDaily({ from: `${day}T20:00:00${offset}`, to: `2024-03-${next}T08:00:00${offsetAfter}` });
  const { eventService } = calendar;
  const readEnd = async (recurrenceID: string) =>
    (await eventService.findEvent({ uri: { ...SERIES, recurrenceID } })).to;
  // An empty update still cuts the series here, and the second part begins with the short night.
  // From eight in the evening to eight in the morning is eleven hours then and twelve otherwise,
  // so the length must not be carried on in hours: the night of 2 April would end at seven.
  const changed = { ...SERIES, recurrenceID: '2024-03-30T19:00:00Z' };
  expect(await readEnd('2024-03-30T19:00:00Z')).toBe('2024-03-31T08:00:00+02:00');
  await eventService.updateEvent({ uri: changed, recurrenceRange: FOLLOWING, input: {}, newSeriesUid: 'N' });
  const later = { eventUID: 'N', calendarUID: 'home', recurrenceID: '2024-04-02T18:00:00Z' };
  expect((await eventService.findEvent({ uri: later })).to).toBe('2024-04-03T08:00:00+02:00');
  // The window begins half an hour before the shift ends at 06:00 UTC, so only its last part
  // reaches into it.
  expect(await listEvents(calendar, '2024-03-31T05:30:00Z', '2024-03-31T06:30:00Z')).toEqual([
    '2024-03-30T19:00 Meeting',
  ]);
});

it('takes a night in which the clocks change for no other time of day', async () => {
  calendar = await openCalendar({ timeZone: 'America/New_York' });
  const { eventService } = calendar;
  // In UTC the nights begin at 04:00 of the following day, so the night of 8 March is named by the
  // 9th.
  await createDaily({ from: '2024-03-07T23:00:00-05:00', to: '2024-03-08T07:00:00-05:00' });
  const on = (recurrenceID: string) => ({ uri: { ...SERIES, recurrenceID } });
  await eventService.deleteEvent({ ...on('2024-03-09T04:00:00Z'), recurrenceRange: ONE });
  // These are the times that this night already has. It lasts seven hours and not eight because
  // the clocks go forward, and taking that for a new length would change the end of the whole
  // series.
  const input = { title: 'Night shift', from: '2024-03-09T23:00:00-05:00', to: '2024-03-10T07:00:00-04:00' };
  const request = { ...on('2024-03-10T04:00:00Z'), recurrenceRange: ALL, input };
  expect(await eventService.updateEvent(request)).toMatchObject({
    title: 'Night shift',
    to: '2024-03-08T07:00:00-05:00',
    recurrence: { exdates: ['2024-03-09T04:00:00Z'] },
  });
});

it('renames a whole series with its overrides and keeps all of their dates', async () => {
  await createDaily();
  const { eventService } = calendar;
  await eventService.deleteEvent({ uri: onMarch(5), recurrenceRange: ONE });
  await eventService.updateEvent({
    uri: onMarch(6),
    input: { fullDay: true, from: '2024-03-06T00:00:00Z', to: '2024-03-07T00:00:00Z' },
  });
  // The request comes with times, but ten to eleven is what the series has anyway, and 15 March
  // names no occurrence. So only the title changes: the 5th stays deleted and the 6th stays a full
  // day.
  await eventService.updateEvent({
    uri: SERIES,
    input: {
      title: 'Renamed',
      fullDay: false,
      from: '2024-03-15T10:00:00+03:00',
      to: '2024-03-15T11:00:00+03:00',
    },
  });
  expect(await listMarch(4, 7)).toEqual([
    '2024-03-04T07:00 Renamed',
    '2024-03-06T00:00 Renamed',
    '2024-03-07T07:00 Renamed',
  ]);
});

// The last two lists are the files seen before the edit and those sent with it. In both rows the
// difference is the same: `agenda` goes and `new` comes.
it.each([
  ['the series', SERIES, ['agenda', 'plan'], ['plan', 'new']],
  ['the one with a file of its own', onMarch(6), ['agenda', 'plan', 'minutes'], ['plan', 'minutes', 'new']],
])('changes the files of all times from %s, and leaves each its own', async (_name, uri, seen, files) => {
  const toFiles = (names: readonly string[]) =>
    names.map((shareID) => ({ shareID, filename: 'a.txt', size: 1 }));
  await createDaily({ attaches: toFiles(['agenda', 'plan']) });
  const { eventService } = calendar;
  const own = toFiles(['agenda', 'plan', 'minutes']);
  await eventService.updateEvent({ uri: onMarch(6), recurrenceRange: ONE, input: { attaches: own } });
  const read = async (time: EventUri) =>
    (await eventService.findEvent({ uri: time })).attaches.map(({ shareID }) => shareID);
  expect(await read(uri)).toEqual(seen);
  // That difference is applied to every occurrence, not the list as such. So `minutes` does not
  // spread from the 6th to the others, nor is it lost when the edit comes from the series.
  await eventService.updateEvent({ uri, recurrenceRange: ALL, input: { attaches: toFiles(files) } });
  expect(await read(onMarch(5))).toEqual(['plan', 'new']);
  // Sorted, because the order of the merged files may depend on where the edit was made.
  expect((await read(onMarch(6))).sort()).toEqual(['minutes', 'new', 'plan']);
});

describe("a call's code in the texts of a series", () => {
  // The code stands before the text, its lines joined by `lineBreak`; plain text needs a real line
  // break in place of the tag.
  const withCode = (id: number, text: string, lineBreak = '<br/>') =>
    [...toCallInfo(String(id), '7').join(lineBreak), '\n', text].join('');
  // Without an id the address is null, which takes the call away.
  const toCall = (id?: number) => ({ call: { url: id ? `https://calls.example/${id}` : null } });
  const change = (day: number, recurrenceRange: RecurrenceRange, input: UpdateEventInput) =>
    calendar.eventService.updateEvent({
      uri: onMarch(day),
      recurrenceRange,
      input: { descType: DescType.HTML, ...input },
    });
  // The descriptions come in the order of `days`, whichever request finishes first.
  const read = (...days: number[]) =>
    Promise.all(
      days.map(async (day) => (await calendar.eventService.findEvent({ uri: onMarch(day) })).description),
    );

  it('is written into all of them, and leaves a time its own text', async () => {
    await createDaily({ description: 'Plan & time:\nwww.plan.ru' });
    // As the form has it once it writes formatted text.
    const plan = 'Plan &amp; time:<br/><a href="https://www.plan.ru">www.plan.ru</a>';
    // The stored text is plain and this one is formatted, but they say the same. The service has
    // to see that the text did not change; otherwise the edits below would overwrite the 6th's own
    // text.
    await change(6, ONE, { description: '<p>Budget</p>' });
    // The first round adds a code, the second puts another in its place, and the third repeats it,
    // which must not write it twice.
    for (const id of [1, 2, 2]) {
      await change(5, ALL, { description: withCode(id, plan), ...toCall(id) });
      const own = withCode(id, '<p>Budget</p>');
      expect(await read(4, 5, 6)).toEqual([withCode(id, plan), withCode(id, plan), own]);
    }
    // Sent from the 6th with that day's own text. The code disappears everywhere, but the text is
    // not new there, so it does not reach the others.
    await change(6, ALL, { description: '<p>Budget</p>', ...toCall() });
    expect(await read(5, 6)).toEqual([plan, '<p>Budget</p>']);
  });

  it('stays with its call when the text changes for all, and goes with it', async () => {
    await createDaily({ description: withCode(1, 'Plan', '\n'), call: 'https://calls.example/1' });
    // The 6th gets a call of its own and the 7th none, so the three days differ only in their
    // code.
    await change(6, ONE, { description: withCode(2, 'Plan'), ...toCall(2) });
    await change(7, ONE, { description: 'Plan', ...toCall() });
    // The new text reaches every occurrence, while the code in front stays that of its own call,
    // or stays absent as on the 7th.
    await change(5, ALL, { description: withCode(1, '<p>New</p>') });
    expect(await read(5, 6, 7)).toEqual([withCode(1, '<p>New</p>'), withCode(2, '<p>New</p>'), '<p>New</p>']);
    // The new call replaces the others, and this request brings no code for it. The old codes
    // belonged to calls that are gone, so they go as well.
    await change(7, ALL, toCall(3));
    expect(await read(5, 6, 7)).toEqual(['<p>New</p>', '<p>New</p>', '<p>New</p>']);
  });
});

it('changes an occurrence and all later ones: two series, which together are as long as the one was', async () => {
  await createDaily({ recurrence: { freq: 'DAILY', count: 10 } });
  const { eventService } = calendar;
  // The deleted 9th still counts among the ten: three occurrences stay in the first series and
  // seven fall to the second, of which six are shown. Both the count and the exception have to be
  // divided.
  await eventService.deleteEvent({ uri: onMarch(9), recurrenceRange: ONE });
  const second = await eventService.updateEvent({
    uri: onMarch(7),
    recurrenceRange: FOLLOWING,
    input: { title: 'Second' },
  });
  // The request gave no uid for the second series, so one was made.
  expect(second.uid).toMatch(/^[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}$/);
  expect(await listMarch(4, 30)).toEqual([
    ...['04', '05', '06'].map((day) => `2024-03-${day}T07:00 Meeting`),
    ...['07', '08', '10', '11', '12', '13'].map((day) => `2024-03-${day}T07:00 Second`),
  ]);
});

it('leaves everything as it was when the changed event is refused', async () => {
  await createDaily();
  // Whole records are compared, so a change to a member that no listing shows would be noticed
  // too.
  const before = await calendar.db.use('event').find();
  const input = { title: 'x'.repeat(257) };
  // The three ranges write different things: an override, two halves of a series, or the series
  // itself. The refusal must leave no half-finished step behind in any of them.
  for (const recurrenceRange of [ONE, FOLLOWING, ALL]) {
    const update = calendar.eventService.updateEvent({ uri: onMarch(6), recurrenceRange, input });
    await expect(update).rejects.toThrow('title is too long');
  }
  expect(await calendar.db.use('event').find()).toEqual(before);
});

it('takes a whole chain to another calendar, or leaves it where it was', async () => {
  await createDaily();
  const { eventService } = calendar;
  await eventService.updateEvent({ uri: onMarch(6), input: { title: 'Other' } });
  await eventService.moveEventToCalendar({ uri: SERIES, input: { newCalendar: 'work' } });
  // The key of a record contains its calendar, and that of an override also its original start in
  // milliseconds, so both records get new keys.
  const moved = ['E:work Meeting', `E:work:${Date.parse('2024-03-06T07:00:00Z')} Other`];
  expect(await listStored()).toEqual(moved);

  const move = (uri: EventUri, newCalendar: string) =>
    eventService.moveEventToCalendar({ uri, input: { newCalendar } });
  // The calendar it is already in, one that may only be read and one that does not exist each give
  // their own error, and the chain stays together in `work`.
  await expect(move(SERIES, 'work')).rejects.toThrow('cannot move event to calendar');
  await expect(move({ ...SERIES, calendarUID: 'work' }, 'read')).rejects.toThrow('forbidden');
  await expect(move({ ...SERIES, calendarUID: 'work' }, 'nowhere')).rejects.toThrow('not_found');
  expect(await listStored()).toEqual(moved);
});

it('makes the same changes to the copy that the user keeps of a shared event', async () => {
  await createDaily({ calendar: 'team', attendees: [{ email: ME, role: AttendeeRole.REQUIRED }] });
  // The invited user gets a second record with the same uid in the `home` calendar.
  expect(await listStored()).toEqual(['E:home Meeting', 'E:team Meeting']);
  const copy = await calendar.eventService.findEvent({ uri: SERIES });
  expect(copy).toMatchObject({ status: AttendeeStatus.NEEDS_ACTION, access: 'WRITE', isOrganizer: false });

  const { eventService } = calendar;
  // The edits are made in `team` only, and the listing shows each occurrence twice if the copy has
  // followed. The series is cut short at the 9th before it is split at the 8th, so the second one
  // has a single day.
  await eventService.updateEvent({ uri: onMarch(5, 'team'), input: { title: 'Other' } });
  await eventService.deleteEvent({ uri: onMarch(6, 'team'), recurrenceRange: ONE });
  await eventService.deleteEvent({ uri: onMarch(9, 'team'), recurrenceRange: FOLLOWING });
  const second = await eventService.updateEvent({
    uri: onMarch(8, 'team'),
    recurrenceRange: FOLLOWING,
    input: { title: 'Second' },
  });
  expect(await listMarch(4, 20)).toEqual([
    ...['2024-03-04T07:00 Meeting', '2024-03-04T07:00 Meeting'],
    ...['2024-03-05T07:00 Other', '2024-03-05T07:00 Other'],
    ...['2024-03-07T07:00 Meeting', '2024-03-07T07:00 Meeting'],
    ...['2024-03-08T07:00 Second', '2024-03-08T07:00 Second'],
  ]);

  // Reminders are the exception: those of the copy stay when the shared event loses its own.
  await eventService.updateReminders({ uri: { ...SERIES, calendarUID: 'team' }, input: { reminders: [] } });
  expect((await eventService.findEvent({ uri: SERIES })).reminders).toHaveLength(1);
  // The split has made a second series with its own uid, so both have to be reported before the
  // records and their copies are gone.
  for (const uid of ['E', second.uid]) {
    await eventService.complaintSpam({ input: { uid, calendar: 'team' } });
  }
  expect(await listStored()).toEqual([]);
});

it('turns a series into a single event and back', async () => {
  await createDaily();
  const { eventService } = calendar;
  await eventService.updateEvent({ uri: onMarch(6), input: { title: 'Other' } });
  // An input without a recurrence ends the repetition. The renamed occurrence disappears with it,
  // and only the first date remains.
  await eventService.updateEventRecurrence({ uri: SERIES, input: {} });
  expect(await listMarch(4, 10)).toEqual(['2024-03-04T07:00 Meeting']);
  await eventService.updateEventRecurrence({ uri: SERIES, input: { recurrence: { freq: 'WEEKLY' } } });
  expect(await listMarch(4, 12)).toEqual(['2024-03-04T07:00 Meeting', '2024-03-11T07:00 Meeting']);
});

// The edits are functions because the table is built before `beforeEach` has opened a calendar.
// The event does not exist in `read`, and still the answer there is `forbidden` and not
// `not_found`.
it.each<[string, (edit: OpenCalendar['eventService']) => Promise<unknown>, string]>([
  ['an unknown event', (edit) => edit.deleteEvent({ uri: { ...SERIES, eventUID: 'X' } }), 'not_found'],
  [
    'a calendar that only can be read',
    (edit) => edit.updateEvent({ uri: onMarch(4, 'read'), input: {} }),
    'forbidden',
  ],
  [
    'a series as one occurrence',
    (edit) => edit.updateEvent({ uri: SERIES, recurrenceRange: ONE, input: {} }),
    'cannot update master recurrence event as alone event',
  ],
  [
    'one occurrence without its name',
    (edit) => edit.deleteEvent({ uri: SERIES, recurrenceRange: ONE }),
    'invalid recurrenceID',
  ],
  [
    'an end that is no date',
    (edit) =>
      edit.updateEventRecurrence({ uri: SERIES, input: { recurrence: { freq: 'DAILY', until: 'soon' } } }),
    'Invalid time value',
  ],
  [
    'a cut without a place',
    (edit) => edit.splitFromFollowing({ uri: SERIES, newUid: 'N' }),
    "can't split event chain when recurrenceID is not defined",
  ],
  [
    'a cut before the series',
    (edit) => edit.splitFromFollowing({ uri: onMarch(3), newUid: 'N' }),
    'invalid recurrenceID',
  ],
  [
    'an override without its place',
    (edit) => edit.createOrFindOverride({ uri: SERIES }),
    "can't create override when recurrenceID is not defined",
  ],
])('refuses %s', async (_name, edit, message) => {
  await createDaily();
  await expect(edit(calendar.eventService)).rejects.toThrow(message);
  expect(await listStored()).toEqual(['E:home Meeting']);
});

it('makes no second event, and changes nothing, when one comes again', async () => {
  await createDaily();
  // The input has the same uid, so the stored event is returned and the new title is ignored.
  const again = await calendar.eventService.createEvent({ eventInput: makeEventInput({ title: 'Again' }) });
  expect(again.title).toBe('Meeting');
  expect(await listStored()).toEqual(['E:home Meeting']);
});

it('cuts a series once, whichever half a sync has brought before the cut comes again', async () => {
  await createDaily({ recurrence: { freq: 'DAILY', count: 6 } });
  // The records before the cut, kept so that a sync can be imitated below.
  const whole = await calendar.db.use('event').find();
  // The uid of the second series is fixed, so a repeated request can recognize the half it made
  // before.
  const cut = () =>
    calendar.eventService.updateEvent({
      uri: onMarch(7),
      recurrenceRange: FOLLOWING,
      input: { title: 'Second' },
      newSeriesUid: 'N',
    });
  await cut();
  const expected = await listMarch(4, 30);

  // Here both halves are already in place.
  await cut();
  expect(await listMarch(4, 30)).toEqual(expected);
  // Now the uncut series is back beside the second half. Without another cut the days from the 7th
  // would show twice.
  await calendar.db.use('event').put(whole);
  await cut();
  expect(await listMarch(4, 30)).toEqual(expected);
});

it.each([FOLLOWING, ALL])(
  'keeps 02:30 when a series is renamed in the night that skips it: %s',
  async (range) => {
    calendar = await openCalendar({ timeZone: 'Europe/Berlin' });
    await createDaily({ from: '2024-03-29T02:30:00+01:00', to: '2024-03-29T03:00:00+01:00' });
    // On 31 March 02:30 does not exist in Berlin, and the occurrence stands at 03:30. The form
    // sends that time back along with the title; it must not count as a new hour, so the next days
    // are at 02:30 again, which is 00:30 UTC.
    await calendar.eventService.updateEvent({
      uri: { ...SERIES, recurrenceID: '2024-03-31T01:30:00Z' },
      recurrenceRange: range,
      input: { title: 'Renamed', from: '2024-03-31T03:30:00+02:00', to: '2024-03-31T04:00:00+02:00' },
    });
    expect(await listEvents(calendar, '2024-03-31T00:00:00Z', '2024-04-02T12:00:00Z')).toEqual([
      '2024-03-31T01:30 Renamed',
      '2024-04-01T00:30 Renamed',
      '2024-04-02T00:30 Renamed',
    ]);
  },
);
