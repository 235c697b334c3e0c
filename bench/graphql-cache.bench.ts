import {
  ApolloClient,
  ApolloLink,
  type DocumentNode,
  gql,
  InMemoryCache,
  Observable,
} from '@apollo/client/core';
import { type AnyVariables, Client, type Exchange, type OperationResult } from '@urql/core';
import { cacheExchange } from '@urql/exchange-graphcache';
import { filter, map, pipe, subscribe } from 'wonka';
import { createTypePolicies } from '@/client/graphql/cache/type-policies';
import { FetchEvents } from '@/client/graphql/documents';
import type { BenchResult } from './bench-result';

const EVENTS = 2000;
const ROUNDS = 21;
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

const variables = { from: '2026-12-01T00:00:00.000Z', to: '2026-12-31T23:59:59.999Z', firstAttendees: 3 };

type Answer = { data: Record<string, unknown> };
/** Stands for the server: answers at once, by the operation's name. */
type Answers = Record<string, () => Answer>;

function createEvent(index: number) {
  const start = Date.UTC(2026, 11, 1) + index * 1_200_000;
  const calendar = index % 5;
  return {
    __typename: 'Event',
    uid: `EVENT-${index}`,
    title: `Планёрка ${index}`,
    from: new Date(start).toISOString(),
    to: new Date(start + 1_800_000).toISOString(),
    fullDay: false,
    recurrenceID: index % 3 ? new Date(start).toISOString() : null,
    status: 'ACCEPTED',
    call: null,
    color: '',
    description: 'Обсудить планы и сроки',
    calendar: {
      __typename: 'Calendar',
      uid: `CALENDAR-${calendar}`,
      color: '#9EDBFF',
      isMLCostil: false,
      type: 'PERSONAL',
      title: `Календарь ${calendar}`,
      owner: { __typename: 'PublicUser', email: 'anna@korvalo.example', name: 'Анна' },
    },
    access: 'FULL',
    isVirtual: false,
    isOrganizer: true,
    isDeleted: false,
    inviteMessageInfo: null,
    inviteMessageAttaches: null,
    source: 'WEB',
    customProps: null,
    attendeesCanInvite: true,
    updatedAt: '2026-11-01T00:00:00Z',
    attendeesCount: 3,
    attendeesConnection: {
      __typename: 'EventAttendeesConnection',
      edges: ['anna', 'boris', 'vera'].map((name) => ({
        __typename: 'EventAttendeesEdge',
        cursor: name,
        node: {
          __typename: 'EventAttendee',
          status: 'ACCEPTED',
          role: 'REQUIRED',
          isOrganizer: name === 'anna',
          user: { __typename: 'PublicUser', name, email: `${name}@korvalo.example` },
        },
      })),
      pageInfo: { __typename: 'AttendeePageInfo', hasNextPage: false },
    },
    reminders: [{ __typename: 'Reminder', type: 'push', interval: 900 }],
    recurrence: null,
    organizer: {
      __typename: 'EventAttendee',
      email: 'anna@korvalo.example',
      name: 'Анна',
      role: 'REQUIRED',
      status: 'ACCEPTED',
    },
    location: { __typename: 'Location', description: 'Переговорная', geo: null },
    attaches: [],
  };
}

const month = Array.from({ length: EVENTS }, (_, index) => createEvent(index));
let changes = 0;

const answers: Answers = {
  // A copy, as each answer of a server is.
  FetchEvents: () => ({ data: { events: structuredClone(month) } }),
  ChangeTitle: () => {
    changes += 1;
    const { uid, recurrenceID, calendar } = createEvent(1000);
    return {
      data: {
        updateEvent: {
          __typename: 'Event',
          uid,
          recurrenceID,
          title: `Перенесено ${changes}`,
          calendar: { __typename: 'Calendar', uid: calendar.uid },
        },
      },
    };
  },
};

interface Contender {
  name: string;
  /** A screen that shows the month for the first time: the answer is written, then read. */
  load: () => Promise<void>;
  /** Another screen that asks for the same. */
  readAgain: () => Promise<void>;
  /** One event changes, and the screen has the new list. */
  change: () => Promise<void>;
}

function createOurs(): Contender {
  const link = new ApolloLink((operation) => Observable.of(answers[operation.operationName]!()));
  const client = new ApolloClient({ cache: new InMemoryCache({ typePolicies: createTypePolicies() }), link });
  let onShown: () => void = () => undefined;
  const show = (query: DocumentNode) =>
    new Promise<void>((resolve) => {
      onShown = resolve;
      client.watchQuery({ query, variables, fetchPolicy: 'cache-first' }).subscribe(() => onShown());
    });
  return {
    name: 'calendar',
    load: () => show(FetchEvents),
    readAgain: async () => {
      await client.query({ query: FetchEvents, variables });
    },
    change: async () => {
      const shown = new Promise<void>((resolve) => {
        onShown = resolve;
      });
      await client.mutate({ mutation: ChangeTitle });
      await shown;
    },
  };
}

function getEventKey(event: Record<string, unknown>): string {
  const { uid, recurrenceID, calendar } = event as {
    uid: string;
    recurrenceID?: string;
    calendar?: { uid: string };
  };
  return [uid, recurrenceID, calendar?.uid].join('/');
}

function createGraphcache(): Contender {
  const server: Exchange = () => (operations) =>
    pipe(
      operations,
      filter(({ kind }) => kind === 'query' || kind === 'mutation'),
      map((operation): OperationResult => {
        const definition = operation.query.definitions.find(({ kind }) => kind === 'OperationDefinition');
        const name = (definition as { name: { value: string } }).name.value;
        return { operation, ...answers[name]!(), stale: false, hasNext: false } as OperationResult;
      }),
    );
  const noKey = () => null;
  const client = new Client({
    url: '/graphql',
    exchanges: [
      cacheExchange({
        keys: {
          Event: getEventKey,
          Calendar: ({ uid }) => uid as string,
          PublicUser: noKey,
          EventAttendeesConnection: noKey,
          EventAttendeesEdge: noKey,
          EventAttendee: noKey,
          AttendeePageInfo: noKey,
          Reminder: noKey,
          Location: noKey,
        },
      }),
      server,
    ],
    preferGetMethod: false,
  });
  let onShown: () => void = () => undefined;
  return {
    name: '@urql/exchange-graphcache',
    load: () =>
      new Promise<void>((resolve) => {
        onShown = resolve;
        pipe(
          client.query(FetchEvents as DocumentNode, variables as AnyVariables),
          subscribe(() => onShown()),
        );
      }),
    readAgain: async () => {
      await client.query(FetchEvents as DocumentNode, variables as AnyVariables).toPromise();
    },
    change: async () => {
      const shown = new Promise<void>((resolve) => {
        onShown = resolve;
      });
      await client.mutation(ChangeTitle, {}).toPromise();
      await shown;
    },
  };
}

function getMedian(values: readonly number[]): number {
  const sorted = [...values].sort((first, second) => first - second);
  return sorted[Math.floor(sorted.length / 2)] ?? Number.NaN;
}

const steps = ['load', 'readAgain', 'change'] as const;
const groups: Record<(typeof steps)[number], string> = {
  load: `a month of ${EVENTS} events written and read`,
  readAgain: 'the same month read by another screen',
  change: 'one changed event, until the screen has it',
};

export async function run(): Promise<BenchResult[]> {
  const factories = [createOurs, createGraphcache];
  const durations = factories.map(() => ({
    load: [] as number[],
    readAgain: [] as number[],
    change: [] as number[],
  }));
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    for (let turn = 0; turn < factories.length; turn += 1) {
      const index = (round + turn) % factories.length;
      const contender = factories[index]!();
      for (const step of steps) {
        globalThis.gc?.();
        const start = performance.now();
        await contender[step]();
        const duration = performance.now() - start;
        if (round >= WARM_UP_ROUNDS) durations[index]![step].push(duration);
      }
    }
  }
  const names = ['calendar', '@urql/exchange-graphcache'];
  return steps.flatMap((step) => {
    const medians = durations.map((byStep) => getMedian(byStep[step]));
    return medians.map((medianMs, index) => ({
      group: groups[step],
      name: names[index]!,
      medianMs,
      ratio: index ? undefined : medianMs / medians[1]!,
    }));
  });
}
