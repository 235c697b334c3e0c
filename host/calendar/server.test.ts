/*
 * Sends GraphQL requests to one running calendar host and checks what each person then sees of
 * events, series, invitations and shared calendars. A typical test makes an event with makeEvent
 * and createEvent, finds with findCalendarOf the calendar in which a person holds it, changes it,
 * and reads it back with show. A request without an e-mail runs as host.user; the colleagues oleg
 * and olga act when their e-mail is passed along. The host lives for the whole run and nothing is
 * reset between tests. Tests therefore tell their events apart by uid, and those that change a
 * time zone or share a person's default calendar put that back at the end.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { colleagues } from './seed/people';
import { startHost, type TestHost } from './testing/start-host';

const oleg = { email: colleagues.oleg.email };
const olga = { email: colleagues.olga.email };

let host: TestHost;

beforeAll(async () => {
  host = await startHost();
});

// The arrow returns the result of end, so that vitest waits for the shutdown if it is a promise.
afterAll(() => host.end());

/**
 * In UTC this is 5 March 21:00 to 12 March 21:00. A daily series that starts on 6 March at 04:30Z
 * has seven times in it, the last on the 12th, while Wednesday the 13th is already outside.
 */
const week = { from: '2024-03-06T00:00:00+03:00', to: '2024-03-13T00:00:00+03:00' };

/**
 * The reply carries the uid of the calendar because most events here are sent without one. Later
 * requests have to name an event by both uid and calendar, and this is where the organizer's
 * calendar becomes known.
 */
const createEvent = `mutation ($event: EventInput!) {
  createEvent(event: $event) { uid from to updatedAt calendar { uid } }
}`;

/**
 * The title repeats the uid, so a line from show tells which event it is. Members are spread last
 * and therefore win: passing from and to replaces the default hour of 7 March, 06:00Z to 07:00Z,
 * and passing a title replaces the uid there.
 */
function makeEvent(uid: string, members: object = {}) {
  const times = { from: '2024-03-07T06:00:00Z', to: '2024-03-07T07:00:00Z' };
  return { event: { uid, title: uid, description: '', ...times, ...members } };
}

/** What somebody sees of an event in a week: one line a time of it. */
async function show(uid: string, options?: { email?: string }, range = week): Promise<string[]> {
  // Declined events are asked for as well, so an empty result means that the event is gone for
  // this person and not just hidden by a refusal.
  const { events } = await host.ask(
    `query ($from: Time!, $to: Time!) { events(from: $from, to: $to, buildVirtual: true, showDeclined: true) {
      uid title from status isOrganizer access attendees { email status }
    } }`,
    range,
    options,
  );
  // The answer holds whatever else lies in the range, left by other tests too, hence the filter by
  // uid. Lines keep the order in which the server sends them. A start of 2024-03-07T06:00:00Z
  // becomes "07T06:00": day and time in UTC, without the month, so a range longer than a month can
  // give equal lines.
  return (events as { uid: string; title: string; from: string; status: string; access: string }[])
    .filter((event) => event.uid === uid)
    .map(
      ({ title, from, status, access }) =>
        `${new Date(from).toISOString().slice(8, 16)} ${title} ${status} ${access}`,
    );
}

it('changes the rooms of all times of a series, and leaves one its own', async () => {
  // Three times, on 7, 8 and 9 March, start with rooms 1 and 2.
  const series = makeEvent('ROOMS', { recurrence: { freq: 'DAILY', count: 3 }, confrooms: ['1', '2'] });
  const { calendar } = (await host.ask(createEvent, series)).createEvent;
  // The day goes behind a fixed 0, so it has to be a single digit. The range is a GraphQL enum
  // value and is written into the text of the query without quotes.
  const book = (day: number, range: string, confrooms: string[]) => {
    const uri = { uid: 'ROOMS', calendar: calendar.uid, recurrenceID: `2024-03-0${day}T06:00:00Z` };
    const change = `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
      updateEvent(uri: $uri, event: $event, recurrenceRange: ${range}) { uid }
    }`;
    return host.ask(change, { uri, event: { confrooms } });
  };
  // The order matters: the 8th gets rooms of its own first, and the change to the whole series has
  // to respect them afterwards.
  await book(8, 'ONE', ['2', '5']);
  // For the series this takes away room 1 and adds room 3. On the 8th, which has 2 and 5, the same
  // difference gives 2, 3 and 5: its own room 5 stays and room 3 joins it. Replacing the list
  // outright would have lost room 5.
  await book(7, 'ALL', ['2', '3']);
  const { events } = await host.ask(
    'query ($from: Time!, $to: Time!) { events(from: $from, to: $to, buildVirtual: true) { uid confrooms { title } } }',
    week,
  );
  const times = events.filter(({ uid }: { uid: string }) => uid === 'ROOMS');
  expect(
    times.map(({ confrooms }: { confrooms: { title: string }[] }) => confrooms.map(({ title }) => title)),
  ).toEqual([
    ['Онега', 'Байкал'],
    ['Онега', 'Байкал', 'Валдай'],
    ['Онега', 'Байкал'],
  ]);
});

describe('between people', () => {
  const react = `mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { uid recurrenceID status } }`;

  // Guests hold an event under the same uid as the organizer but in a calendar of their own, so
  // the uid alone does not address their copy. The event must have a time in the week; otherwise
  // find gives undefined and the test fails with a TypeError. Refused events are found as well.
  async function findCalendarOf(uid: string, options: { email: string }): Promise<string> {
    const { events } = await host.ask(
      'query ($from: Time!, $to: Time!) { events(from: $from, to: $to, showDeclined: true) { uid calendar { uid } } }',
      week,
      options,
    );
    return events.find((event: { uid: string }) => event.uid === uid).calendar.uid;
  }

  it('keeps a series at its moments for people elsewhere, and for somebody who moves there', async () => {
    // Without options it moves host.user, with them the person whose e-mail is given.
    const move = (timezone: string, options?: { email: string }) =>
      host.ask(`mutation { updateUser(update: { timezone: "${timezone}" }) { email } }`, {}, options);
    // The guest moves before the event is made, so the invitation reaches somebody who is abroad
    // already. The organizer moves later, with the series in place, which tests the other way
    // round.
    await move('Asia/Vladivostok', oleg);
    // There it is after midnight already.
    const recurrence = { freq: 'WEEKLY', weekdays: [{ day: 'MO' }, { day: 'WE' }] };
    // 6 March is a Wednesday, and 15:30Z is 18:30 in Moscow but 01:30 on Thursday in Vladivostok.
    // Read by the clocks there, Monday and Wednesday would fall on other moments, so the weekdays
    // must shift by one with the zone.
    const times = { from: '2024-03-06T15:30:00Z', to: '2024-03-06T16:30:00Z' };
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    await host.ask(createEvent, makeEvent('EVENING', { ...times, attendees, recurrence }));
    // The week holds Wednesday the 6th and Monday the 11th. Matching just the beginning of a line
    // leaves out status and access, which differ between organizer and guest.
    const moments = ['06T15:30 EVENING', '11T15:30 EVENING'].map((text) => expect.stringContaining(text));
    expect(await show('EVENING', oleg)).toEqual(moments);
    await move('Asia/Vladivostok');
    expect(await show('EVENING')).toEqual(moments);
    // Going back is checked for each of them, as undoing the shift of weekdays could fail even
    // where making it worked. It also leaves both in Moscow for the tests that follow.
    for (const person of [undefined, oleg]) {
      await move('Europe/Moscow', person);
      expect(await show('EVENING', person)).toEqual(moments);
    }
  });

  it.each([
    ['each 30th', { freq: 'MONTHLY', monthdays: [30] }, ['2024-03-30', '2024-04-30', '2024-05-30']],
    ['each 28th', { freq: 'MONTHLY', monthdays: [28] }, ['2024-01-28', '2024-02-28', '2024-03-28']],
    ['28 February', { freq: 'YEARLY', monthdays: [28], months: [2] }, ['2027-02-28', '2028-02-28']],
    [
      'the last Friday',
      { freq: 'MONTHLY', weekdays: [{ day: 'FR', offset: -1 }] },
      ['2024-03-29', '2024-04-26'],
    ],
  ])('has an evening on %s where it was once its people are back home', async (name, recurrence, days) => {
    // The name of each case below serves as the uid of its event, which keeps the four series
    // apart on the shared host.
    const move = (timezone: string, options?: { email: string }) =>
      host.ask(`mutation { updateUser(update: { timezone: "${timezone}" }) { email } }`, {}, options);
    // 16:00Z is 19:00 in Moscow and 02:00 on the next day in Vladivostok. There the 30th becomes
    // the 31st, which April lacks; 28 February becomes 1 March in 2027 but 29 February in 2028;
    // and the last Friday of May 2024 becomes 1 June. No plain rule in local days describes these
    // series, so the rule from home has to survive the stay.
    const times = { from: `${days[0]}T16:00:00Z`, to: `${days[0]}T17:00:00Z` };
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    const series = makeEvent(name, { ...times, attendees, recurrence });
    const { calendar } = (await host.ask(createEvent, series)).createEvent;
    // The range runs from the start of the first time to the end of the last one, so a surplus
    // time between them would show up in the list as surely as a lost one.
    const range = { from: times.from, to: `${days[days.length - 1]}T17:00:00Z` };
    // The first eight characters are day and time, such as "30T16:00". Status is cut off because
    // organizer and guest have different ones.
    const list = async (person?: { email: string }) =>
      (await show(name, person, range)).map((line) => line.slice(0, 8));
    const atHome = days.map((day) => `${day.slice(8)}T16:00`);
    expect(await list()).toEqual(atHome);

    // The moves follow one another without a stop at home, so an error of one conversion would be
    // carried into the next. In each of these zones 16:00Z is already the next day: 02:00, 01:00
    // and 06:00.
    for (const zone of ['Asia/Vladivostok', 'Asia/Tokyo', 'Pacific/Kiritimati']) await move(zone);
    // The guest at home hears of a change that is made abroad.
    const change = `mutation ($uri: EventURI!) {
      updateEvent(uri: $uri, event: { description: "!" }, recurrenceRange: ALL) { uid }
    }`;
    // The uri has no recurrenceID, since the change is meant for the series as a whole. The
    // description is beside the point; what counts is that saving from abroad passes the series on
    // to the guest.
    await host.ask(change, { uri: { uid: name, calendar: calendar.uid } });
    expect(await list(oleg)).toEqual(atHome);
    // The guest makes the journey after that change, so that their copy, too, has to come back
    // from a zone where the evening lies on another day.
    await move('Asia/Vladivostok', oleg);
    for (const person of [undefined, oleg]) {
      await move('Europe/Moscow', person);
      expect(await list(person)).toEqual(atHome);
    }
  });

  it('brings a series home on the days to which it was moved abroad', async () => {
    const move = (timezone: string) =>
      host.ask(`mutation { updateUser(update: { timezone: "${timezone}" }) { email } }`);
    const times = { from: '2024-03-30T16:00:00Z', to: '2024-03-30T17:00:00Z' };
    const series = makeEvent('RENT', { ...times, recurrence: { freq: 'MONTHLY', monthdays: [30] } });
    const { calendar } = (await host.ask(createEvent, series)).createEvent;
    await move('Asia/Vladivostok');
    const change = `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
      updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
    }`;
    // 29 April 16:00Z is 02:00 on 30 April in Vladivostok, where the organizer is at this moment.
    // The time is named by its moment in UTC, not by the local day.
    const uri = { uid: 'RENT', calendar: calendar.uid, recurrenceID: '2024-04-29T16:00:00Z' };
    // The new start is 02:00 on 12 April in Vladivostok and 19:00 on 11 April in Moscow. Back home
    // the series must therefore follow the 11th, and neither the 12th nor its old 30th.
    const event = { from: '2024-04-11T16:00:00Z', to: '2024-04-11T17:00:00Z' };
    await host.ask(change, { uri, event });
    await move('Europe/Moscow');
    // Lines carry no month, but the range from 30 March to 31 May has just two days numbered 11,
    // in April and in May. The two equal lines are those, and an evening left on a 30th would be a
    // third.
    const spring = { from: '2024-03-30T00:00:00Z', to: '2024-05-31T00:00:00Z' };
    const lines = await show('RENT', undefined, spring);
    expect(lines.map((line) => line.slice(0, 8))).toEqual(['11T16:00', '11T16:00']);
  });

  it('shows each time once to somebody whose clocks have pushed the series over midnight', async () => {
    const move = (timezone: string) =>
      host.ask(`mutation { updateUser(update: { timezone: "${timezone}" }) { email } }`);
    // 04:30Z is 07:30 in Moscow and 23:30 of the day before in New York, as long as winter time
    // lasts there. The local day of each time thus changes with the move.
    const times = { from: '2024-03-06T04:30:00Z', to: '2024-03-06T05:00:00Z' };
    const series = makeEvent('RUN', { ...times, recurrence: { freq: 'DAILY' } });
    const { calendar } = (await host.ask(createEvent, series)).createEvent;
    const nameTime = (day: string) => ({
      uid: 'RUN',
      calendar: calendar.uid,
      recurrenceID: `2024-03-${day}T04:30:00Z`,
    });
    // Root fields of a mutation run one after another, so one request leaves the series with both
    // kinds of exception: the 11th moved to noon UTC and the 8th deleted. Both are tied to a time
    // by its recurrenceID, and that tie is what the move puts to the test.
    await host.ask(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!, $gone: DeleteEventInput!) {
        updateEvent(uri: $uri, event: $event, recurrenceRange: ONE) { uid }
        deleteEvent(event: $gone) { uid }
      }`,
      {
        uri: nameTime('11'),
        event: { from: '2024-03-11T12:00:00Z', to: '2024-03-11T12:30:00Z' },
        gone: { ...nameTime('08'), recurrenceRange: 'ONE' },
      },
    );
    const list = async () => (await show('RUN')).map((line) => line.slice(0, 8));
    // The 8th is absent and the 11th stands at its new hour. Were an exception to lose its time,
    // the 8th would come back, or the 11th would show twice, once at noon and once at the old
    // hour.
    const atHome = ['06T04:30', '07T04:30', '09T04:30', '10T04:30', '11T12:00', '12T04:30'];
    expect(await list()).toEqual(atHome);
    // There it is half past eleven in the evening, also after the clocks were changed on the 10th.
    await move('America/New_York');
    // From 10 March New York is four hours behind UTC instead of five, so 23:30 there is 03:30Z.
    // The first four times lie before the change and the 11th has an hour of its own, which leaves
    // the 12th as the one that differs.
    expect(await list()).toEqual([...atHome.slice(0, 5), '12T03:30']);
    await move('Europe/Moscow');
    expect(await list()).toEqual(atHome);
  });

  it('knows a time that was changed by itself by the hour at which the clocks of a guest have it, too', async () => {
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    // The series is at 06:00Z each day, 09:00 in Moscow, beginning on 7 March.
    const series = makeEvent('ABROAD', { attendees, recurrence: { freq: 'DAILY' } });
    const { calendar: home } = (await host.ask(createEvent, series)).createEvent;
    const calendar = await findCalendarOf('ABROAD', oleg);
    const move = (timezone: string) =>
      host.ask(`mutation { updateUser(update: { timezone: "${timezone}" }) { email } }`, {}, oleg);
    await move('America/New_York');
    // The clocks were changed there on the 10th.
    const uri = { uid: 'ABROAD', calendar, recurrenceID: '2024-03-11T05:00:00Z' };
    const open = async () => {
      const query = `query ($uid: UID!, $calendar: UID!, $recurrenceID: Time) {
        event(eventUID: $uid, calendarUID: $calendar, recurrentID: $recurrenceID) { from status }
      }`;
      const { from, status } = (await host.ask(query, uri, oleg)).event;
      return `${new Date(from).toISOString().slice(8, 16)} ${status}`;
    };
    expect(await open()).toBe('11T05:00 NEEDS_ACTION');
    const answer = (status: string) =>
      host.ask(react, { input: { ...uri, status, recurrenceRange: 'ONE' } }, oleg);
    // The answer gives the guest's copy a record for this one time, kept under their 05:00Z. The
    // organizer's change below then has to find that same record.
    await answer('DECLINED');
    expect(await open()).toContain('DECLINED');
    await host.ask(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, event: $event, recurrenceRange: ONE) { uid }
      }`,
      {
        uri: { ...uri, calendar: home.uid, recurrenceID: '2024-03-11T06:00:00Z' },
        event: { from: '2024-03-11T16:00:00Z', to: '2024-03-11T17:00:00Z' },
      },
    );
    // The guest still names the time by its old hour although it now starts at 16:00Z: a
    // recurrenceID stays the name of a time when that time is moved.
    await answer('ACCEPTED');
    expect(await open()).toBe('11T16:00 ACCEPTED');
    // Other tests expect this guest to live by Moscow time.
    await move('Europe/Moscow');
  });

  it('lets a guest who may invite add people, but not write over those who are there', async () => {
    const attendees = [oleg, olga].map(({ email }) => ({ email, role: 'REQUIRED' }));
    // The permission covers adding people and nothing else: the guest's attempt to change the
    // title is refused further down.
    await host.ask(createEvent, makeEvent('OPEN', { attendees, attendeesCanInvite: true }));
    const uri = { uid: 'OPEN', calendar: await findCalendarOf('OPEN', oleg) };
    const invite = (email: string) =>
      host.ask(
        'mutation ($uri: EventURI!, $input: AppendAttendeeInput!) { appendAttendee(uri: $uri, input: $input) { email } }',
        { uri, input: { attendee: { email, role: 'OPTIONAL' } } },
        oleg,
      );
    // The address is sent in capitals, so a comparison by exact text would take it for a new
    // person and add a second entry.
    await expect(invite(olga.email.toUpperCase())).rejects.toThrow('already invited');
    expect((await invite('new@outside.example')).appendAttendee).toContainEqual({
      email: 'new@outside.example',
    });

    // Of a save that is refused, nothing is made.
    const save = `mutation ($uri: EventURI!) {
      appendAttendee(uri: $uri, input: { attendee: { email: "late@outside.example", role: REQUIRED } }) { email }
      updateEvent(uri: $uri, event: { title: "Mine" }) { uid }
    }`;
    await expect(host.ask(save, { uri }, oleg)).rejects.toThrow('no_edit_access');
    expect(JSON.stringify((await invite('last@outside.example')).appendAttendee)).not.toContain('late@');
  });

  it('brings an invitation to the guest and the answer to the organizer', async () => {
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    await host.ask(createEvent, makeEvent('TALK', { attendees, recurrence: { freq: 'DAILY', count: 3 } }));
    expect(await show('TALK', oleg)).toEqual([
      '07T06:00 TALK NEEDS_ACTION WRITE',
      '08T06:00 TALK NEEDS_ACTION WRITE',
      '09T06:00 TALK NEEDS_ACTION WRITE',
    ]);

    const calendar = await findCalendarOf('TALK', oleg);
    // The guest answers through their own calendar, naming the time of 8 March. The same object is
    // used again later without a range.
    const input = { uid: 'TALK', calendar, recurrenceID: '2024-03-08T06:00:00Z' };
    const declined = { ...input, status: 'DECLINED', recurrenceRange: 'ONE' };
    expect(await host.ask(react, { input: declined }, oleg)).toMatchObject({
      reactEvent: { status: 'DECLINED' },
    });
    // The later recurrenceID overrides the one spread in before it. With FOLLOWING, the answer
    // starts on the 9th and becomes valid for what comes after, which cuts the series in two.
    await host.ask(
      react,
      {
        input: {
          ...input,
          status: 'ACCEPTED',
          recurrenceRange: 'FOLLOWING',
          recurrenceID: '2024-03-09T06:00:00Z',
        },
      },
      oleg,
    );

    const { events } = await host.ask(
      `query ($from: Time!, $to: Time!) { events(from: $from, to: $to, buildVirtual: true) {
        title from attendees { email status }
      } }`,
      week,
    );
    // Here the filter is by title, because the part that was split off has another uid but is
    // still called TALK. The organizer stands first among the attendees and the guest second,
    // which is why the first is skipped.
    const answers = events
      .filter(({ title }: { title: string }) => title === 'TALK')
      .map(({ attendees: [, guest] }: { attendees: { status: string }[] }) => guest?.status);
    expect(answers).toEqual(['NEEDS_ACTION', 'DECLINED', 'ACCEPTED']);

    // Without a range it is for all of the series, from which the third has been split off.
    await host.ask(react, { input: { ...input, status: 'TENTATIVE' } }, oleg);
    expect(await show('TALK', oleg)).toEqual([
      '07T06:00 TALK TENTATIVE WRITE',
      '08T06:00 TALK TENTATIVE WRITE',
    ]);
  });

  it("changes a guest's copy with the original, and lets the guest have reminders of their own", async () => {
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    await host.ask(createEvent, makeEvent('LUNCH', { attendees }));
    const calendar = await findCalendarOf('LUNCH', oleg);
    const reminders = [{ type: 'push', interval: 60 }];
    const setReminders =
      'mutation ($input: UpdateRemindersInput!) { updateReminders(input: $input) { interval } }';
    // The reminder is set before the organizer changes the event. Copying the original over the
    // guest's event as a whole would erase it, and the query for reminders below would notice.
    await host.ask(setReminders, { input: { event: 'LUNCH', calendar, reminders } }, oleg);
    const update = `mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }`;
    const uri = { uid: 'LUNCH', calendar: await findCalendarOf('LUNCH', { email: host.user }) };
    await host.ask(update, {
      uri,
      event: { title: 'Dinner', from: '2024-03-07T16:00:00Z', to: '2024-03-07T17:00:00Z' },
    });
    expect(await show('LUNCH', oleg)).toEqual(['07T16:00 Dinner NEEDS_ACTION WRITE']);
    const { event } = await host.ask(
      `{ event(eventUID: "LUNCH", calendarUID: "${calendar}") { reminders { interval } } }`,
      {},
      oleg,
    );
    expect(event.reminders).toEqual([{ interval: 60 }]);

    // The guest's access reads WRITE, yet that does not cover the title: the organizer's fields
    // are refused even in the guest's own calendar.
    const change = host.ask(update, { uri: { uid: 'LUNCH', calendar }, event: { title: 'Mine' } }, oleg);
    await expect(change).rejects.toThrow('forbidden due to no_edit_access_to_event');

    await host.ask('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
      event: uri,
    });
    expect(await show('LUNCH', oleg)).toEqual([]);
  });

  it('leaves a guest the other times of a series when they are taken out of one', async () => {
    const recurrence = { freq: 'DAILY', interval: 1, count: 3 };
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    await host.ask(createEvent, makeEvent('SHIFTS', { attendees, recurrence }));
    const calendar = await findCalendarOf('SHIFTS', { email: host.user });
    // The number of times is enough here: three before, and two once the guest has been taken out
    // of the 8th alone.
    const read = async () => (await show('SHIFTS', oleg)).length;
    expect(await read()).toBe(3);
    await host.ask(
      `mutation ($uri: EventURI!, $input: DeleteAttendeeInput!) {
        deleteAttendee(uri: $uri, input: $input, recurrenceRange: ONE) { email }
      }`,
      {
        uri: { uid: 'SHIFTS', calendar, recurrenceID: '2024-03-08T06:00:00Z' },
        input: { attendee: oleg.email },
      },
    );
    expect(await read()).toBe(2);
  });

  it("keeps the guest's reminders where one time of a series is answered alone", async () => {
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    await host.ask(createEvent, makeEvent('CLASS', { attendees, recurrence: { freq: 'DAILY' } }));
    const uri = { uid: 'CLASS', calendar: await findCalendarOf('CLASS', oleg) };
    const reminders = [{ type: 'push', interval: 60 }];
    // These reminders are set on the series, since no recurrenceID is given. The answer to the 8th
    // must take them over into that one time.
    await host.ask(
      'mutation ($input: UpdateRemindersInput!) { updateReminders(input: $input) { interval } }',
      { input: { event: uri.uid, calendar: uri.calendar, reminders } },
      oleg,
    );
    // With setDefaultReminders false the reply has to show the reminder of 60 and neither an empty
    // list nor some default.
    const answer = { recurrenceID: '2024-03-08T06:00:00Z', recurrenceRange: 'ONE', status: 'DECLINED' };
    const { reactEvent } = await host.ask(
      'mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { reminders { type interval } } }',
      { input: { ...uri, ...answer, setDefaultReminders: false } },
      oleg,
    );
    expect(reactEvent).toEqual({ reminders });
  });

  it.each([
    ['a later time', 'SHIFT', '2024-03-09T06:00:00Z'],
    ['its first time', 'WATCH', '2024-03-07T06:00:00Z'],
  ])(
    'keeps the reminders that others have of their own when a series is changed from %s on',
    async (_name, uid, recurrenceID) => {
      // A calendar for each case, named after its event: "SHIFT-CALENDAR" for the first. Two kinds
      // of people are tested with it, a member who sees the event through the shared calendar and
      // a guest who has a copy in their own.
      const shared = { uid: `${uid}-CALENDAR`, title: uid, description: '', reminders: [], sortWeight: 5 };
      const members = [{ email: olga.email, access: 'WRITE' }];
      await host.ask('mutation ($calendar: CalendarInput!) { createCalendar(calendar: $calendar) { uid } }', {
        calendar: { ...shared, attendees: members },
      });
      // Until olga accepts, the events of the shared calendar are not shown to her, so this has to
      // come before she sets a reminder.
      await host.ask(
        `mutation { reactCalendar(input: { uid: "${shared.uid}", status: ACCEPT }) { uid } }`,
        {},
        olga,
      );
      const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
      const series = { calendar: shared.uid, attendees, recurrence: { freq: 'DAILY', count: 5 } };
      await host.ask(createEvent, makeEvent(uid, series));
      // The two intervals differ, so that the check at the end also notices if one person's
      // reminders were given to the other. The guest's calendar can be looked up only now that the
      // invitation exists.
      const people = [
        { person: olga, calendar: shared.uid, interval: 600 },
        { person: oleg, calendar: await findCalendarOf(uid, oleg), interval: 1200 },
      ];
      for (const { person, calendar, interval } of people)
        await host.ask(
          'mutation ($input: UpdateRemindersInput!) { updateReminders(input: $input) { interval } }',
          { input: { event: uid, calendar, reminders: [{ type: 'push', interval }] } },
          person,
        );
      // The update names the uid that the split has just given out, so it relies on the order of
      // the two fields. Splitting at 7 March, the first time, is the edge case in which nothing of
      // the old series lies before the cut.
      await host.ask(
        `mutation ($uri: EventURI!, $later: EventURI!, $newUID: UID!) {
          splitFromFollowing(uri: $uri, newUID: $newUID) { uid }
          updateEvent(uri: $later, recurrenceRange: ALL, event: { title: "Later" }) { uid }
        }`,
        {
          uri: { uid, calendar: shared.uid, recurrenceID },
          newUID: `${uid}-2`,
          later: { uid: `${uid}-2`, calendar: shared.uid },
        },
      );
      for (const { person, calendar, interval } of people) {
        const { event } = await host.ask(
          `{ event(eventUID: "${uid}-2", calendarUID: "${calendar}") { title reminders { interval } } }`,
          {},
          person,
        );
        // The title shows that the later series was read after its update, and the single interval
        // that each person's own reminder came along through both the split and the change.
        expect(event).toEqual({ title: 'Later', reminders: [{ interval }] });
      }
    },
  );

  it('takes a deleted invitation for a refusal, and does not send it again', async () => {
    const attendees = [oleg, olga].map(({ email }) => ({ email, role: 'REQUIRED' }));
    await host.ask(createEvent, makeEvent('MEET', { attendees }));
    const event = { uid: 'MEET', calendar: await findCalendarOf('MEET', oleg) };
    // The guest deletes their own copy, not the event of the organizer.
    await host.ask(
      'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }',
      { event },
      oleg,
    );
    const uri = { uid: 'MEET', calendar: await findCalendarOf('MEET', { email: host.user }) };
    // Taking out olga is a further change to the event, and so an occasion on which its copies are
    // passed on again. The refusing guest must not receive a new one.
    const { deleteAttendee } = await host.ask(
      `mutation ($uri: EventURI!) { deleteAttendee(uri: $uri, input: { attendee: "${olga.email}" }) { email status } }`,
      { uri },
    );
    // The lists must have the same length to match, so this also shows that olga is gone while the
    // guest who deleted the invitation remains, as declined.
    expect(deleteAttendee).toMatchObject([{ status: 'ACCEPTED' }, { email: oleg.email, status: 'DECLINED' }]);
    expect(await show('MEET', oleg)).toEqual([]);
    expect(await show('MEET', olga)).toEqual([]);
  });

  it('knows guests by their e-mail in any letter case, and each time of a series by itself', async () => {
    const daily = makeEvent('SOLO', { recurrence: { freq: 'DAILY' } });
    const { calendar } = (await host.ask(createEvent, daily)).createEvent;
    const uri = { uid: 'SOLO', calendar: calendar.uid, recurrenceID: '2024-03-08T06:00:00Z' };
    const invite = `mutation ($uri: EventURI!, $email: String!) {
      appendAttendee(uri: $uri, input: { attendee: { email: $email, role: REQUIRED } }, recurrenceRange: ONE) { email }
    }`;
    // The address is sent with a space in front and, where it begins with an o, with a capital
    // letter. Both must be ignored, or the guest would get no copy.
    await host.ask(invite, { uri, email: ` ${oleg.email.replace(/^o/, 'O')}` });
    // The calendar of the guest replaces the organizer's, while uid and recurrenceID stay the
    // same. The guest holds no other time of the series, which is why a single line is expected
    // afterwards.
    const input = { ...uri, calendar: await findCalendarOf('SOLO', oleg), status: 'ACCEPTED' };
    await host.ask(react, { input }, oleg);
    expect(await show('SOLO', oleg)).toEqual(['08T06:00 SOLO ACCEPTED WRITE']);
  });

  it("leaves somebody's event and calendar alone when others make one of the same id", async () => {
    await host.ask(createEvent, makeEvent('MINE'));
    const attendees = [{ email: host.user, role: 'REQUIRED' }];
    // Oleg invites host.user to an event whose uid that user has taken for one of their own. The
    // invitation must neither overwrite the title nor lower FULL access.
    await host.ask(createEvent, makeEvent('MINE', { title: 'Theirs', attendees }), oleg);
    expect(await show('MINE')).toEqual(['07T06:00 MINE ACCEPTED FULL']);
    await host.ask(createEvent, makeEvent('GIVEN', { attendees }), oleg);
    // The opposite order: here the uid came first with somebody else's invitation, so making an
    // event under it is refused instead of replacing the copy.
    await expect(host.ask(createEvent, makeEvent('GIVEN'))).rejects.toThrow('event already exists');

    const calendar = { uid: 'TASKS', title: 'Theirs', description: '', reminders: [], sortWeight: 5 };
    await host.ask(
      'mutation ($calendar: CalendarInput!) { createCalendar(calendar: $calendar) { uid } }',
      { calendar: { ...calendar, attendees: [{ email: host.user, access: 'READ' }] } },
      oleg,
    );
    // The user already has a calendar with this id. It keeps its title and full access, though the
    // calendar offered by oleg would give READ.
    const tasks = (await host.ask('{ calendar(uid: "TASKS") { title access } }')).calendar;
    expect(tasks).toEqual({ title: 'Задачи', access: 'FULL' });
  });

  it.each(['READ', 'WRITE'])(
    "only shows an invitation, and its end, to those who share the guest's calendar: %s",
    async (access) => {
      // The invitation from olga lands in the default calendar of host.user, and oleg sees it
      // there as a third person, neither organizer nor guest.
      const { defaultCalendar } = (await host.ask('{ user { defaultCalendar } }')).user;
      const share = `mutation ($uid: UID!, $attendee: CalendarAttendeeInput!) {
      appendCalendarAttendee(uid: $uid, attendee: $attendee) { access }
    }`;
      await host.ask(share, { uid: defaultCalendar, attendee: { email: oleg.email, access } });
      const attendees = [{ email: host.user, role: 'REQUIRED' }];
      const { calendar } = (await host.ask(createEvent, makeEvent('VISIT', { attendees }), olga)).createEvent;
      const accept = 'mutation ($uid: UID!) { reactCalendar(input: { uid: $uid, status: ACCEPT }) { uid } }';
      await host.ask(accept, { uid: defaultCalendar }, oleg);
      // The access is READ in both cases. Sharing the guest's calendar for writing does not extend
      // to an event that belongs to another organizer.
      expect(await show('VISIT', oleg)).toEqual(['07T06:00 VISIT ACCEPTED READ']);
      await host.ask(
        'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }',
        {
          event: { uid: 'VISIT', calendar: calendar.uid },
        },
        olga,
      );
      expect(await show('VISIT', oleg)).toEqual([]);
      const withdraw = `mutation ($uid: UID!, $email: String!) {
      deleteCalendarAttendee(uid: $uid, attendee: $email) { access }
    }`;
      // Both cases use the same calendar, the same person and the same uid, so the second needs
      // the sharing undone as well as the event deleted.
      await host.ask(withdraw, { uid: defaultCalendar, email: oleg.email });
    },
  );

  it('hands an event over to a guest who comes, and to those who plan for them', async () => {
    const { defaultCalendar } = (await host.ask('{ user { defaultCalendar } }', {}, oleg)).user;
    // The field is written into the mutation as text, which lets one helper add, accept and remove
    // the sharing.
    const runShared = (person: { email: string }, field: string) =>
      host.ask(`mutation { ${field} { access } }`, {}, person);
    const planner = `{ email: "${olga.email}", access: WRITE }`;
    await runShared(oleg, `appendCalendarAttendee(uid: "${defaultCalendar}", attendee: ${planner})`);
    await runShared(olga, `reactCalendar(input: { uid: "${defaultCalendar}", status: ACCEPT })`);
    const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
    await host.ask(createEvent, makeEvent('HAND', { attendees }));
    const uri = { uid: 'HAND', calendar: await findCalendarOf('HAND', { email: host.user }) };
    const hand =
      'mutation ($uri: EventURI!, $user: String!) { changeOrganizer(uri: $uri, user: $user) { email } }';
    const handTo = (user: string) => host.ask(hand, { uri, user });
    // Olga plans in the calendar of the guest but is not on the list of attendees herself, so the
    // event cannot go to her.
    await expect(handTo(olga.email)).rejects.toThrow(
      'forbidden due to external_attendee_can_not_become_organizer',
    );
    // Being invited is not enough either: the guest has to accept first, which the next lines do
    // before trying once more.
    await expect(handTo(oleg.email)).rejects.toThrow('forbidden due to attendee_can_not_become_organizer');
    const calendar = await findCalendarOf('HAND', oleg);
    await host.ask(react, { input: { uid: 'HAND', calendar, status: 'ACCEPTED' } }, oleg);
    await handTo(oleg.email);
    // Full access moves to the new organizer and through the shared calendar to olga, who plans
    // for them. The former organizer stays on as a guest with WRITE, which is why the second
    // attempt to hand it over is refused.
    expect(await show('HAND', oleg)).toEqual(['07T06:00 HAND ACCEPTED FULL']);
    expect(await show('HAND', olga)).toEqual(['07T06:00 HAND ACCEPTED FULL']);
    expect(await show('HAND')).toEqual(['07T06:00 HAND ACCEPTED WRITE']);
    await expect(handTo(oleg.email)).rejects.toThrow('forbidden due to no_edit_access_to_event');
    // The other tests count on olga not seeing oleg's calendar.
    await runShared(oleg, `deleteCalendarAttendee(uid: "${defaultCalendar}", attendee: "${olga.email}")`);
  });

  it('shares a calendar: its events, its changes, and who has taken it', async () => {
    const attendees = [
      { email: olga.email, access: 'WRITE' },
      { email: 'nobody@korvalo.example', access: 'READ' },
    ];
    const calendar = { uid: 'CLUB', title: 'Club', description: '', reminders: [], sortWeight: 5, attendees };
    const create = `mutation ($calendar: CalendarInput!) {
      createCalendar(calendar: $calendar) { attendees { user { email } } }
    }`;
    // Data and errors are both needed here, and ask would reject on the error. Two attendees
    // remain of the expected three: the owner, who is listed first, and olga. The address without
    // a known user is reported as an error but does not prevent the calendar.
    const created = await host.askFully(create, { calendar });
    expect(created.data.createCalendar.attendees).toHaveLength(2);
    expect(created.errors).toMatchObject([
      { message: 'partial update of attendees', path: ['createCalendar'] },
    ]);

    await host.ask(createEvent, makeEvent('GAME', { calendar: 'CLUB' }));
    // Sharing alone shows nothing; the events appear once the invitation to the calendar is
    // accepted.
    expect(await show('GAME', olga)).toEqual([]);
    const { reactCalendar } = await host.ask(
      'mutation { reactCalendar(input: { uid: "CLUB", status: ACCEPT }) { status type access } }',
      {},
      olga,
    );
    expect(reactCalendar).toEqual({ status: 'ACCEPTED', type: 'SHARED', access: 'WRITE' });
    expect(await show('GAME', olga)).toEqual(['07T06:00 GAME ACCEPTED FULL']);

    await host.ask(createEvent, makeEvent('REMATCH', { calendar: 'CLUB' }), olga);
    expect(await show('REMATCH')).toEqual(['07T06:00 REMATCH ACCEPTED FULL']);
    const invite = (uid: string, email: string, options?: { email: string }) =>
      host.ask(
        `mutation { appendCalendarAttendee(uid: "${uid}", attendee: { email: "${email}", access: READ }) { access } }`,
        {},
        options,
      );
    // Write access covers events, as REMATCH has just shown, but not the choice of who else gets
    // the calendar.
    await expect(invite('CLUB', oleg.email, olga)).rejects.toThrow('no_access');
    await expect(
      host.ask('mutation { reactCalendar(input: { uid: "CLUB", status: DECLINE }) { uid } }'),
    ).rejects.toThrow('own calendar');
    const readAnswer = async () =>
      (await host.ask('{ calendar(uid: "CLUB") { attendees { status } } }')).calendar.attendees[1]?.status;
    expect(await readAnswer()).toBe('ACCEPTED');
    // For somebody with whom the calendar is shared, deleting means leaving it: the owner sees the
    // answer turn to DECLINED and keeps the calendar with its events.
    await host.ask('mutation { deleteCalendar(uid: "CLUB") }', {}, olga);
    expect(await readAnswer()).toBe('DECLINED');
    expect(await show('GAME')).toHaveLength(1);

    // The field has an alias, and the error path must give that alias instead of the name of the
    // field.
    const invitation = host.askFully(
      'mutation { addAttendee0: appendCalendarAttendee(uid: "CLUB", attendee: { email: "no@b.cd", access: READ }) { access } }',
    );
    expect((await invitation).errors).toMatchObject([
      { message: 'attendee was not found by value ', path: ['addAttendee0'] },
    ]);
  });
});

describe('of one person', () => {
  it('raises entity tags and times with every change, however quickly they follow', async () => {
    // Gives a pair: the tag of the calendar WORK and the time of the event's last change. Before
    // the event exists the time is an empty text, which sorts before any date.
    const read = async () => {
      const { calendars, events } = await host.ask(
        `query ($from: Time!, $to: Time!) {
          calendars { uid etag }
          events(from: $from, to: $to, calendars: ["WORK"]) { uid updatedAt }
        }`,
        week,
      );
      const tag = calendars.find(({ uid }: { uid: string }) => uid === 'WORK').etag;
      const event = events.find(({ uid }: { uid: string }) => uid === 'QUICK');
      return [tag, event?.updatedAt ?? ''];
    };
    const seen = [await read()];
    await host.ask(createEvent, makeEvent('QUICK', { calendar: 'WORK', recurrence: { freq: 'DAILY' } }));
    seen.push(await read());
    const uri = '{ uid: "QUICK", calendar: "WORK" }';
    await host.ask(`mutation { updateEvent(uri: ${uri}, event: { title: "A" }) { uid } }`);
    seen.push(await read());
    await host.ask(
      `mutation { deleteEvent(event: { uid: "QUICK", calendar: "WORK", recurrenceID: "2024-03-08T06:00:00Z" }) { uid } }`,
    );
    seen.push(await read());
    // Four states are compared, column by column: before, created, renamed and with one time
    // deleted. Four different texts whose sorted order is the order in which they were read have
    // risen at each step, also when compared as plain text. The copy is needed because sort
    // changes an array in place.
    for (const column of [0, 1]) {
      const texts = seen.map((row) => row[column]);
      expect(new Set(texts).size).toBe(4);
      expect([...texts].sort()).toEqual(texts);
    }

    // The next update is made to keep the old time. The tag must still change, so it cannot be
    // derived from the time alone.
    await host.control('faults', { kind: 'same-updated-at', times: 1 });
    await host.ask(`mutation { updateEvent(uri: ${uri}, event: { title: "B" }) { uid } }`);
    const [tag, time] = await read();
    expect([tag === seen[3]?.[0], time === seen[3]?.[1]]).toEqual([false, true]);
  });

  it('makes one event of a request that comes twice', async () => {
    // The request id marks a repetition: sent again under r1, the request gets the same answer as
    // before.
    const first = await host.ask(createEvent, makeEvent('ONCE'), { requestId: 'r1' });
    expect(await host.ask(createEvent, makeEvent('ONCE'), { requestId: 'r1' })).toEqual(first);
    // A new request id with a uid that the user already has brings no error but an event under the
    // same uid, unlike a uid that came with an invitation.
    const { createEvent: again } = await host.ask(createEvent, makeEvent('ONCE', { title: 'Later' }), {
      requestId: 'r2',
    });
    expect(again.uid).toBe('ONCE');
    const remove = `mutation { deleteEvent(event: { uid: "ONCE", calendar: "${again.calendar.uid}" }) { uid } }`;
    await host.ask(remove, {}, { requestId: 'r3' });
    // The repetition under r3 succeeds although the event is gone, since it counts as the same
    // request. Under r4 it is a new one and fails because there is nothing left to delete.
    await host.ask(remove, {}, { requestId: 'r3' });
    await expect(host.ask(remove, {}, { requestId: 'r4' })).rejects.toThrow(
      'event was not found by value ONCE',
    );
  });

  it('keeps whole days as they were sent', async () => {
    // From midnight to midnight in Moscow, which is 21:00Z. The start must not be rounded to a
    // midnight in UTC.
    const days = { fullDay: true, from: '2024-03-06T21:00:00Z', to: '2024-03-07T21:00:00Z' };
    await host.ask(createEvent, makeEvent('SHIFTED', days));
    expect(await show('SHIFTED')).toEqual(['06T21:00 SHIFTED ACCEPTED FULL']);
  });

  it('pages attendees and leaves the rule to the series', async () => {
    const { events } = await host.ask(
      `query ($from: Time!, $to: Time!) { events(from: $from, to: $to, buildVirtual: true) {
        uid title calendar { uid } attendeesCount recurrenceID recurrence { freq }
      } }`,
      week,
    );
    const everyDay = events.find(({ title }: { title: string }) => title === 'Зарядка');
    // A single time of a series says which one it is by its recurrenceID and leaves the rule
    // empty.
    expect(everyDay).toMatchObject({ recurrence: null, recurrenceID: expect.any(String) });

    const { uid, calendar, attendeesCount } = events.find(
      ({ title }: { title: string }) => title === 'Общее собрание',
    );
    expect(attendeesCount).toBe(120);
    const readPage = async (page: string) => {
      const query = `{ event(eventUID: "${uid}", calendarUID: "${calendar.uid}") {
        attendeesConnection(${page}) { edges { cursor node { user { email } } } pageInfo { hasNextPage } }
      } }`;
      return (await host.ask(query)).event.attendeesConnection;
    };
    const first = await readPage('first: 100');
    expect(first.edges).toHaveLength(100);
    expect(first.pageInfo.hasNextPage).toBe(true);
    // The cursor of the hundredth entry is where the second page begins, exclusive of it: 120 less
    // 100 leaves 20. Asking for more than is left is no error and ends the paging.
    const rest = await readPage(`first: 1000, after: "${first.edges[99].cursor}"`);
    expect(rest.edges).toHaveLength(20);
    expect(rest.pageInfo.hasNextPage).toBe(false);
  });

  it('gives a formatted description as text to clients that name no kind', async () => {
    const read = async (fields: string) => {
      const query = `query ($from: Time!, $to: Time!) { events(from: $from, to: $to) { title ${fields} } }`;
      const { events } = await host.ask(query, week);
      return events.find(({ title }: { title: string }) => title === 'Разбор договора').description;
    };
    // The same description is read twice. A query that does not ask for descType gets lines of
    // plain text, one that does gets the markup itself.
    expect(await read('description')).toBe('Что решить:\nсроки\nштрафы\nЮрист подключится позже.');
    expect(await read('description descType')).toContain('<li>сроки</li>');
  });

  it('names what it does not answer, and answers introspection', async () => {
    const { data, errors } = await host.askFully(
      '{ userYearStats(year: 2024) { year } __schema { queryType { name } } }',
    );
    // An unanswered field makes the whole reply null, even though the schema query beside it could
    // be answered.
    expect(data).toBeNull();
    expect(errors?.[0]).toMatchObject({ message: '"userYearStats" is not answered by this server' });
    expect(await host.ask('{ __type(name: "Event") { name } }')).toEqual({ __type: { name: 'Event' } });
    await expect(host.ask('{ events { uid } }')).rejects.toThrow('"events" argument "from"');
    await expect(host.ask('{')).rejects.toThrow('Syntax Error');
    // A date that cannot be read is reported with an error type, which askFully makes visible,
    // rather than by message alone.
    const wrong = await host.askFully(createEvent, makeEvent('WRONG', { from: 'soon' }));
    expect(wrong.errors).toMatchObject([{ extensions: { type: 'format' } }]);
  });
});
