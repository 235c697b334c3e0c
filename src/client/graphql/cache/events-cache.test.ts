/*
 * Writes lists of events into a fresh cache and reads them back, to pin down what the `events`
 * field keeps, drops, hides or leaves to the network. `openCache` loads the modules anew under the
 * given flags and hands out `answer` for writing and `read` for the uids shown. An empty list
 * means that nothing is there, while null means that the cache cannot tell. Most times are built
 * on the device's clock, and reports of broken intervals are gathered in `reports`, which begins
 * empty for each test.
 */
import { gql } from '@apollo/client/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before any test's time runs: each loads the modules afresh.
import './create-cache';
import './remove-cached-events';

/**
 * Asks for what the read policy filters by: times, `fullDay`, `status`, `isDeleted` and the
 * calendar's uid. The policy takes `showDeclined` from the variables, so the variable has to have
 * that name.
 */
const ListEvents = gql`
  query ListEvents($from: Time!, $to: Time!, $calendars: [UID!], $showDeclined: Boolean, $first: Int) {
    events(from: $from, to: $to, calendars: $calendars, showDeclined: $showDeclined, first: $first) {
      uid
      title
      from
      to
      fullDay
      recurrenceID
      status
      isDeleted
      calendar {
        uid
      }
    }
  }
`;

interface Variables {
  from: string;
  to: string;
  calendars?: string[];
  showDeclined?: boolean;
  first?: number;
}

const ownTimezone = process.env.TZ;
let reports: unknown[];

beforeEach(() => {
  reports = [];
  const sendImmediately = (_name: string, params: unknown) => reports.push(params);
  // Stands in for the global logger. Only the parameters of `sendImmediately` are kept, as that is
  // how the policy reports an interval it cannot use.
  vi.stubGlobal('vexor', { send: () => undefined, sendImmediately });
});

afterEach(() => {
  vi.unstubAllGlobals();
  // Assigning undefined to an environment variable would store the text "undefined", so a zone
  // that was not set has to be deleted.
  if (ownTimezone === undefined) delete process.env.TZ;
  else process.env.TZ = ownTimezone;
});

async function openCache(flags = {}) {
  // One load for all three modules, so that `numberAnswer` and the cache work with the same flags
  // and module state.
  const { createCache, numberAnswer, removeCachedEvents } = await loadWithFlags(flags, async () => ({
    ...(await import('./answer-order')),
    ...(await import('./create-cache')),
    ...(await import('./remove-cached-events')),
  }));
  const cache = createCache();
  return {
    cache,
    numberAnswer,
    removeCachedEvents,
    answer: (variables: Variables, events: object[]) =>
      cache.writeQuery({ query: ListEvents, variables, data: { events } }),
    /** Null when the network has to answer. */
    read(variables: Variables): string[] | null {
      const data = cache.readQuery<{ events: { uid: string }[] }>({ query: ListEvents, variables });
      return data?.events.map(({ uid }) => uid) ?? null;
    },
  };
}

/** A day of December, from midnight to the last millisecond, on the device's clock. */
function day(first: number, last = first): Variables {
  // The next day begins one millisecond after this end, which is just close enough for two fetched
  // intervals to be joined.
  return {
    from: new Date(2026, 11, first).toISOString(),
    to: new Date(2026, 11, last, 23, 59, 59, 999).toISOString(),
  };
}

/**
 * An hour from ten o'clock on that date. With no recurrenceID its cache id is the uid and the
 * calendar, such as `a/own`; `changes` come last and win.
 */
function createEvent(uid: string, date: number, changes: object = {}) {
  return {
    __typename: 'Event',
    uid,
    title: uid,
    from: new Date(2026, 11, date, 10).toISOString(),
    to: new Date(2026, 11, date, 11).toISOString(),
    fullDay: false,
    recurrenceID: null,
    status: 'ACCEPTED',
    isDeleted: false,
    calendar: { __typename: 'Calendar', uid: 'own' },
    ...changes,
  };
}

const sharedCalendar = { calendar: { __typename: 'Calendar', uid: 'shared' } };

it('puts right what an answer covers and keeps the rest', async () => {
  const { answer, read } = await openCache();
  answer(day(1, 7), [
    createEvent('a', 1),
    createEvent('b', 2),
    createEvent('c', 7),
    createEvent('s', 2, sharedCalendar),
  ]);
  // Covers 2 and 3 December of one calendar. So `b` goes, being covered but not answered; `s`
  // stays for its calendar, `a` and `c` for their dates.
  answer({ ...day(2, 3), calendars: ['own'] }, [createEvent('new', 3)]);
  expect(read(day(1, 7))).toEqual(['new', 'a', 'c', 's']);
  expect(read({ ...day(1, 7), calendars: ['shared'] })).toEqual(['s']);
  // The same answer again makes no copies.
  answer(day(1, 7), [createEvent('c', 7), createEvent('a', 1)]);
  expect(read(day(1, 7))).toEqual(['c', 'a']);
});

it('answers what it knows, and nothing only for a time that was asked for', async () => {
  const { answer, read } = await openCache();
  expect(read(day(1))).toBeNull();
  answer(day(1, 2), [createEvent('a', 1)]);
  // Only 1 and 2 December are fetched. The second is known to be empty; 1 to 3 is not fetched
  // whole, but `a` is found and shown; the other two have neither events nor a full answer.
  expect([read(day(2)), read(day(2, 3)), read(day(1, 3)), read(day(3))]).toEqual([[], null, ['a'], null]);
  answer(day(3), []);
  // Days that follow each other make one interval.
  expect(read(day(2, 3))).toEqual([]);
});

it('does not take an answer for some calendars for one of all', async () => {
  const { answer, read } = await openCache();
  const calendars = ['own', 'shared'];
  answer({ ...day(1), calendars }, []);
  // The fetched interval remembers its calendars, and a question is covered only when all of its
  // calendars are among them.
  expect([read({ ...day(1), calendars: ['shared'] }), read({ ...day(1), calendars: ['other'] })]).toEqual([
    [],
    null,
  ]);
  // A question without calendars means all of them, which an answer for two cannot cover.
  expect(read(day(1))).toBeNull();
  answer(day(1), []);
  expect(read({ ...day(1), calendars: ['other'] })).toEqual([]);
});

it('hides declined and deleted events', async () => {
  const { answer, read } = await openCache();
  answer(day(1), [
    createEvent('a', 1),
    createEvent('declined', 1, { status: 'DECLINED' }),
    createEvent('deleted', 1, { isDeleted: true }),
  ]);
  // Both questions read the same entry, as the field is stored without its arguments. Declined
  // events are filtered on reading; deleted ones stay hidden even with `showDeclined`.
  expect(read(day(1))).toEqual(['a']);
  expect(read({ ...day(1), showDeclined: true })).toEqual(['a', 'declined']);
});

it.each([
  ['the setting', { 'max-first-events': 2 }, {}],
  ['the question', {}, { first: 2 }],
])('does not take an answer cut by %s for a complete one', async (_name, flags, limit) => {
  const { answer, read } = await openCache(flags);
  answer(day(1), [createEvent('a', 1)]);
  // Two events at a limit of two may be a cut list. It then removes nothing, so `a` stays behind
  // the new ones, and its interval is not noted: 2 December remains unknown.
  answer({ ...day(1, 2), ...limit }, [createEvent('b', 1), createEvent('c', 1)]);
  expect(read(day(1))).toEqual(['b', 'c', 'a']);
  expect(read(day(2))).toBeNull();
});

it('knows of what a device has told only the days that it holds whole, and prefers what the server was asked later', async () => {
  const { cache, numberAnswer, read } = await openCache();
  const part = { events: [createEvent('a', 1), createEvent('b', 3)] };
  const { from, to } = day(1, 2);
  // The question is for four days, but this answer reaches over the first two only, so just those
  // are noted as fetched. `b` on the third is shown because it is there, not because the day is
  // known.
  numberAnswer({ data: part }, 1, { from: Date.parse(from), to: Date.parse(to) });
  cache.writeQuery({ query: ListEvents, variables: day(1, 4), data: part });
  expect([read(day(2)), read(day(3)), read(day(4))]).toEqual([[], ['b'], null]);
  const whole = { events: [createEvent('c', 4)] };
  // No reach is given this time, so the answer counts for all four days and `a` and `b` make way.
  numberAnswer({ data: whole }, 2);
  cache.writeQuery({ query: ListEvents, variables: day(1, 4), data: whole });
  expect(read(day(1, 4))).toEqual(['c']);
});

it('gives up an answer that does not say what it covers', async () => {
  const { answer, read } = await openCache();
  answer(day(1), [createEvent('a', 1)]);
  // Ends in the wrong order, and then one that is no date: the entry is returned as it was, with
  // neither the event nor an interval added.
  answer({ from: day(2).to, to: day(2).from }, [createEvent('b', 2)]);
  answer({ from: 'soon', to: day(2).to }, [createEvent('b', 2)]);
  expect([read(day(1)), read(day(2))]).toEqual([['a'], null]);
});

it.each(['Pacific/Auckland', 'Europe/Moscow', 'America/New_York', 'Pacific/Honolulu'])(
  'shows full-day events on their own date in %s',
  async (device) => {
    // Set before the dates below are made, since they follow the zone of the process.
    process.env.TZ = device;
    const { answer, read } = await openCache();
    // Runs between midnights in UTC. In Auckland, 13 hours ahead in December, the one of 3
    // December lasts until 13:00 on the 4th, so the clock alone would show it on two days.
    const fullDay = (uid: string, date: number, days = 1) =>
      createEvent(uid, date, {
        fullDay: true,
        from: new Date(Date.UTC(2026, 11, date)).toISOString(),
        to: new Date(Date.UTC(2026, 11, date + days)).toISOString(),
      });
    answer(day(1, 7), [fullDay('first', 3), fullDay('long', 3, 2)]);
    // `long` ends at the UTC midnight that opens 5 December, and an end that only touches a day
    // does not count.
    expect([2, 3, 4, 5].map((date) => read(day(date)))).toEqual([[], ['first', 'long'], ['long'], []]);
    // The next midnight as the end does not open another day.
    expect(read({ from: day(2).from, to: day(3).from })).toEqual([]);
    expect(reports).toEqual([]);
  },
);

it('shows an event without a length on its day, and reports one that ends before it begins', async () => {
  const { answer, read } = await openCache();
  const midnight = day(2).from;
  const noon = new Date(2026, 11, 2, 12).toISOString();
  // `moment` has no length and lies on the first instant of 2 December, so it belongs to that day
  // and not to the one before. `backwards` is no valid interval. `empty day` is valid by the
  // clock, but its two ends fall on the same UTC date, which leaves a full-day event no days.
  answer(day(1, 3), [
    createEvent('moment', 2, { from: midnight, to: midnight }),
    createEvent('backwards', 2, { from: day(2).to, to: midnight }),
    createEvent('empty day', 2, { fullDay: true, from: noon, to: noon }),
  ]);
  expect([read(day(1)), read(day(2))]).toEqual([[], ['moment']]);
  const { from, to } = day(2);
  // Reading 1 December already reports `backwards`, so only the last two reports belong to the
  // second read.
  expect(reports.slice(-2)).toEqual(
    ['backwards/own', 'empty day/own'].map((__ref) => ({
      rlog: 'cache_error_interval',
      rlog_message: { event_ref: { __ref }, input_from: from, input_to: to },
    })),
  );
});

it('opens one event from the list that brought it', async () => {
  const { answer, cache } = await openCache();
  const recurrenceID = '2026-12-01T10:00:00+03:00';
  answer(day(1), [createEvent('a', 1, { recurrenceID, title: '  ' })]);
  // No answer has brought `event` or `calendar` as fields: both have to be found from their
  // arguments among what the list stored.
  const OpenEvent = gql`
    query OpenEvent($uid: UID!, $recurrentID: Time) {
      event(eventUID: $uid, calendarUID: "own", recurrentID: $recurrentID) { uid title }
      calendar(uid: "own") { uid }
    }
  `;
  const open = (variables: object) => cache.readQuery({ query: OpenEvent, variables });
  // The list gave 10:00 at +03:00, and this is the same instant in UTC. Cache ids use the UTC
  // text, so both lead to one event. The blank title is replaced on reading.
  expect(open({ uid: 'a', recurrentID: '2026-12-01T07:00:00.000Z' })).toMatchObject({
    event: { uid: 'a', title: 'Без названия' },
    calendar: { uid: 'own' },
  });
  // Without the occurrence the id is `a/own`, another event that was not stored.
  expect(open({ uid: 'a' })).toBeNull();
});

it('tells every screen about a change, were it made before the server has answered', async () => {
  const { answer, cache, removeCachedEvents } = await openCache();
  answer(day(1, 2), [createEvent('a', 1), createEvent('b', 2), createEvent('s', 2, sharedCalendar)]);
  const shown: string[][] = [];
  // Needs `optimistic`, or changes made in a layer would not reach the callback. Nothing is called
  // at the start, so the first list shown is the one after the first rename.
  cache.watch({
    query: ListEvents,
    variables: day(1, 2),
    optimistic: true,
    callback: ({ result }) => shown.push(result.events.map(({ title }: { title: string }) => title)),
  });
  const rename = (title: string) =>
    cache.writeFragment({
      id: 'a/own',
      fragment: gql`fragment Title on Event { title }`,
      data: { __typename: 'Event', title },
    });
  rename('renamed');
  // The layer covers the stored title without changing it, and so its removal brings "renamed"
  // back.
  cache.recordOptimisticTransaction(() => rename('for now'), 'change');
  cache.removeOptimistic('change');
  // An event holds its calendar as a reference, so the uid takes a second read through it.
  removeCachedEvents(cache, (event, readField) => {
    const calendar = readField<{ __ref: string }>('calendar', event);
    return readField('uid', calendar) === 'shared';
  });
  // The list may still refer to an evicted event, but that one has no times to read any more and
  // is left out.
  cache.evict({ id: 'b/own' });
  expect(shown).toEqual([
    ['renamed', 'b', 's'],
    ['for now', 'b', 's'],
    ['renamed', 'b', 's'],
    ['renamed', 'b'],
    ['renamed'],
  ]);
});

it('names calendars of found events after the setting', async () => {
  const { cache } = await openCache({ 'ml-calendar-title': 'Из писем' });
  const ListCalendars = gql`{ calendars { uid title type isMLCostil } }`;
  // Both calendars come with the same title and type, so `isMLCostil` alone makes the difference
  // on reading.
  const calendar = { __typename: 'Calendar', title: 'Моё', type: 'PERSONAL' };
  cache.writeQuery({
    query: ListCalendars,
    data: {
      calendars: [
        { ...calendar, uid: '1', isMLCostil: true },
        { ...calendar, uid: '2', isMLCostil: false },
      ],
    },
  });
  expect(cache.readQuery({ query: ListCalendars })).toMatchObject({
    calendars: [
      { title: 'Из писем', type: 'ML' },
      { title: 'Моё', type: 'PERSONAL' },
    ],
  });
});

it('keeps the events of a shared calendar without the token that opens it', async () => {
  const { cache } = await openCache();
  const query = gql`query ($from: Time!, $to: Time!, $token: String!) {
    publicEvents(from: $from, to: $to, token: $token) { from }
  }`;
  const publicEvents = [{ from: '2026-12-01T10:00:00Z' }];
  cache.writeQuery({ query, variables: { ...day(1), token: 'sEcReT' }, data: { publicEvents } });
  expect(cache.readQuery({ query, variables: { ...day(1), token: 'sEcReT' } })).toEqual({ publicEvents });
  // The interval still tells entries apart, although the token does not.
  expect(cache.readQuery({ query, variables: { ...day(2), token: 'sEcReT' } })).toBeNull();
  // By default the library writes a field's arguments into its storage key, so the whole extracted
  // text is searched, keys included.
  expect(JSON.stringify(cache.extract())).not.toContain('sEcReT');
});
