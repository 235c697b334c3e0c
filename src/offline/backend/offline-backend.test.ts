/*
 * Exercises the offline backend the way its callers do: with GraphQL text through `ask`, with
 * operations called by name through `rpcCall`, and through the provider that hands out one backend
 * for each login. `ask` gives the bare data and rejects when an operation fails, so the test that
 * needs data and errors side by side calls `executeOperation` itself. Several tests read the
 * stored events from the database as well, because an answer alone does not show what was kept.
 */
import { parse } from 'graphql';
import { beforeEach, expect, it } from 'vitest';
import { createOfflineBackendProvider } from './create-offline-backend-provider';
import type { OfflineBackend } from './offline-backend';
import { openBackend } from './testing/open-backend';
import { makeEventInput } from './testing/open-calendar';

let backend: OfflineBackend;
let ask: Awaited<ReturnType<typeof openBackend>>['ask'];
let email: string;

// All three are replaced together, so `ask` and `email` belong to the same backend that a test
// inspects directly.
beforeEach(async () => {
  ({ backend, ask, email } = await openBackend());
});

const createEvent =
  'mutation ($event: EventInput!) { createEvent(event: $event) { uid calendar { title } } }';

it('answers with the defaults of the schema', async () => {
  // An unanswered calendar makes the default visible: `work` is missing from the plain list and
  // appears only with `onlyAccepted: false`.
  await backend.calendarService.patchCalendar('work', [{ status: 'NEEDS_ACTION' }]);
  expect(await ask('{ calendars { uid } all: calendars(onlyAccepted: false) { uid } noop }')).toEqual({
    calendars: [{ uid: 'home' }, { uid: 'read' }, { uid: 'team' }],
    all: [{ uid: 'home' }, { uid: 'read' }, { uid: 'team' }, { uid: 'work' }],
    noop: true,
  });
  expect(await ask('mutation { noop }')).toEqual({ noop: true });
  expect(await ask('{ user { email features options { isBiz } } }')).toEqual({
    user: { email, features: [], options: { isBiz: false } },
  });
});

it('takes variables as the cache gives them', async () => {
  // The variables carry what a client holds but JSON text would not: a `__typename` inside an
  // input, `Date` objects for the times and a member that is present but undefined. None of them
  // may make the mutation fail.
  const attendees = [{ __typename: 'Attendee', email: 'a@b.cd', role: 'REQUIRED' }];
  const times = { from: new Date('2024-03-04T07:00:00Z'), to: new Date('2024-03-04T08:00:00Z') };
  const event = {
    ...makeEventInput({ calendar: 'work', attendees: [] }),
    ...times,
    attendees,
    call: undefined,
  };
  expect(await ask(createEvent, { event })).toEqual({
    createEvent: { uid: 'E', calendar: { title: 'work' } },
  });
  const answer = await ask(
    '{ event(eventUID: "E", calendarUID: "work") { from attendeesConnection(first: 1) { edges { node { email } } } } }',
  );
  // 07:00 UTC comes back as 10:00 at +03:00. The input names one attendee and two are listed, the
  // user being put first; `first: 1` does not shorten the local list.
  expect(answer).toEqual({
    event: {
      from: '2024-03-04T10:00:00+03:00',
      attendeesConnection: { edges: [{ node: { email } }, { node: { email: 'a@b.cd' } }] },
    },
  });
});

it('does the whole of an operation or nothing of it', async () => {
  await ask(createEvent, { event: makeEventInput({ recurrence: { freq: 'DAILY' } }) });
  const before = await backend.calendarDb.use('event').find();
  // The three fields depend on their order: the split creates the event `N`, which the other two
  // then change.
  const change = (title: string) =>
    ask(
      `mutation ($title: String!) {
        split: splitFromFollowing(uri: { uid: "E", calendar: "home", recurrenceID: "2024-03-06T07:00:00Z" }, newUID: "N") { uid }
        color: updateColor(input: { eventURI: { uid: "N", calendar: "home" }, color: "G03" })
        event: updateEvent(uri: { uid: "N", calendar: "home" }, recurrenceRange: ALL, event: { title: $title }) { title }
      }`,
      { title },
    );
  // 257 characters are too many for a title. The refusal belongs to the last field, so the split
  // and the colour before it have to vanish as well, which the comparison with `before` shows.
  await expect(change('x'.repeat(257))).rejects.toThrow('title is too long');
  expect(await backend.calendarDb.use('event').find()).toEqual(before);
  await change('New');
  const stored = await backend.calendarDb.use('event').find();
  // With an accepted title, both changes reach the new series alone, and `E` keeps its old title.
  expect(stored.map(({ uid, title, color }) => `${uid} ${title} ${color}`)).toEqual([
    'E Meeting ',
    'N New G03',
  ]);
});

it('answers a deletion with what was asked', async () => {
  // The same moment as 07:00 UTC, written with an offset and milliseconds. The answer has to
  // repeat this very text, not another spelling of the time.
  const recurrenceID = '2024-03-05T10:00:00.000+03:00';
  await ask(createEvent, { event: makeEventInput({ recurrence: { freq: 'DAILY' } }) });
  const deletion = (arguments_: string) =>
    ask(`mutation { deleteEvent(event: { uid: "E", calendar: "home" ${arguments_} }) {
      uid recurrenceID recurrenceRange calendar { uid }
    } }`);
  const deleted = { uid: 'E', calendar: { uid: 'home' } };
  expect(await deletion(`recurrenceID: "${recurrenceID}", recurrenceRange: ONE`)).toEqual({
    deleteEvent: { ...deleted, recurrenceID, recurrenceRange: 'ONE' },
  });
  // Members left out of the input come back as null, not as missing ones.
  expect(await deletion('')).toEqual({
    deleteEvent: { ...deleted, recurrenceID: null, recurrenceRange: null },
  });
});

it('has empty answers for what only the server knows', async () => {
  const interval = 'from: "2024-03-04", to: "2024-03-05"';
  expect(
    await ask(`{
      freebusySingle(${interval}, forUser: "a@b.cd") { user freebusy { from } tentative { from } }
      intersectingEvents(onlyTimeReserved: true, events: []) { uid }
      eventInAnyCalendar(eventUID: "E") { uid }
    }`),
  ).toEqual({
    freebusySingle: { user: 'a@b.cd', freebusy: [], tentative: [] },
    intersectingEvents: [],
    eventInAnyCalendar: null,
  });
  // Not every field gets an empty answer: this one is refused, and the error names it.
  await expect(ask('{ publicCalendars { uid } }')).rejects.toThrow('publicCalendars');
});

it('answers each alias, one after the other, and errors where they arise', async () => {
  // The same field is asked for twice on one calendar with opposite answers. Results mixed up
  // under the field's name, or read only after both changes, would show here.
  const { data, errors } = await backend.operations.executeOperation({
    query: parse(`mutation {
      first: reactCalendar(input: { uid: "work", status: ACCEPT }) { status }
      second: reactCalendar(input: { uid: "work", status: DECLINE }) { status }
      third: updateEvent(uri: { uid: "E", calendar: "work" }, event: {}) { uid }
    }`),
  });
  // No event `E` has been created in this test, so the third field fails. Its error carries the
  // path, and the two answers before it remain.
  expect(data).toEqual({ first: { status: 'ACCEPTED' }, second: { status: 'DECLINED' }, third: null });
  expect(errors).toMatchObject([
    {
      message: 'not_found',
      path: ['third'],
      extensions: { type: 'not_found', values: { calendar: 'work' } },
    },
  ]);
});

it('runs named operations for another thread', async () => {
  await backend.rpcCall('writeHolidays', { holidays: [{ kind: 'HOLIDAY', date: '2024-05-01' }] });
  // The second call names the same date, and its kind takes the place of the first one.
  await backend.rpcCall('writeHolidays', { holidays: [{ kind: 'SHORT', date: '2024-05-01' }] });
  const query = parse('{ holidays(from: "2024-05-01", to: "2024-05-01") { kind date } }');
  expect(await backend.rpcCall('executeOperation', { query })).toEqual({
    data: { holidays: [{ kind: 'SHORT', date: '2024-05-01' }] },
  });
  // Whatever arrives, the answer is one that its caller can read.
  for (const broken of [[], [null], [{}], [{ query: null }], [{ query: {} }]])
    expect(await backend.rpcCall('executeOperation', ...broken)).toMatchObject({
      errors: [expect.any(Error)],
    });
  // Plain objects inherit a function of this name, so a careless lookup would find something to
  // call.
  await expect(backend.rpcCall('constructor')).rejects.toThrow('constructor');
});

it('keeps one backend a login, but no failed one', async () => {
  const { init } = backend;
  // The first try fails and the second succeeds; once the list is used up, the fallback serves
  // login `b`. The failure must be forgotten, or the next request for `a` would get it again. The
  // two requests for `a` made at once have to share one backend.
  const tries = [() => Promise.reject(new Error('no database')), () => init];
  const getBackend = createOfflineBackendProvider(() => (tries.shift() ?? (() => init))());
  await expect(getBackend('a')).rejects.toThrow('no database');
  const [first, again, other] = await Promise.all([getBackend('a'), getBackend('a'), getBackend('b')]);
  expect(again).toBe(first);
  expect(other).not.toBe(first);
});
