/*
 * Runs the built calendar server as a separate process and talks to it over HTTP, to check its
 * answers, its data after a kill and its hold on the data directory. One server and one temporary
 * directory serve all tests; a test that ends the server starts another on the same directory and
 * stores it in the shared variable, through which the helpers find its address. The tests
 * therefore run in the order written, and each leaves a running server behind for the next one or
 * for the final cleanup.
 */
import { execFile } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { colleagues } from './seed/people';
import { readPageDocuments } from './testing/page-documents';
import { buildTestServer, endServer, type ServerProcess, startServer } from './testing/server-process';

/**
 * The promise rejects when the program exits with a code other than 0, and the error carries code
 * and stderr; the test of refused starts relies on both.
 */
const execFileAsync = promisify(execFile);
/**
 * Kept for the whole run, since the later tests check what a new process finds in it.
 */
const directory = mkdtempSync(join(tmpdir(), 'calendar-server-'));

/**
 * Path of the built program. One test also passes it as DATA_DIR, being a file where a directory
 * is wanted.
 */
let main: string;
/**
 * Replaced at each restart. The helpers read server.url when they are called, so they reach the
 * new process even if its port differs.
 */
let server: ServerProcess;

beforeAll(async () => {
  main = await buildTestServer();
  server = await startServer(main, directory);
}, 120_000);

afterAll(async () => {
  // The process has to be gone before its directory is removed, or it could still be writing
  // there.
  await endServer(server);
  rmSync(directory, { recursive: true });
});

/**
 * Does not look at the HTTP status: a refusal shows only in the parsed body, so callers have to
 * check what they get.
 */
async function post(path: string, body: object, headers: Record<string, string> = {}) {
  const response = await fetch(`${server.url}${path}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });
  return response.json();
}

async function signIn(): Promise<{ authorization: string }> {
  const { token } = await post('/host/control/token', {});
  return { authorization: `Bearer ${token}` };
}

/**
 * Counts hours from now, and negative ones lie in the past. The constants below call it once, as
 * the module loads, so all tests share the same instants.
 */
const inAnHour = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
/**
 * Four days in all, from a day ago to three days ahead, so the event below, which starts in an
 * hour, lies inside.
 */
const interval = { from: inAnHour(-24), to: inAnHour(72) };
/**
 * The base for all events created here; tests spread it and set a uid of their own where they need
 * a separate event.
 */
const event = { uid: 'TEST', title: 'Test', description: '', from: inAnHour(1), to: inAnHour(2) };
const calendar = { uid: 'CLUB', title: 'Club', description: '', reminders: [], sortWeight: 5 };
const { oleg, olga } = colleagues;

/** Written anew for each save, with no more than it needs. */
const builtDocuments: Record<string, string> = {
  UpdateEvent: `mutation UpdateEvent($uri: EventURI!, $oldUri: EventURI!, $newUID: UID!, $recurrenceRange: RecurrenceRange,
      $event: UpdateEventInput!, $remindersInput: UpdateRemindersInput!, $colorInput: UpdateEventColorInput!) {
    split: splitFromFollowing(uri: $oldUri, newUID: $newUID) { uid recurrenceID calendar { uid } }
    appendAttendee0: appendAttendee(uri: $uri, input: { attendee: { email: "${oleg.email}", role: REQUIRED } },
      recurrenceRange: ALL) { email name role status },
    deleteAttendee0: deleteAttendee(uri: $uri, input: { attendee: "${oleg.email}" }, recurrenceRange: ALL) { email }
    reminders: updateReminders(input: $remindersInput) { type interval }
    EventColor: updateColor(input: $colorInput)
    event: updateEvent(uri: $uri, recurrenceRange: $recurrenceRange, event: $event) { uid title calendar { uid } }
  }`,
  CreateEvent: `mutation CreateEvent($input: EventInput!) {
    createEvent(event: $input) { uid title from to recurrenceID attendeesCanInvite calendar { uid } }
  }`,
  FetchCalendarsEtags: 'query FetchCalendarsEtags { calendars(onlyAccepted: false) { uid etag } }',
  FetchEventsEtags: `query FetchEventsEtags($from: Time!, $to: Time!, $calendars: [UID!]!) {
    events(from: $from, to: $to, calendars: $calendars, showDeclined: true, buildVirtual: false) {
      uid calendar { uid } recurrenceID updatedAt
    }
  }`,
  FetchEventsByUris:
    'query FetchEventsByUris($uris: [EventURI!]!) { eventsByURIs(uris: $uris) { uid title } }',
  FetchInbox: `query FetchInbox { inbox { events { hasEvents connection(first: 100) {
    pageInfo { hasNextPage hasPreviousPage } edges { cursor node { uid attendeesConnection(first: 2) { edges { cursor } } } }
  } } } }`,
  IntersectingEvents: `query IntersectingEvents($onlyTimeReserved: Boolean!, $events: [EventURI!]!) {
    intersectingEvents(onlyTimeReserved: $onlyTimeReserved, events: $events) { uid title }
  }`,
  clickerLinksMobile:
    'query clickerLinksMobile($links: [String!]!) { clickerLinksMobile(links: $links) { original clickerLink } }',
  seriesByEventQuery: `query seriesByEventQuery($start: Time!, $end: Time!, $eventUID: UID!, $calendarUID: UID!) {
    seriesByEvent(start: $start, end: $end, eventUID: $eventUID, calendarUID: $calendarUID) { from to }
  }`,
  seriesByRRuleQuery: `query seriesByRRuleQuery($start: Time!, $end: Time!, $recurrence: RecurrenceInput!) {
    seriesByRRule(start: $start, end: $end, recurrence: $recurrence)
  }`,
  publicCalendars: `query publicCalendars($extendedList: Boolean) {
    publicCalendars(extendedList: $extendedList) { uid title color image catalogPath }
  }`,
  TutorialUpdate: `mutation TutorialUpdate($tutorial: TutorialState) {
    subscribeToPublicCalendar0: subscribeToPublicCalendar(uid: "PUBLIC-SKY") { uid title },
    subscribeToPublicCalendar1: subscribeToPublicCalendar(uid: "PUBLIC-FILMS") { uid title }
    deleteCalendar0: deleteCalendar(uid: "PUBLIC-SKY")
    updateUser(update: { tutorial: $tutorial }) { tutorial }
  }`,
  UpdateUserTimezone: `mutation UpdateUserTimezone($regionID: Int, $timezone: Timezone) {
    updateUser(update: { regionID: $regionID, timezone: $timezone }) { timezone { name offset regionID } }
  }`,
  UpdateCalendarAttendees: `mutation UpdateCalendarAttendees {
    addAttendee0: appendCalendarAttendee(uid: "CLUB", attendee: { email: "${olga.email}", access: READ }) { user { email } },
    changeAttendee0: changeCalendarAttendee(uid: "CLUB", attendee: { email: "${olga.email}", access: WRITE }) { user { email } }
    deleteAttendee0: deleteCalendarAttendee(uid: "CLUB", attendee: "${olga.email}") { user { email } }
  }`,
  ReactCalendarMutation:
    'mutation ReactCalendarMutation { reactCalendar0: reactCalendar(input: { uid: "VACATIONS", status: ACCEPT }) { uid } }',
  CreatePublicToken: 'mutation CreatePublicToken($uid: UID!) { createPublicToken(uid: $uid) { token } }',
  DeletePublicToken: 'mutation DeletePublicToken($uid: UID!) { deletePublicToken(uid: $uid) }',
  CreateCallLink:
    'mutation CreateCallLink($input: CallLinkInput!) { createCallLink(input: $input) { link numericID pin } }',
  Congratulation: `query Congratulation($name: String!, $length: String!, $userContext: String!, $holiday: String!) {
    congratulation(name: $name, length: $length, userContext: $userContext, holiday: $holiday)
  }`,
};

it('answers every operation that the page sends', async () => {
  const headers = await signIn();
  // Later entries of a Map win, so a document written above replaces one of the same name read
  // from the page.
  const documents = new Map([...readPageDocuments(), ...Object.entries(builtDocuments)]);
  // A letter's event is asked for without a token, and no screen proposes other times.
  for (const name of ['AmpEvent', 'CreateSuggestEventTime']) documents.delete(name);

  const { data } = await post(
    '/host/api/calendar/graphql',
    { query: '{ user { defaultCalendar email } }' },
    headers,
  );
  const { defaultCalendar: home, email } = data.user;
  const uri = { uid: 'TEST', calendar: home };
  // Points at the first time of the daily series, which is created from the same event and so
  // starts at event.from. UpdateEvent splits the series there.
  const series = { uid: 'SERIES', calendar: home, recurrenceID: event.from };
  // Exists only once the split in UpdateEvent has run. Root fields of a GraphQL mutation are
  // executed one after another, so the fields after the split can already address it.
  const second = { uid: 'SECOND', calendar: home };
  // Shared by several operations, though not each of them declares all four variables; GraphQL
  // disregards the undeclared ones.
  const eventUri = { eventUID: 'TEST', calendarUID: home, firstAttendees: 3, descType: 'HTML' };
  const attendee = { email: oleg.email, role: 'REQUIRED' };
  const descType = 'HTML';

  // In this order each finds what it needs.
  const calls: [name: string, variables?: object, expected?: object][] = [
    ['UserQuery', {}, { user: { email, tutorial: 'COMPLETED' } }],
    ['CreateUser', {}, { createUser: { email } }],
    [
      'TutorialUpdate',
      { tutorial: 'COMPLETED' },
      { deleteCalendar0: true, updateUser: { tutorial: 'COMPLETED' } },
    ],
    ['UpdateUserTimezone', { regionID: 1, timezone: 'Europe/Moscow' }],
    ['HolidaysQuery', { from: '2026-01-01', to: '2026-01-02' }, { holidays: [{}, { date: '2026-01-02' }] }],
    ['CreateEvent', { input: event }, { createEvent: { uid: 'TEST', calendar: { uid: home } } }],
    ['CreateEvent', { input: { ...event, uid: 'SERIES', recurrence: { freq: 'DAILY' } } }],
    ['FetchEvents', { ...interval, firstAttendees: 0, 'Calendar-Prefetch': 1, descType }],
    ['FetchEventsLite', { ...interval, first: 2, descType }, { events: [{}, {}] }],
    ['FetchEvent', eventUri, { event: { title: 'Test', isOrganizer: true, hasConfrooms: false } }],
    ['FetchAttendeesEvent', eventUri, { event: { attendeesConnection: { edges: [{ cursor: email }] } } }],
    ['FetchEventsEtags', { ...interval, calendars: [home] }],
    ['FetchEventsByUris', { uris: [uri, { ...uri, uid: 'GONE' }] }, { eventsByURIs: [{ uid: 'TEST' }] }],
    ['IntersectingEvents', { onlyTimeReserved: false, events: [uri] }],
    [
      'FreebusyQuery',
      { ...interval, forUsers: [email], excludeUID: 'TEST' },
      { freebusy: [{ user: email }] },
    ],
    ['seriesByEventQuery', { ...eventUri, start: interval.from, end: interval.to }, { seriesByEvent: [{}] }],
    ['seriesByRRuleQuery', { start: event.from, end: interval.to, recurrence: { freq: 'DAILY' } }],
    [
      'UpdateEvent',
      {
        uri: second,
        oldUri: series,
        newUID: 'SECOND',
        recurrenceRange: 'ALL',
        event: { title: 'Later', confrooms: [], descType },
        remindersInput: { event: 'SECOND', calendar: home, reminders: [{ type: 'email', interval: 0 }] },
        colorInput: { eventURI: second, color: 'G01' },
        calendarInput: null,
      },
      { EventColor: 'G01', event: { title: 'Later' }, deleteAttendee0: [{ email }] },
    ],
    ['UpdateEventNote', { uri, event: { note: { uid: 'N' } } }, { updateEvent: { note: { uid: 'N' } } }],
    ['UpdateReminders', { input: { event: 'TEST', calendar: home, reminders: [] } }, { updateReminders: [] }],
    ['AppendAttendee', { uri, input: { attendee } }, { appendAttendee: [{}, { email: oleg.email }] }],
    ['ReInviteAttendee', { uri, input: { attendee: { email: oleg.email } } }],
    ['ReactEvent', { input: { ...uri, status: 'TENTATIVE' } }, { reactEvent: { status: 'TENTATIVE' } }],
    ['DeleteEvent', { event: uri }, { deleteEvent: { uid: 'TEST', recurrenceID: null } }],
    ['ComplaintSpam', { event: second }, { complaintSpam: second }],
    ['FetchInbox', { firstAttendees: 2 }, { inbox: { events: { hasEvents: true } } }],
    ['CreateCalendar', { input: calendar }, { createCalendar: { attendees: [{ user: { email } }] } }],
    ['Calendar', { uid: 'CLUB' }, { calendar: { title: 'Club' } }],
    ['UpdateCalendar', { uid: 'CLUB', calendar: { title: 'Pub' } }, { updateCalendar: { title: 'Pub' } }],
    ['UpdateCalendarAttendees', {}, { changeAttendee0: [{}, {}], deleteAttendee0: [{}] }],
    ['CalendarsListQuery'],
    ['CalendarsQuery'],
    ['FetchCalendarsEtags'],
    ['CreatePublicToken', { uid: 'CLUB' }],
    ['DeletePublicToken', { uid: 'CLUB' }, { deletePublicToken: true }],
    ['DeleteCalendar', { uid: 'CLUB' }, { deleteCalendar: true }],
    ['ReactCalendarMutation', {}, { reactCalendar0: { uid: 'VACATIONS' } }],
    ['publicCalendars', { extendedList: true }],
    ['clickerLinksMobile', { links: ['https://example.org'] }],
    ['CreateCallLink', { input: { type: 'zuntal' } }],
    ['Congratulation', { name: 'Анна', length: 'short', userContext: 'удачи', holiday: 'Новый год' }],
  ];

  // One at a time, as later calls build on earlier ones: TEST is created before it is fetched, and
  // CLUB is deleted only after its attendees and its token have been dealt with.
  for (const [operationName, variables = {}, expected = {}] of calls) {
    const query = documents.get(operationName);
    const answer = await post('/host/api/calendar/graphql', { operationName, query, variables }, headers);
    // The name stands on both sides so that a failure prints the operation concerned.
    // toMatchObject tolerates extra fields, but arrays must be equally long: [{}] demands exactly
    // one element, whatever it holds. An omitted expectation asks only that data be an object.
    expect({ operationName, ...answer }).toMatchObject({ operationName, data: expected });
    // Needs a check of its own, because the match above would pass with errors standing beside the
    // data.
    expect({ operationName, errors: answer.errors }).toEqual({ operationName, errors: undefined });
    // A nullable field that fails comes back as null in GraphQL. This looks at the top level of
    // the answer only, not at nulls deeper down.
    expect(Object.values(answer.data)).not.toContain(null);
  }
  // A new document needs a call of its own above; only a guest who has accepted could take over an event.
  const called = new Set(calls.map(([name]) => name));
  // Works in both directions: a document without a call adds its name to the list, and if
  // ChangeOrganizer were no longer among the documents the list would be empty.
  expect([...documents.keys()].filter((name) => !called.has(name))).toEqual(['ChangeOrganizer']);
}, 60_000);

it('loses nothing that it has answered when it is killed in the middle of writing', async () => {
  // Holds the uids whose answer has arrived. An event that was being written at the kill is not
  // among them, so the test demands nothing of it.
  const answered: string[] = [];
  const write = async (writer: number) => {
    const headers = await signIn();
    // Has no exit of its own: the loop ends when a request throws because the server is gone.
    for (let count = 0; ; count += 1) {
      const uid = `KILLED-${writer}-${count}`;
      // With a guest, each save concerns a second person as well, whose events are checked below
      // too.
      const attendees = [{ email: oleg.email, role: 'REQUIRED' }];
      const query = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }';
      const variables = { event: { ...event, uid, attendees } };
      const { data } = await post('/host/api/calendar/graphql', { query, variables }, headers);
      answered.push(data.createEvent.uid);
    }
  };
  // The rejection is how a writer is expected to end. It is caught right here, so that it does not
  // count as unhandled while the test is still waiting elsewhere.
  const writers = [1, 2, 3].map((writer) => write(writer).catch(() => undefined));
  // Looks every 5 ms until 20 events are confirmed. The three writers carry on meanwhile, so
  // requests are under way when the kill comes.
  while (answered.length < 20) await new Promise((resolve) => setTimeout(resolve, 5));
  // SIGKILL cannot be handled by a process, so the server gets no chance to finish or flush
  // anything.
  await endServer(server, 'SIGKILL');
  // All writers must have stopped before the restart: post uses the current server.url, so one
  // still looping would go on writing to the new server.
  await Promise.all(writers);

  server = await startServer(main, directory);
  const state = await (await fetch(`${server.url}/host/control/calendar`)).json();
  const { email } = await post('/host/control/token', {});
  // The state is keyed by e-mail, and each event must be there for both the organizer and the
  // guest.
  for (const person of [email, oleg.email]) {
    const kept = new Set(state[person].events.map(({ uid }: { uid: string }) => uid));
    // Compares the missing uids with an empty list instead of counting, so a failure names the
    // lost events.
    expect(answered.filter((uid) => !kept.has(uid))).toEqual([]);
  }
}, 60_000);

it('keeps its data from a second server until it has ended', async () => {
  const countEvents = async (title: string) => {
    const { email } = await post('/host/control/token', {});
    const state = await (await fetch(`${server.url}/host/control/calendar`)).json();
    return state[email].events.filter((kept: { title: string }) => kept.title === title).length;
  };
  const query = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }';
  const variables = { event: { ...event, uid: 'KEPT', title: 'Kept' } };
  await post('/host/api/calendar/graphql', { query, variables }, await signIn());

  const { port } = new URL(server.url);
  const isInUse = `The data in ${directory} is in use by the calendar at http://localhost:${port}/host/`;
  // Starts a second server and expects it to exit with code 1. The dot in the pattern does not
  // match a line break, so stderr must be a single line that begins with the reason. The flag
  // --fresh makes the check stricter: a start that is refused must not have wiped the data first.
  const refuses = async (reason: string, env: NodeJS.ProcessEnv) => {
    // The given env is spread last, so a case can put its own DATA_DIR in place of the shared
    // directory.
    const second = execFileAsync(process.execPath, [main, '--fresh'], {
      env: { ...process.env, DATA_DIR: directory, ...env },
    });
    await expect(second).rejects.toMatchObject({
      code: 1,
      stderr: expect.stringMatching(new RegExp(`^${reason}.*\\n$`)),
    });
  };
  // Four starts at once, each with its own cause. In the first, both port and directory are
  // occupied, and the directory must be the one reported. Port 0 lets the system pick a free one,
  // which leaves the directory as the sole reason in the second and the fourth. The third has a
  // directory of its own and fails on the port alone.
  await Promise.all([
    refuses(isInUse, { PORT: port }),
    refuses(isInUse, { PORT: '0' }),
    refuses(`Port ${port} is taken`, { PORT: port, DATA_DIR: `${directory}/elsewhere` }),
    refuses(`No data can be kept in ${main}`, { PORT: '0', DATA_DIR: main }),
  ]);

  // After the machine has started anew, other programs may have the numbers of those that were ended then.
  await endServer(server, 'SIGKILL');
  const ownerFile = join(directory, 'owner.json');
  const owner = JSON.parse(readFileSync(ownerFile, 'utf8'));
  // The parent of the test process is certainly running but is not the calendar, so a number that
  // belongs to a live process must not be enough to keep the server from starting. The other
  // fields of the file stay as the killed server left them.
  writeFileSync(ownerFile, JSON.stringify({ ...owner, pid: process.ppid }));
  // The database has an owner file of its own, which holds nothing but the number and gets the
  // same foreign one.
  writeFileSync(join(directory, 'main/calendar/native.sqlite.owner'), String(process.ppid));
  server = await startServer(main, directory);
  // One event proves two things: it outlived the kill, and none of the refused starts with --fresh
  // removed it.
  expect(await countEvents('Kept')).toBe(1);

  await endServer(server);
  // The first server has ended by now, so the same flag that was refused above takes effect, and
  // the event must be gone.
  server = await startServer(main, directory, { args: ['--fresh'] });
  expect(await countEvents('Kept')).toBe(0);
}, 120_000);
