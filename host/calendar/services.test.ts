/*
 * Runs the calendar API of a host inside this process and checks its answers through GraphQL,
 * plain HTTP requests and the control routes. One host with a seeded calendar and one small file
 * server start before the tests and are shared by them. Nothing resets the host between tests, so
 * calendars, events and accounts made by one test are still there for the next. The expected times
 * rest on the moment and zone that startHost seeds, so changing those moves the answers.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { colleagues } from './seed/people';
import { startHost, type TestHost } from './testing/start-host';

const { oleg, denis } = colleagues;

let host: TestHost;
let files: Server;
let filesUrl: string;

/**
 * Each entry covers one case of the import: a series on Mondays and Wednesdays with 6 March taken
 * out, its occurrence of 11 March moved to the 12th, an event of whole days, one without a UID and
 * one without a start. The zone name is defined by the file itself, with a standard offset of
 * +01:00. The text begins with a byte order mark, which the reader has to get past.
 */
const timetable = `\uFEFFBEGIN:VCALENDAR
VERSION:2.0
BEGIN:VTIMEZONE
TZID:Berlin
BEGIN:STANDARD
DTSTART:19701025T030000
TZOFFSETFROM:+0200
TZOFFSETTO:+0100
END:STANDARD
END:VTIMEZONE
BEGIN:VEVENT
UID:class
SUMMARY:Class
DTSTART;TZID=Berlin:20240304T100000
DTEND;TZID=Berlin:20240304T110000
RRULE:FREQ=WEEKLY;BYDAY=MO,WE
EXDATE;TZID=Berlin:20240306T100000
END:VEVENT
BEGIN:VEVENT
UID:class
RECURRENCE-ID;TZID=Berlin:20240311T100000
SUMMARY:Moved
DTSTART;TZID=Berlin:20240312T120000
DTEND;TZID=Berlin:20240312T130000
END:VEVENT
BEGIN:VEVENT
UID:trip
SUMMARY:Trip
DTSTART;VALUE=DATE:20240308
DTEND;VALUE=DATE:20240310
END:VEVENT
BEGIN:VEVENT
SUMMARY:Without an id
DTSTART:20240305T100000Z
END:VEVENT
BEGIN:VEVENT
UID:idea
SUMMARY:Without a time
END:VEVENT
END:VCALENDAR`;

beforeAll(async () => {
  host = await startHost();
  files = createServer((request, response) => {
    // The template literal holds bare line feeds, while iCalendar lines end in CRLF, so the
    // endings are converted on the way out.
    if (request.url === '/timetable.ics') response.end(timetable.replaceAll('\n', '\r\n'));
    else if (request.url === '/page.ics') response.end('<html></html>');
    else response.writeHead(404).end();
  });
  // Port 0 lets the system choose a free port. The number can be read from address() only once the
  // server listens, hence the wait.
  await new Promise<void>((resolve) => files.listen(0, '127.0.0.1', resolve));
  filesUrl = `http://localhost:${(files.address() as AddressInfo).port}`;
});

afterAll(async () => {
  files.close();
  await host.end();
});

/**
 * Turns both ends into UTC and keeps the day, hour and minute: 2024-03-06T09:00:00+03:00 becomes
 * 06T06:00. The month is dropped, so a wrong month would not show in the comparisons.
 */
const toUtc = ({ from, to }: { from: string; to: string }) =>
  [from, to].map((time) => new Date(time).toISOString().slice(8, 16)).join(' – ');

it('tells when people have no time, but not why', async () => {
  const { freebusy } = await host.ask(
    `query ($forUsers: [String!]!) {
      freebusy(from: "2024-03-06T00:00:00+03:00", to: "2024-03-07T00:00:00+03:00", forUsers: $forUsers) {
        user freebusy { from to } tentative { from to }
      }
    }`,
    { forUsers: [denis.email, 'nobody@korvalo.example'] },
  );
  // An address without an account still gets its entry, in the order asked, so callers can match
  // answers to people by position.
  expect(freebusy.map(({ user }: { user: string }) => user)).toEqual([denis.email, 'nobody@korvalo.example']);
  // The two spans meet at 10:00 UTC and stay separate instead of being merged into one from 06:00
  // to 15:00.
  expect(freebusy[0].freebusy.map(toUtc)).toEqual(['06T06:00 – 06T10:00', '06T10:00 – 06T15:00']);
  expect(freebusy[1]).toMatchObject({ freebusy: [], tentative: [] });
});

// The vacation runs from midnight on 18 March to midnight on 25 March in Moscow, which is 21:00
// UTC on the 17th and on the 24th. It comes back whole even when the window covers one hour of it,
// so spans are not cut to the window. The last window starts at the very moment the vacation ends
// and finds nothing, so the end is exclusive.
it.each([
  ['a day of it', '2024-03-18T00:00:00+03:00', '2024-03-19T00:00:00+03:00', ['17T21:00 – 24T21:00']],
  ['its first hour', '2024-03-18T00:00:00+03:00', '2024-03-18T01:00:00+03:00', ['17T21:00 – 24T21:00']],
  ['the hour after it', '2024-03-25T00:00:00+03:00', '2024-03-25T01:00:00+03:00', []],
])('takes the whole of a vacation, from midnight to midnight where the person lives: %s', async (...row) => {
  // The first element serves just as the name of the case in the title.
  const [, from, to, busy] = row;
  const { freebusySingle } = await host.ask(
    `query ($from: Time!, $to: Time!, $forUser: String!) {
      freebusySingle(from: $from, to: $to, forUser: $forUser) { freebusy { from to } }
    }`,
    { from, to, forUser: denis.email },
  );
  expect(freebusySingle.freebusy.map(toUtc)).toEqual(busy);
});

it('finds what overlaps, and the times of a series', async () => {
  const { events } = await host.ask(`{
    events(from: "2024-03-06T00:00:00+03:00", to: "2024-03-07T00:00:00+03:00", calendars: ["WORK"], buildVirtual: true) {
      uid title recurrenceID
    }
  }`);
  // The uids of seeded events are looked up by title here instead of being written into the test.
  const find = (wanted: string) => events.find(({ title }: { title: string }) => title === wanted);
  const { uid } = find('Созвон с подрядчиком');
  const answer = await host.ask(`{
    intersectingEvents(onlyTimeReserved: true, events: [{ uid: "${uid}", calendar: "WORK" }]) { title }
    seriesByEvent(eventUID: "${find('Планёрка').uid}", calendarUID: "WORK", start: "2024-03-06", end: "2024-03-12") { from to }
    seriesByRRule(
      recurrence: { freq: WEEKLY, weekdays: [{ day: MO }], count: 3 }, start: "2024-03-04T07:00:00Z", end: "2024-04-30T00:00:00Z"
    )
  }`);
  // The outer array has one list for each event asked about, so a single question gives a single
  // inner list.
  expect(answer.intersectingEvents).toEqual([
    [{ title: 'Обсуждение макетов' }, { title: 'Проверить смету' }],
  ]);
  // The 9th and 10th are a weekend and have no occurrence. The 12th has none either, since the end
  // date itself is not included.
  expect(answer.seriesByEvent.map(toUtc)).toEqual([
    '06T07:00 – 06T07:30',
    '07T07:00 – 07T07:30',
    '08T07:00 – 08T07:30',
    '11T07:00 – 11T07:30',
  ]);
  // The count ends the series on 18 March, the third Monday, although the window stays open until
  // the end of April.
  expect(answer.seriesByRRule).toEqual(['04', '11', '18'].map((day) => `2024-03-${day}T07:00:00.000Z`));
});

// The call at 01:30 in Moscow on 4 June is 22:30 UTC on 3 June. Days of full-day events are given
// as UTC midnights, so comparing the raw instants would match the call with MONDAY. The right
// answer needs the full days read as days in the person's own zone.
it('finds on the day of a call at night what takes that day, not the day before', async () => {
  const create = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid calendar { uid } } }';
  const events = [
    { uid: 'MONDAY', fullDay: true, from: '2024-06-03T00:00:00Z', to: '2024-06-04T00:00:00Z' },
    { uid: 'TUESDAY', fullDay: true, from: '2024-06-04T00:00:00Z', to: '2024-06-05T00:00:00Z' },
    { uid: 'NIGHT', from: '2024-06-04T01:30:00+03:00', to: '2024-06-04T02:00:00+03:00' },
  ];
  // An event is addressed by its uid and its calendar together. The mutation names no calendar, so
  // the one that the server picked is remembered here.
  const calendars = new Map<string, string>();
  for (const event of events) {
    const { createEvent } = await host.ask(create, { event: { title: '', description: '', ...event } });
    calendars.set(event.uid, createEvent.calendar.uid);
  }
  const find = async (uid: string) => {
    const { intersectingEvents } = await host.ask(
      'query ($uri: EventURI!) { intersectingEvents(onlyTimeReserved: true, events: [$uri]) { uid } }',
      { uri: { uid, calendar: calendars.get(uid) } },
    );
    // Keeps the three events made above, so that seeded events falling on the same days cannot
    // disturb the result.
    return intersectingEvents[0]
      .map((event: { uid: string }) => event.uid)
      .filter((id: string) => calendars.has(id));
  };
  expect(await find('NIGHT')).toEqual(['TUESDAY']);
  expect(await find('TUESDAY')).toEqual(['NIGHT']);
  // MONDAY ends at the midnight where TUESDAY begins, and touching is not overlapping.
  expect(await find('MONDAY')).toEqual([]);
});

it('imports a calendar by its link, or says why it cannot', async () => {
  const check = (url: string) =>
    host.ask('query ($url: String!) { checkValidityForExternalCalendarURL(url: $url) }', { url });
  // The two refusals differ: this address answers 404, while the next one answers successfully but
  // with HTML.
  await expect(check(`${filesUrl}/gone.ics`)).rejects.toThrow('cannot get remote file');
  await expect(check(`${filesUrl}/page.ics`)).rejects.toThrow('the file is not a valid ics');
  const url = `${filesUrl}/timetable.ics`;
  expect(await check(url)).toEqual({ checkValidityForExternalCalendarURL: true });

  const input = { uid: 'SCHOOL', title: 'School', description: '', reminders: [], sortWeight: 1 };
  // The import gives data and an error at once. askFully returns both, where ask would throw on
  // the error and lose the data.
  const { data, errors } = await host.askFully(
    `mutation ($sync: CalendarSyncInput!, $input: CalendarInput!) {
      createSyncedCalendar(sync: $sync, calendar: $input) { type access sync { URL } }
    }`,
    { sync: { URL: url }, input },
  );
  // The unreadable one is the event without a start. The event without a UID is still imported, as
  // the list below shows.
  expect(errors?.map(({ message }) => message)).toEqual(['1 events cannot be read']);
  expect(data?.createSyncedCalendar).toEqual({ type: 'LOCKED', access: 'READ', sync: { URL: url } });
  const { events } = await host.ask(`{
    events(from: "2024-03-04T00:00:00Z", to: "2024-03-14T00:00:00Z", calendars: ["SCHOOL"], buildVirtual: true) {
      title from to fullDay
    }
  }`);
  // Berlin is one hour ahead of UTC in this file, so 10:00 becomes 09:00. The 6th is missing
  // because of its EXDATE, and the 11th because its occurrence now stands on the 12th. An event
  // with a start but no end gets both ends equal.
  expect(
    events.map((event: { title: string; from: string; to: string }) => `${toUtc(event)} ${event.title}`),
  ).toEqual([
    '04T09:00 – 04T10:00 Class',
    '05T10:00 – 05T10:00 Without an id',
    '08T00:00 – 10T00:00 Trip',
    '12T11:00 – 12T12:00 Moved',
    '13T09:00 – 13T10:00 Class',
  ]);
  // The same link passed this check before the import, so the order matters: a link already
  // imported is refused.
  await expect(check(url)).rejects.toThrow('external_calendar already exists');
});

it('offers public calendars, also as files', async () => {
  const count = async (extendedList: boolean) =>
    (await host.ask(`{ publicCalendars(extendedList: ${extendedList}) { uid catalogPath } }`)).publicCalendars
      .length;
  expect(await count(true)).toBeGreaterThan(await count(false));
  const subscribe = 'mutation { subscribeToPublicCalendar(uid: "PUBLIC-SKY") { uid type status } }';
  const { subscribeToPublicCalendar } = await host.ask(subscribe);
  expect(subscribeToPublicCalendar).toEqual({ uid: 'PUBLIC-SKY', type: 'HOLIDAYS', status: 'ACCEPTED' });
  const { events } = await host.ask(`{
    events(from: "2024-03-20T00:00:00Z", to: "2024-03-21T00:00:00Z", calendars: ["PUBLIC-SKY"], buildVirtual: true) { title }
  }`);
  expect(events).toEqual([{ title: 'Весеннее равноденствие' }]);
  // This request carries no token or address of a user, and the public calendar is served all the
  // same.
  const file = await host.app.request('/host/calendars/PUBLIC-SKY.ics');
  expect(await file.text()).toContain('RRULE:FREQ=YEARLY');
});

it('withdraws a link together with those who came by it', async () => {
  // Asks afresh on each call, so every expectation sees the state after the mutation before it.
  const read = async () =>
    (
      await host.ask(
        '{ calendar(uid: "WORK") { publicAccessToken sharingToken { token } attendees { inviteType } } }',
      )
    ).calendar;
  // Guards the later check: without such an attendee at the start, finding none afterwards would
  // prove nothing.
  expect((await read()).attendees).toContainEqual({ inviteType: 'TOKEN' });
  await host.ask(
    'mutation { updateCalendar(uid: "WORK", calendar: { sharingToken: { token: "", access: READ } }) { uid } }',
  );
  expect(await read()).toMatchObject({ sharingToken: null });
  expect((await read()).attendees).not.toContainEqual({ inviteType: 'TOKEN' });

  // The public token is separate from the sharing token: it is created and deleted by its own
  // mutations and read from another field.
  const { createPublicToken } = await host.ask('mutation { createPublicToken(uid: "WORK") { token } }');
  expect((await read()).publicAccessToken).toBe(createPublicToken.token);
  await host.ask('mutation { deletePublicToken(uid: "WORK") }');
  expect((await read()).publicAccessToken).toBeNull();
});

it('gives a new person an account, and everybody their own days', async () => {
  const newcomer = { email: 'new@korvalo.example' };
  const user = '{ user { email tutorial timezone { name offset } } }';
  // The error type lies in the extensions, which ask would drop when it turns the error into an
  // exception.
  const { errors } = await host.askFully(user, {}, newcomer);
  expect(errors).toMatchObject([{ message: 'user not exists', extensions: { type: 'user_not_exists' } }]);
  await host.ask('mutation { createUser { email } }', {}, newcomer);
  expect(await host.ask(user, {}, newcomer)).toMatchObject({
    user: { ...newcomer, tutorial: 'START_SCREEN' },
  });

  const update = `mutation ($update: UserUpdateInput!) { updateUser(update: $update) { tutorial timezone { name offset } } }`;
  await host.ask(
    update,
    { update: { tutorial: 'COMPLETED', timezone: 'Asia/Kolkata', regionID: 7 } },
    newcomer,
  );
  // The offset is in seconds: 5.5 hours times 3600 is 19,800.
  expect((await host.ask(user, {}, newcomer)).user).toMatchObject({
    tutorial: 'COMPLETED',
    timezone: { name: 'Asia/Kolkata', offset: 19_800 },
  });
  await expect(host.ask(update, { update: { timezone: 'Mars/Base' } }, newcomer)).rejects.toThrow(
    'unknown timezone',
  );
  const event = {
    uid: 'T',
    title: '',
    description: '',
    from: '2024-03-07T06:00:00Z',
    to: '2024-03-07T07:00:00Z',
  };
  const create = 'mutation ($event: EventInput!) { createEvent(event: $event) { from } }';
  // Times are answered in the zone of the person who asks, so 06:00 UTC comes back as 11:30 with
  // +05:30. This depends on the zone set by the update above.
  expect(await host.ask(create, { event }, newcomer)).toEqual({
    createEvent: { from: '2024-03-07T11:30:00+05:30' },
  });
});

it('opens the one event that a letter names without signing in', async () => {
  const { events } = await host.ask(
    '{ events(from: "2024-03-06", to: "2024-03-07", calendars: ["WORK"]) { title ampToken } }',
  );
  const { title, ampToken } = events[0];
  // Goes to the app directly, since host.request would add the bearer token and the address of the
  // signed-in user. The token is encoded because it travels in the query string.
  const askAnonymously = async (query: string) => {
    const path = `/host/api/calendar/graphql?ampToken=${encodeURIComponent(ampToken)}`;
    return (await host.app.request(path, { method: 'POST', body: JSON.stringify({ query }) })).json();
  };
  expect(await askAnonymously('{ ampEvent { title } }')).toEqual({ data: { ampEvent: { title } } });
  // The same token opens nothing beyond its event, so a question about the user counts as not
  // signed in.
  expect((await askAnonymously('{ user { email } }')).errors).toMatchObject([{ message: 'no_auth' }]);
});

it('refuses tokens, forgets the user and lets links expire when told so', async () => {
  expect((await host.request('{ noop }', {}, { token: 'main.other' })).status).toBe(403);
  // With times set to 1 a fault is spent on one request, so the next question is answered
  // normally.
  await host.control('faults', { kind: 'refused-token', value: 'no_auth', times: 1 });
  expect(await host.askFully('{ noop }')).toMatchObject({ errors: [{ message: 'no_auth' }] });

  // The operation name is sent along because the fault below is aimed at requests by that name.
  const askUser = () =>
    host.askFully('query UserQuery { user { email } }', {}, { operationName: 'UserQuery' });
  await host.control('faults', { request: 'UserQuery', kind: 'no-account' });
  expect(await askUser()).toMatchObject({ errors: [{ message: 'user not exists' }] });
  await host.ask('mutation { createUser { email } }');
  expect(await askUser()).toEqual({ data: { user: { email: host.user } } });
  await host.control('faults', { kind: 'no-user', times: 1 });
  // Here the user is null and there is no error, unlike the missing account above, which is
  // reported as one.
  expect(await askUser()).toEqual({ data: { user: null } });
  const value = { message: 'partial', type: 'partial', partial: true };
  await host.control('faults', { kind: 'graphql-error', value, times: 1 });
  const partial = await host.request('{ noop }');
  // The length of the answer as it was would cut this one off.
  expect(partial.headers.get('content-length')).toBeNull();
  expect(await partial.json()).toMatchObject({ data: { noop: true }, errors: [{ message: 'partial' }] });

  await host.control('faults', { kind: 'expired-links', value: -60, times: 1 });
  const links = '{ clickerLinksMobile(links: ["https://example.org/?a=1&b=2"]) { original clickerLink } }';
  // Asks for a new link each time. The fault covers the first one, which is expired when opened,
  // and the second one works.
  const open = async () => {
    const [{ clickerLink }] = (await host.ask(links)).clickerLinksMobile;
    return host.app.request(clickerLink);
  };
  expect((await open()).status).toBe(410);
  // The ampersand of the address is escaped because it stands inside an HTML attribute.
  expect(await (await open()).text()).toContain('href="https://example.org/?a=1&amp;b=2"');
});

it('lets others act while the page is open', async () => {
  // Reads the stored state through the control route, where it is keyed by email address.
  const listTitles = async () => {
    const state = await (await host.app.request('/host/control/calendar')).json();
    return state[host.user].events.map(({ title }: { title: string }) => title);
  };
  await host.control('calendar/play/invite');
  expect(await listTitles()).toContain('Срочный разговор');
  for (const part of ['create', 'move', 'delete', 'share', 'withdraw', 'answer']) {
    expect(await host.control(`calendar/play/${part}`)).toEqual({});
  }
  const query = 'mutation { updateCalendar(uid: "VACATIONS", calendar: { title: "Holidays" }) { uid } }';
  // Runs the mutation as another person, whose change must then show in the calendars of the
  // signed-in user.
  await host.control(`calendar/as/${denis.email}`, { query });
  const { calendars } = await host.ask('{ calendars(onlyAccepted: false) { title owner { email } } }');
  expect(calendars).toContainEqual({ title: 'Holidays', owner: { email: denis.email } });
  expect(calendars).toContainEqual({ title: 'Общие дела', owner: { email: oleg.email } });
  expect(calendars).not.toContainEqual({ title: 'Команда', owner: { email: oleg.email } });
});
