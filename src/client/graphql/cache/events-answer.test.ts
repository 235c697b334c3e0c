/*
 * Checks the quick way of storing event lists against the library's own. One seed drives a run of
 * list writes, attendee pages and optimistic layers; the run is played on the cache of
 * `createCache` and on a plain `InMemoryCache`, and the answers read after each step have to be
 * equal. The draws do not depend on what a cache answers, so both get the same steps and data. The
 * last test looks directly at which documents are folded and whether an event already read is
 * reused.
 */
import { gql, InMemoryCache } from '@apollo/client/core';
import { relayStylePagination } from '@apollo/client/utilities';
import { expect, it } from 'vitest';
import { FetchEvents, FetchEventsLite } from '../documents';
import { createCache } from './create-cache';
import { foldEventsAnswer } from './events-answer';
import { createTypePolicies } from './type-policies';

type Pick = (count: number) => number;

/**
 * The fragment is on `Event` and has no directives, so its fields can be put in its place and the
 * list is folded. Only parts of organizer and location are asked, which shows whether a shorter
 * answer replaces or joins what is stored.
 */
const Organizers = gql`
  query ($from: Time!, $to: Time!) {
    events(from: $from, to: $to) { ...Key organizer { email } location { description } }
  }
  fragment Key on Event { uid recurrenceID from to calendar { uid } reminders { type } }
`;
/**
 * The alias brings `title` under the name `name`, so this list is not folded and mixes the
 * library's way into the runs.
 */
const Renamed = gql`
  query ($from: Time!, $to: Time!) {
    events(from: $from, to: $to) { uid recurrenceID from to calendar { uid } name: title }
  }
`;
const documents = [FetchEvents, FetchEventsLite, Organizers, Renamed];

/**
 * Day 0 is 1 March in UTC: `at(1, 9)` gives 2027-03-02T09:00:00.000Z.
 */
const at = (day: number, hour = 0) => new Date(Date.UTC(2027, 2, day + 1, hour)).toISOString();
const days = (first: number, count: number) => ({
  from: at(first),
  to: at(first + count),
  firstAttendees: 2,
});

/**
 * Cursors count from `first`, so a page made with 1 begins at C1 and continues after C0.
 */
function makeAttendees(pick: Pick, first = 0) {
  const edges = Array.from({ length: pick(3) }, (_, index) => ({
    __typename: 'EventAttendeesEdge',
    cursor: `C${first + index}`,
    node: {
      __typename: 'EventAttendee',
      user: { __typename: 'PublicUser', name: `Name ${pick(2)}`, email: `${first + index}@example.test` },
      status: 'ACCEPTED',
      role: 'REQUIRED',
      isOrganizer: false,
    },
  }));
  const pageInfo = { __typename: 'AttendeePageInfo', hasNextPage: !pick(2) };
  return { __typename: 'EventAttendeesConnection', edges, pageInfo };
}

/**
 * Has the fields of all the documents at once, including both `title` and `name`, so any of them
 * can be written from it. The uid depends on the day alone: a later list changes the same event.
 */
function makeEvent(pick: Pick, day: number, calendar: object) {
  const empty = 'recurrenceID call color description access inviteMessageInfo inviteMessageAttaches source';
  const more =
    'isVirtual isOrganizer descType customProps attendeesCanInvite updatedAt attendeesCount recurrence';
  const organizer = {
    __typename: 'EventAttendee',
    email: 'a',
    name: `A${pick(2)}`,
    role: null,
    status: null,
  };
  return {
    ...Object.fromEntries(`${empty} ${more}`.split(' ').map((name) => [name, null])),
    __typename: 'Event',
    uid: `E${day}`,
    title: ['', ' One ', 'Two'][pick(3)],
    name: 'Renamed',
    from: at(day, 9),
    to: at(day, 10),
    fullDay: false,
    isDeleted: !pick(8),
    status: pick(8) ? 'ACCEPTED' : 'DECLINED',
    calendar,
    attendeesConnection: pick(6) ? makeAttendees(pick) : null,
    reminders: Array.from({ length: pick(3) }, () => ({
      __typename: 'Reminder',
      type: 'push',
      interval: pick(2),
    })),
    organizer: pick(4) ? organizer : null,
    location: pick(4) ? { __typename: 'Location', description: `Room ${pick(2)}`, geo: null } : null,
    attaches: [],
  };
}

/** The same policies, with every field written and read by the library. */
function createPlainCache(): InMemoryCache {
  // Only the fields of `Event` are replaced. The policy for `events` stays, but here it receives
  // references, as nothing has folded the write.
  const { Event, ...others } = createTypePolicies();
  const fields = {
    title: Event?.fields?.title ?? {},
    attendeesConnection: relayStylePagination(),
    location: { merge: true },
    reminders: { merge: false },
    organizer: { merge: false },
  };
  return new InMemoryCache({ typePolicies: { ...others, Event: { ...Event, fields } } });
}

/** What is answered over a random run of lists, further pages of attendees and optimistic layers. */
function play(cache: InMemoryCache, seed: number): unknown[] {
  let state = seed;
  const pick: Pick = (count) => {
    // With seed 1 the first state is 48271, and `pick(6)` gives 1, which is a `writeList`. The
    // product stays below 2^53, so it is exact.
    state = (state * 48_271) % 2_147_483_647;
    return state % count;
  };
  function writeList() {
    const first = pick(3);
    const about = { color: `Colour ${pick(2)}`, isMLCostil: !pick(4), type: 'PERSONAL', title: 'Work' };
    const calendar = { __typename: 'Calendar', uid: 'WORK', owner: null, ...about };
    // Leaves out about one event in five, so that a complete answer also takes known events away.
    const events = [first, first + 1].filter(() => pick(5)).map((day) => makeEvent(pick, day, calendar));
    const query = documents[pick(documents.length)] ?? FetchEvents;
    cache.writeQuery({ query, variables: days(first, 2), data: { events } });
  }
  function writeNextPage() {
    // The id that an event without a recurrenceID gets. It may name one that no list has brought
    // yet.
    const id = `E${pick(4)}/WORK`;
    const fragment = gql`fragment Page on Event {
      attendeesConnection(after: "C0") { edges { cursor node { user { email } } } pageInfo { hasNextPage } }
    }`;
    cache.writeFragment({
      id,
      fragment,
      data: { __typename: 'Event', attendeesConnection: makeAttendees(pick, 1) },
    });
  }
  // Half of the steps write lists. The layers share one id, so a removal takes down all that are
  // there, or does nothing.
  const steps = [
    writeList,
    writeList,
    writeList,
    writeNextPage,
    () => cache.recordOptimisticTransaction(writeList, 'layer'),
    () => cache.removeOptimistic('layer'),
  ];
  // Eight answers after each of 30 steps, read with the optimistic layers on top.
  return Array.from({ length: 30 }, () => {
    steps[pick(steps.length)]?.();
    return documents.flatMap((query) =>
      [days(0, 2), days(1, 3)].map((variables) => cache.readQuery({ query, variables }, true)),
    );
  });
}

// Seeds begin at 1, because a state of 0 would stay 0.
it.each(Array.from({ length: 20 }, (_, index) => index + 1))(
  'answers as if the library had walked every field, run %i',
  (seed) => {
    expect(play(createCache(), seed)).toEqual(play(createPlainCache(), seed));
  },
);

it('takes the short way with the lists of the views, and reads an event once for all intervals', () => {
  const calendar = {
    __typename: 'Calendar',
    uid: 'WORK',
    color: '',
    isMLCostil: false,
    type: '',
    title: '',
    owner: null,
  };
  // A pick of 1 leaves nothing out: the title is ' One ', and the event has one attendee and one
  // reminder.
  const result = { events: [makeEvent(() => 1, 1, calendar)] };
  expect(documents.map((query) => Boolean(foldEventsAnswer({ query, result })))).toEqual([
    true,
    true,
    true,
    false,
  ]);

  const cache = createCache();
  cache.write({ dataId: 'ROOT_QUERY', query: FetchEvents, variables: days(0, 3), result });
  const [first, second] = [0, 1].map(
    (day) => cache.readQuery({ query: FetchEvents, variables: days(day, 2) })?.events[0],
  );
  // Without this, two missing events would also pass as the same one.
  expect(first?.uid).toBe('E1');
  expect(second).toBe(first);
});
