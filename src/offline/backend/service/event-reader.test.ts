/*
 * Checks how calendar events are read back: by time interval, by identity and by text search,
 * including recurring series and their overridden or deleted occurrences. A new calendar is opened
 * before each test and held in one module-level variable. The creation helper writes to whatever
 * that variable holds at the time, so a test that needs other settings has to replace it before
 * creating events. Inputs are mostly written at Moscow's +03:00 offset, while the listed results
 * show UTC starts, so 10:00 going in is expected as 07:00 coming out.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { RecurrenceRange } from '../api/enums';
import type { EventInput } from '../api/schema.generated';
import { listEvents, makeEventInput, type OpenCalendar, openCalendar } from '../testing/open-calendar';

let calendar: OpenCalendar;

beforeEach(async () => {
  calendar = await openCalendar();
});

/**
 * Inputs are created one after another, in argument order. The title doubles as the uid unless the
 * input brings its own, which is why tests can later address an event as 'Daily' or 'Lunch'.
 */
async function create(...inputs: Partial<EventInput>[]): Promise<void> {
  for (const input of inputs) {
    await calendar.eventService.createEvent({ eventInput: makeEventInput({ uid: input.title, ...input }) });
  }
}

/**
 * Takes a day and time within March 2024, such as '05T10:00', and gives
 * '2024-03-05T10:00:00+03:00'.
 */
const toMoscow = (time: string) => `2024-03-${time}:00+03:00`;
const at = (title: string, from: string, to: string, recurrence?: EventInput['recurrence']) => ({
  title,
  from: toMoscow(from),
  to: toMoscow(to),
  recurrence,
});

it('finds whatever the interval touches, however long ago it began', async () => {
  await create(
    at('inside', '05T10:00', '05T11:00'),
    at('from the evening before', '04T23:00', '05T01:00'),
    at('into the next day', '05T23:00', '06T01:00'),
    at('around it', '01T10:00', '20T11:00'),
    { title: 'for years', from: '2019-01-01T00:00:00+03:00', to: '2025-01-01T00:00:00+03:00' },
    at('ends when it begins', '04T10:00', '05T00:00'),
    at('begins when it ends', '06T00:00', '06T11:00'),
    at('nightly', '03T23:00', '04T01:00', { freq: 'DAILY' }),
    at('long and often', '01T08:00', '04T12:00', { freq: 'WEEKLY', until: toMoscow('01T08:00') }),
    at('over by then', '01T08:00', '04T12:00', { freq: 'DAILY', count: 1 }),
    {
      title: 'since before the epoch',
      from: '1965-03-05T12:00:00Z',
      to: '1965-03-05T13:00:00Z',
      recurrence: { freq: 'YEARLY' },
    },
  );
  // Both ends of the interval are exclusive for events that merely meet it, so 'ends when it
  // begins' and 'begins when it ends' are absent. 'nightly' appears twice: the occurrence from
  // 23:00 on the 4th runs two hours into the interval, and the next starts inside it.
  expect(await listEvents(calendar, toMoscow('05T00:00'), toMoscow('06T00:00'))).toEqual([
    '2018-12-31T21:00 for years',
    '2024-03-01T07:00 around it',
    '2024-03-04T20:00 from the evening before',
    '2024-03-04T20:00 nightly',
    '2024-03-05T07:00 inside',
    '2024-03-05T12:00 since before the epoch',
    '2024-03-05T20:00 into the next day',
    '2024-03-05T20:00 nightly',
  ]);
  // The series' until equals its first start, which still counts as an occurrence. That occurrence
  // lasts until 12:00 on the 4th, so it has to be found here although until passed three days
  // earlier.
  expect(await listEvents(calendar, toMoscow('04T11:00'), toMoscow('04T11:30'))).toContain(
    '2024-03-01T05:00 long and often',
  );
});

it('shows an override in place of its occurrence, also when it is declined or far away', async () => {
  await create(at('Daily', '04T10:00', '04T11:00', { freq: 'DAILY' }));
  const { eventService } = calendar;
  // An occurrence is identified by its original start in UTC: 10:00+03:00 is 07:00Z. The
  // identifier stays the same after the occurrence is moved.
  const uriOn = (day: string) => ({
    eventUID: 'Daily',
    calendarUID: 'home',
    recurrenceID: `2024-03-${day}T07:00:00Z`,
  });
  await eventService.updateEvent({
    uri: uriOn('05'),
    input: { title: 'In April', from: '2024-04-05T10:00:00+03:00', to: '2024-04-05T11:00:00+03:00' },
  });
  await eventService.updateEventInternal(
    { uri: uriOn('06'), input: {} },
    { reactEvent: { status: 'DECLINED' } },
  );
  // The 5th now lies in April and the 6th is declined. Neither may fall back to the generated
  // occurrence, so just the 4th and the 7th remain.
  expect(await listEvents(calendar, toMoscow('04T00:00'), toMoscow('08T00:00'))).toEqual([
    '2024-03-04T07:00 Daily',
    '2024-03-07T07:00 Daily',
  ]);

  await eventService.deleteEvent({ uri: uriOn('08'), recurrenceRange: RecurrenceRange.ONE });
  const find = (recurrenceID?: string) =>
    eventService.findEvent({ uri: { eventUID: 'Daily', calendarUID: 'home', recurrenceID } });
  await expect(find('2024-03-05T07:00:00Z')).resolves.toMatchObject({ title: 'In April', isVirtual: false });
  // The same instant written with another offset finds the occurrence, and the answer carries the
  // identifier in UTC. Nothing was overridden on the 7th, so its times are derived from the
  // series.
  await expect(find('2024-03-07T10:00:00+03:00')).resolves.toMatchObject({
    isVirtual: true,
    recurrenceID: '2024-03-07T07:00:00Z',
    from: '2024-03-07T10:00:00+03:00',
    to: '2024-03-07T11:00:00+03:00',
    calendar: { uid: 'home', title: 'home' },
  });
  // 07:30Z falls within the occurrence but is not its start, so it identifies nothing.
  await expect(find('2024-03-07T07:30:00Z')).rejects.toThrow('not_found');
  await expect(find('2024-03-08T07:00:00Z')).rejects.toMatchObject({
    extensions: {
      type: 'not_found',
      values: { event: 'Daily', calendar: 'home', recurrenceID: '2024-03-08T07:00:00Z' },
    },
  });
});

it('answers the earliest events, from the calendars that were asked for', async () => {
  await create(at('Third', '06T10:00', '06T11:00'), at('Daily', '04T10:00', '04T11:00', { freq: 'DAILY' }), {
    ...at('At work', '04T08:00', '04T09:00'),
    calendar: 'work',
  });
  const find = async (options: object) => {
    const interval = { from: toMoscow('04T00:00'), to: toMoscow('08T00:00') };
    const events = await calendar.eventService.findEvents({ interval, ...options });
    return events.map(({ title }) => title);
  };
  // The limit applies after merging series and single events by start: the 4th at 08:00, then
  // Daily on the 4th and 5th, which cuts off 'Third' on the 6th.
  expect(await find({ buildVirtual: true, limit: 3 })).toEqual(['At work', 'Daily', 'Daily']);
  expect(await find({ calendars: ['work', 'unknown'] })).toEqual(['At work']);
  // An empty list means no calendars, as opposed to leaving the option out.
  expect(await find({ calendars: [] })).toEqual([]);
  expect(await find({ interval: { from: toMoscow('08T00:00'), to: toMoscow('04T00:00') } })).toEqual([]);
  // Without buildVirtual the daily series is answered once, not once per day.
  expect(await find({ fallbackDefaultCalendar: true })).toEqual(['Daily', 'Third']);
});

it('pages through one search, and never through events that have changed', async () => {
  await create(
    at('Lunch', '04T13:00', '04T14:00', { freq: 'DAILY' }),
    at('Обед с Анной', '05T13:00', '05T14:00'),
  );
  const { eventService } = calendar;
  const search = async (pattern: string, paging = {}) => {
    const interval = { from: toMoscow('04T00:00'), to: toMoscow('08T00:00') };
    const events = await eventService.searchEvents({ pattern, ...interval, ...paging });
    return events.map(({ title, fromTs }) => `${title} ${new Date(fromTs).getUTCDate()}`);
  };
  expect(await search('обед')).toEqual(['Обед с Анной 5']);
  // The matches fall on the 4th to the 7th; skipping one and taking two leaves the 5th and 6th.
  expect(await search('lunch', { limit: 2, offset: 1 })).toEqual(['Lunch 5', 'Lunch 6']);

  await eventService.updateEvent({
    uri: { eventUID: 'Lunch', calendarUID: 'home' },
    input: { title: 'Late lunch' },
  });
  // Continues the same search after the rename, so results kept from the earlier pages would still
  // show the old title.
  expect(await search('lunch', { offset: 3 })).toEqual(['Late lunch 7']);
  await eventService.eventToCalendarService.deleteEventsFromCalendars({ calendars: ['home'] });
  expect(await search('lunch')).toEqual([]);
});

it("keeps a series on the account's days while the device is elsewhere", async () => {
  calendar = await openCalendar({ timeZone: '' });
  const { userService } = calendar;
  const user = await userService.getUserUnsafe();
  await userService.writeUser({ user: { ...user, timezone: { ...user.timezone, name: 'Asia/Tokyo' } } });
  await create({
    title: 'Early on Mondays',
    from: '2024-03-04T02:00:00+09:00',
    to: '2024-03-04T03:00:00+09:00',
    recurrence: { freq: 'WEEKLY', weekdays: [{ day: 'MO' }] },
  });
  // 02:00 on Monday in Tokyo is 17:00 on Sunday in UTC. Matching the weekday in UTC would put the
  // series on the wrong day.
  expect(await listEvents(calendar, '2024-03-01T00:00:00Z', '2024-03-12T00:00:00Z')).toEqual([
    '2024-03-03T17:00 Early on Mondays',
    '2024-03-10T17:00 Early on Mondays',
  ]);
});

it('answers the same wherever the process runs', async () => {
  const original = process.env.TZ;
  const answers: unknown[] = [];
  // Just Date is faked, so real timers keep working for asynchronous calls while every round sees
  // the same current time.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2024-03-01T12:00:00Z') });
  try {
    for (const processZone of ['UTC', 'America/New_York', 'Asia/Tokyo']) {
      process.env.TZ = processZone;
      // Proves that the zone change took effect; otherwise all three rounds could run in one zone
      // and agree trivially.
      expect(new Intl.DateTimeFormat().resolvedOptions().timeZone).toBe(processZone);
      calendar = await openCalendar({ timeZone: 'Europe/Berlin' });
      await create(
        at('Weekly', '04T23:30', '05T01:00', { freq: 'WEEKLY', until: '2024-05-01T12:00:00+02:00' }),
        {
          title: 'Whole days',
          fullDay: true,
          from: '2024-03-05T00:00:00Z',
          to: '2024-03-07T00:00:00Z',
          recurrence: { freq: 'MONTHLY' },
        },
      );
      const { eventService } = calendar;
      // The series starts at 21:30 in Berlin, which is 20:30Z in winter but 19:30Z once summer
      // time begins on 31 March, hence this identifier.
      await eventService.deleteEvent({
        uri: { eventUID: 'Weekly', calendarUID: 'home', recurrenceID: '2024-04-08T19:30:00Z' },
        recurrenceRange: RecurrenceRange.FOLLOWING,
      });
      const interval = { from: '2024-03-01T00:00:00Z', to: '2024-05-30T00:00:00Z' };
      answers.push(await eventService.findEvents({ interval, buildVirtual: true }));
    }
  } finally {
    process.env.TZ = original ?? '';
    // Assigning undefined to an environment variable would store the text 'undefined', so a
    // variable that was unset has to be deleted.
    if (original === undefined) delete process.env.TZ;
    vi.useRealTimers();
  }
  // Five weekly occurrences remain, from 4 March to 1 April, plus the monthly ones on the 5th of
  // March, April and May.
  expect(answers[0]).toHaveLength(8);
  expect(answers[1]).toEqual(answers[0]);
  expect(answers[2]).toEqual(answers[0]);
});
