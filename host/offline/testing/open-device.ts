/*
 * Simulates a device for offline calendar tests: a real test server, one account on it, and tabs
 * that share a database, locks and a flag for unsent changes. A tab's requests pass through a
 * transport that first checks the tab's connection, then lets a test interfere, and only then
 * records the request and hands it to the server. Helpers ending in `Elsewhere` ask the server
 * directly, so they change the account's data without touching a tab or the record of requests.
 * Open the device first, then its tabs; teardown is registered with the running test, so this must
 * happen inside one.
 */
import { gql } from '@apollo/client/core';
import { onTestFinished } from 'vitest';
import { createOpenPromise } from '@/foundation/async';
import { markNetworkError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import {
  createSharedFlag,
  ManualClock,
  type OpenTab,
  openTab,
  type Transport,
} from '@/offline/layer/testing';
import type { SyncNoticeDetail } from '@/offline/status';
import { createLocalLocks, type DatabaseEngine } from '@/storage/db';
import { startHost } from '../../calendar/testing/start-host';
import { openNativeDatabase } from '../../sql/testing/engines';

type Request = Parameters<Transport>[0];

/** What happens to a request in place of `send`, which gives the server's answer. */
export type Interference = (request: Request, send: () => ReturnType<Transport>) => ReturnType<Transport>;

const NOW = Date.parse('2024-03-06T09:00:00Z');
/** A day on which the sample data has none of these titles. */
const DAY = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };

const LIST = `query FetchEvents($from: Time!, $to: Time!) { events(from: $from, to: $to) { uid title } }`;
const CREATE = `mutation CreateEvent($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }`;
const CHANGE = `mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!) {
  updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
}`;
const DELETE = `mutation DeleteEvent($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }`;

interface EventUri {
  uid: string;
  calendar: string;
}

export function networkError(): Error {
  return markNetworkError(new Error('Network Error'), true);
}

/**
 * The times lie inside `DAY`, so a new event turns up in the lists below unless the caller
 * overrides them. The `TEST-` prefix is what `toTitles` looks for.
 */
function toEventInput(title: string) {
  const times = { from: '2024-03-23T10:00:00+03:00', to: '2024-03-23T11:00:00+03:00' };
  return { uid: `TEST-${createUuid()}`, title, description: '', ...times };
}

/**
 * Keeps only events made by `toEventInput` and sorts their titles, so results don't depend on the
 * order of the answer. For example, uids `TEST-1`, `X-2`, `TEST-3` with titles `b`, `c`, `a` give
 * `['a', 'b']`.
 */
function toTitles(events: { uid: string; title: string }[]): string[] {
  return events.flatMap(({ uid, title }) => (uid.startsWith('TEST') ? title : [])).sort();
}

function toActions({ apolloClient }: OpenTab) {
  // With `no-cache`, Apollo neither answers from its own cache nor writes to it, so what a test
  // sees comes from the layers beneath.
  const mutate = (text: string, variables: object, context?: object) =>
    apolloClient.mutate({ mutation: gql(text), variables, fetchPolicy: 'no-cache', context });
  // `marks` is spread after `DAY`, so a caller's `from` and `to` replace the default day, as
  // `storedBetween` needs for events moved to another date.
  const list = async (marks: object) =>
    toTitles(
      (
        await apolloClient.query({
          query: gql(LIST),
          variables: { ...DAY, ...marks },
          fetchPolicy: 'no-cache',
        })
      ).data.events,
    );
  return {
    async create(title: string, members: object = {}): Promise<EventUri> {
      // `members` comes last, so it can override the generated title, times or uid.
      const { data } = await mutate(CREATE, { input: { ...toEventInput(title), ...members } });
      return { uid: data.createEvent.uid, calendar: data.createEvent.calendar.uid };
    },
    rename: (uri: EventUri, title: string, context?: object) =>
      mutate(CHANGE, { uri, event: { title } }, context),
    remove: (uri: EventUri) => mutate(DELETE, { event: { ...uri, recurrenceRange: 'ALL' } }),
    /** What a screen would show. */
    shown: () => list({}),
    stored: () => list({ 'Calendar-Offline-Only': 1 }),
    storedBetween: (times: { from: string; to: string }) => list({ ...times, 'Calendar-Offline-Only': 1 }),
  };
}

/** A phone with its databases and locks, and the server that its tabs talk to. */
export async function openDevice(engine: DatabaseEngine, { isOfflineFirst }: { isOfflineFirst: boolean }) {
  const server = await startHost();
  const database = engine === 'sql-bridge' ? openNativeDatabase() : undefined;
  // Databases of the browser outlive a test, and are told apart by this.
  const login = `${createUuid()}@korvalo.example`;
  // Created once per device and handed to every tab, so that tabs compete for the same locks as
  // they would in one browser.
  const withLock = createLocalLocks();
  const unsentFlag = createSharedFlag();
  const tabs: OpenTab[] = [];
  const requests: Request[] = [];
  await server.ask('mutation { createUser { email } }', {}, { email: login });
  onTestFinished(async () => {
    // Tabs are disposed before the server ends and the database closes, since they use both.
    for (const tab of tabs) tab.offline.dispose(undefined);
    await withLock('calendar-offline-sync-all', () => undefined, { ifAvailable: true });
    await server.end();
    database?.close();
  });

  interface TabOptions {
    isOnline?: boolean;
    interfere?: Interference;
    whenStaying?: () => Promise<void>;
    /** For each change, before others get their turn. */
    maxReplayAttempts?: number;
  }

  async function open({ isOnline = true, interfere, whenStaying, maxReplayAttempts = 1 }: TabOptions = {}) {
    // An object rather than a plain value: the transport reads `line.interfere` at each request,
    // so a test can set or clear it while the tab is open.
    const line: { interfere?: Interference | undefined } = { interfere };
    const ended = createOpenPromise<null>();
    let isEnded = false;
    const transport: Transport = async (request) => {
      // `tab` is assigned further down, so the transport must not run before `openTab` has
      // returned. Being offline fails the request before any interference sees it.
      if (!tab.network.isRealOnline()) throw networkError();
      const { query, variables, requestId } = request;
      const send = async () => {
        // Recorded before the server answers, so a change whose answer is then lost still counts
        // as sent. An interference that never calls `send` leaves no record, and one that calls it
        // twice leaves two.
        requests.push(request);
        return (await server.request(query, variables, { requestId, email: login })).json();
      };
      return line.interfere ? line.interfere(request, send) : send();
    };
    const settings = { isOfflineFirst, maxReplayAttempts };
    /** What the last toast lets the person do. */
    const offer: { current?: SyncNoticeDetail | undefined } = {};
    const tab = openTab({
      login,
      clock: new ManualClock(NOW),
      sqlBridge: engine === 'idb' ? undefined : database?.bridge,
      async withLock(name, work, options) {
        // The race lets the holder finish as soon as the tab ends, even if `work` is still
        // pending, which frees the lock for other tabs.
        const hold = async () => Promise.race([work(), ended.promise]);
        const result = await withLock(name, hold, options);
        // After the end the caller gets a promise that never settles, so code waiting on the lock
        // doesn't carry on in a closed tab or mistake the `null` from `ended` for a result.
        return isEnded ? new Promise(noop) : result;
      },
      unsentFlag,
      transport,
      isOnline,
      settings,
      whenStaying,
      onNotice: (_notice, detail) => {
        offer.current = detail;
      },
    });
    // Added before waiting for the start, so a tab that fails to start is still disposed at
    // teardown.
    tabs.push(tab);
    await tab.started;
    return {
      ...tab,
      ...toActions(tab),
      line,
      offer,
      /** How many changes the person still waits for. */
      async waiting(): Promise<number> {
        const queued = await tab.offline.httpQueueService.getAll();
        // Entries marked as withdrawals stay in the queue but aren't counted: three entries with
        // one withdrawal give 2.
        return queued.filter(({ params }) => !params.isWithdrawal).length;
      },
      /** Its locks are let go, as a browser would. */
      end() {
        isEnded = true;
        ended.resolve(null);
        tab.offline.dispose(undefined);
      },
    };
  }

  return {
    open,
    requests,
    login,
    /** As another person. */
    askAs: (email: string, text: string, variables: object = {}) => server.ask(text, variables, { email }),
    nativeBridge: database?.bridge,
    createElsewhere: (title: string, members: object = {}) =>
      server.ask(CREATE, { input: { ...toEventInput(title), ...members } }, { email: login }),
    // Uses the same day and the same filter as `shown`, so the two lists can be compared directly.
    onServer: async () => toTitles((await server.ask(LIST, DAY, { email: login })).events),
    renameElsewhere: (uri: EventUri, title: string) =>
      server.ask(CHANGE, { uri, event: { title } }, { email: login }),
    moveElsewhere: (uri: EventUri, times: { from: string; to: string }) =>
      server.ask(CHANGE, { uri, event: times }, { email: login }),
    moveAccount: (timezone: string) =>
      server.ask(
        `mutation { updateUser(update: { timezone: "${timezone}" }) { email } }`,
        {},
        { email: login },
      ),
    removeElsewhere: (uri: EventUri) =>
      server.ask(DELETE, { event: { ...uri, recurrenceRange: 'ALL' } }, { email: login }),
    /** The names of the changes that have reached the server, in their order. */
    getChanges: () =>
      requests.filter(({ query }) => query.startsWith('mutation')).map((sent) => sent.operationName),
  };
}
