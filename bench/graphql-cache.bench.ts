/*
 * Compares the calendar's Apollo cache with urql's Graphcache on the same month of events, without
 * a network, and then checks how the calendar's cache copes with more known events. Each contender
 * wraps its client in the same three steps, which `compareScreens` times in order on a new client
 * in each round. A screen made by `createScreen` turns the arrival of a list into a promise that a
 * step can await. `checkGrowth` skips the clients and writes to the cache directly.
 */
import { ApolloClient, ApolloLink, type DocumentNode, gql, Observable } from '@apollo/client/core';
import { type AnyVariables, Client, type Exchange, type OperationResult } from '@urql/core';
import { cacheExchange } from '@urql/exchange-graphcache';
import { filter, map, pipe, subscribe } from 'wonka';
import { createCache } from '@/client/graphql/cache/create-cache';
import { FetchEvents } from '@/client/graphql/documents';
import type { BenchResult } from './bench-result';
import { createEvent, type ServerEvent } from './graphql-cache/server-event';
import { getMedian } from './median';

const EVENTS = 2000;
const ROUNDS = 21;
/**
 * These rounds run like the others, but their times are thrown away, so that the engine has
 * compiled the code before anything counts.
 */
const WARM_UP_ROUNDS = 4;

const ChangeTitle = gql`
  mutation ChangeTitle {
    updateEvent {
      uid
      recurrenceID
      title
      calendar {
        uid
      }
    }
  }
`;

/**
 * Both screens ask with these same values. Different ones would make the second screen's question
 * a new one for the cache.
 */
const variables = { from: '2026-12-01T00:00:00.000Z', to: '2026-12-31T23:59:59.999Z', firstAttendees: 3 };
const month = Array.from({ length: EVENTS }, (_, index) => createEvent(index));
let changes = 0;

/** Stands for the server: answers at once, by the operation's name, with a record of its own each time. */
const answers: Record<string, () => { data: Record<string, unknown> }> = {
  FetchEvents: () => ({ data: { events: structuredClone(month) } }),
  ChangeTitle() {
    // Gives each mutation a title not used before, since `change` waits for a new list and an
    // unchanged title need not produce one.
    changes += 1;
    // Event 1,000, from the middle of the month. The answer repeats the fields that identify it,
    // by which a cache finds the record to update.
    const { __typename, uid, recurrenceID, calendar } = createEvent(EVENTS / 2);
    return {
      data: { updateEvent: { __typename, uid, recurrenceID, calendar, title: `Перенесено ${changes}` } },
    };
  },
};

interface Contender {
  /** A screen shows the month for the first time: the answer is written, then read. */
  open: () => Promise<void>;
  /** Another screen asks for the same. */
  openAnother: () => Promise<unknown>;
  /** One event changes, and the first screen has the new list. */
  change: () => Promise<void>;
}

/** Each new list calls the listener of the moment. */
function createScreen() {
  let onShown: () => void = () => undefined;
  return {
    show: () => onShown(),
    waitForList: () =>
      new Promise<void>((resolve) => {
        // Replaces the previous listener. A list that arrives when nobody waits calls a promise
        // already settled, which does nothing.
        onShown = resolve;
      }),
  };
}

function createCalendar(): Contender {
  const link = new ApolloLink((operation) => Observable.of(answers[operation.operationName]!()));
  const client = new ApolloClient({ cache: createCache(), link });
  const { show, waitForList } = createScreen();
  return {
    open() {
      const shown = waitForList();
      // The subscription is left open, because `change` depends on this screen still listening.
      client.watchQuery({ query: FetchEvents, variables }).subscribe(show);
      return shown;
    },
    // By default the client looks in its cache first, so this times a read of what `open` stored.
    openAnother: () => client.query({ query: FetchEvents, variables }),
    async change() {
      // Starts waiting before the mutation is sent: the new list can arrive before the mutation's
      // own promise settles, and would then be missed.
      const shown = waitForList();
      await client.mutate({ mutation: ChangeTitle });
      await shown;
    },
  };
}

function createGraphcache(): Contender {
  // Stands last in the chain and passes nothing on, so no request leaves the process. A teardown
  // expects no answer and is filtered out.
  const server: Exchange = () => (operations) =>
    pipe(
      operations,
      filter(({ kind }) => kind !== 'teardown'),
      map((operation): OperationResult => {
        const name = operation.kind === 'query' ? 'FetchEvents' : 'ChangeTitle';
        return { operation, ...answers[name]!(), stale: false, hasNext: false };
      }),
    );
  // A null key tells Graphcache that the object has no identity of its own and is stored under its
  // parent.
  const embedded = () => null;
  const cache = cacheExchange({
    keys: {
      Event: (event) => {
        const { uid, recurrenceID, calendar } = event as unknown as ServerEvent;
        // Occurrences of a series can share a `uid`, so the recurrence and the calendar belong to
        // the key. A recurrence of null leaves its place empty, as in `a//b`.
        return [uid, recurrenceID, calendar.uid].join('/');
      },
      Calendar: ({ uid }) => String(uid),
      PublicUser: embedded,
      EventAttendeesConnection: embedded,
      EventAttendeesEdge: embedded,
      EventAttendee: embedded,
      AttendeePageInfo: embedded,
      Reminder: embedded,
      Location: embedded,
    },
  });
  const client = new Client({ url: '/graphql', exchanges: [cache, server], preferGetMethod: false });
  const { show, waitForList } = createScreen();
  const query = () => client.query(FetchEvents as DocumentNode, variables as AnyVariables);
  return {
    open() {
      const shown = waitForList();
      pipe(query(), subscribe(show));
      return shown;
    },
    openAnother: () => query().toPromise(),
    async change() {
      // As with the other contender, the wait has to begin before the mutation.
      const shown = waitForList();
      await client.mutation(ChangeTitle, {}).toPromise();
      await shown;
    },
  };
}

/**
 * The order is part of the measurement: `open` fills the cache that `openAnother` reads, and
 * leaves the subscription that `change` waits on. The first entries are names of methods of
 * `Contender`.
 */
const steps = [
  ['open', `a month of ${EVENTS} events written and read`],
  ['openAnother', 'the same month read by another screen'],
  ['change', 'one changed event, until the screen has it'],
] as const;

/**
 * The order matters to `compareScreens`, which divides the first contender's median by the
 * second's.
 */
const contenders = [
  { name: 'calendar', create: createCalendar },
  { name: '@urql/exchange-graphcache', create: createGraphcache },
];

async function measure(work: () => Promise<unknown>): Promise<number> {
  // Exists only when Node exposes its collector, and is skipped otherwise. It runs before the
  // clock starts, so garbage from earlier steps is less likely to be collected within the measured
  // time.
  globalThis.gc?.();
  const start = performance.now();
  await work();
  return performance.now() - start;
}

async function compareScreens(): Promise<BenchResult[]> {
  // Indexed by contender, then by step.
  const durations = contenders.map(() => steps.map((): number[] => []));
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    // They take turns, each time in another order, so that whatever slows the machine slows both.
    for (let turn = 0; turn < contenders.length; turn += 1) {
      // Round 0 takes contenders 0 and 1, round 1 takes 1 and 0.
      const index = (round + turn) % contenders.length;
      const contender = contenders[index]!.create();
      for (const [step, [name]] of steps.entries()) {
        const duration = await measure(contender[name]);
        // Of the 25 rounds, the first four are not recorded.
        if (round >= WARM_UP_ROUNDS) durations[index]![step]!.push(duration);
      }
    }
  }
  return steps.flatMap(([, group], step) => {
    const medians = durations.map((bySteps) => getMedian(bySteps[step]!));
    return contenders.map(({ name }, index): BenchResult => {
      const medianMs = medians[index]!;
      // Only the calendar's row has a ratio: 30 ms against 60 ms gives 0.5.
      return index ? { group, name, medianMs } : { group, name, medianMs, ratio: medianMs / medians[1]! };
    });
  });
}

/** A day more, with so many events known already: twice as many may take twice as long and no more. */
async function measureMerge(known: number): Promise<number> {
  const cache = createCache();
  const events = Array.from({ length: known }, (_, index) => createEvent(index));
  // The known events go in before the clock starts, under one long span of time.
  cache.writeQuery({
    query: FetchEvents,
    variables: { ...variables, to: '2027-12-31T00:00:00Z' },
    data: { events },
  });
  const durations: number[] = [];
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    const day = { from: `2028-01-${10 + round}T00:00:00Z`, to: `2028-01-${11 + round}T00:00:00Z` };
    const duration = await measure(async () => {
      // The added answer is empty, so the number of known events stays the same from round to
      // round, and the time shows what merging costs beside them.
      cache.writeQuery({ query: FetchEvents, variables: day, data: { events: [] } });
      cache.readQuery({ query: FetchEvents, variables: day });
    });
    if (round >= WARM_UP_ROUNDS) durations.push(duration);
  }
  return getMedian(durations);
}

async function checkGrowth(): Promise<BenchResult[]> {
  const group = 'an answer for one more day merged and read';
  // 2,000 events, then 8,000. If the cost grows in step with them, the ratio comes out near 4.
  const few = await measureMerge(EVENTS);
  const many = await measureMerge(4 * EVENTS);
  return [
    { group, name: `${EVENTS} events known`, medianMs: few },
    {
      group,
      name: `${4 * EVENTS} events known`,
      medianMs: many,
      ratio: many / few,
      note: 'four times as many',
    },
  ];
}

export async function run(): Promise<BenchResult[]> {
  // The two parts run one after the other, as their work would otherwise mix in the same thread
  // and spoil both timings.
  return [...(await compareScreens()), ...(await checkGrowth())];
}
