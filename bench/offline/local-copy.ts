/*
 * Measures the offline layer on SQLite without a browser. Each phone has a temporary directory, a
 * server and a database of its own, and is taken offline as soon as it has started. Reading a week
 * compares a phone of 2,000 events with one of 20,000, both kept open for all the rounds.
 * Replaying makes changes offline, brings the network back and waits for the notice, with a new
 * phone each time, so that no queue or data carries over.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { CreateEvent, FetchEvents } from '@/client/graphql/documents';
import { createOpenPromise } from '@/foundation/async';
import { markOfflineOnly } from '@/offline/backend/operations';
import { createSharedFlag, ManualClock, openTab } from '@/offline/layer/testing';
import { createLocalLocks } from '@/storage/db';
import { toDefaultCalendarUid } from '../../host/calendar/world/create-person';
import { openRecordedServer } from '../../host/offline/random/recorded-server';
import { USER } from '../../host/offline/random/requests';
import { createSqlHandler } from '../../host/sql';
import type { BenchResult } from '../bench-result';
import { getMedian } from '../median';
import { MONTH, makeEarlierEvents, makeMonthEvents } from '../recurrence/month-events';

const WEEK_ROUNDS = 101;
const REPLAY_ROUNDS = 3;
const WEEK = { from: '2026-12-07T00:00:00+03:00', to: '2026-12-14T00:00:00+03:00' };
const calendar = { uid: toDefaultCalendarUid(USER), type: 'PERSONAL' } as const;

/** A page on SQLite that has synced with a server of its own, and has then lost the network. */
async function openPhone() {
  // The server and the phone keep their files in one directory, so a single removal clears both.
  const directory = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  const server = await openRecordedServer(join(directory, 'server'), () => undefined);
  const database = createSqlHandler({ directory: join(directory, 'phone') });
  // Holds the first notice only, since a promise settles once.
  const told = createOpenPromise<string>();
  const tab = openTab({
    login: USER,
    clock: new ManualClock(Date.parse(MONTH.from)),
    sqlBridge: { send: (type, payload) => database.handle(type, payload) },
    withLock: createLocalLocks(),
    unsentFlag: createSharedFlag(),
    transport: (request) => server.ask(request),
    onNotice: told.resolve,
  });
  await tab.started;
  // Must wait for the start, which needs the server.
  tab.network.setOnline(false);

  async function close(): Promise<void> {
    // The order matters: the tab goes first, then the server and the database that it used, and
    // the files last.
    tab.offline.dispose(undefined);
    // The last reads end their transactions a moment later.
    await new Promise((resolve) => setTimeout(resolve, 100));
    await server.close();
    database.close();
    rmSync(directory, { recursive: true });
  }
  return { ...tab, told: told.promise, close };
}

type Phone = Awaited<ReturnType<typeof openPhone>>;

async function openFilledPhone(count: number): Promise<Phone> {
  const phone = await openPhone();
  // Keeps every single event but only those recurring ones that stand among the first 30 of the
  // list.
  const month = makeMonthEvents().filter(({ recurrence }, index) => !recurrence || index < 30);
  // The month counts towards the total, so only the remainder is asked for as earlier events.
  for (const events of [month, ...makeEarlierEvents(count - month.length)]) {
    await phone.offline.services.eventService.writeEventsDumb({
      events: events.map((event) => ({ ...event, calendar })),
    });
  }
  return phone;
}

async function readWeek({ apolloClient }: Phone): Promise<{ duration: number; shown: number }> {
  const start = performance.now();
  // The policy below keeps Apollo's own cache out of it. Otherwise a repeated read could be
  // answered from memory without touching the local copy.
  const variables = markOfflineOnly({ ...WEEK, firstAttendees: 3 });
  const { data } = await apolloClient.query({ query: FetchEvents, variables, fetchPolicy: 'no-cache' });
  return { duration: performance.now() - start, shown: data.events.length };
}

export async function measureWeek(): Promise<BenchResult[]> {
  // Both phones are filled before the first reading, so that no filling falls into the measured
  // time.
  const phones = { few: await openFilledPhone(2000), many: await openFilledPhone(20_000) };
  const durations = { few: [] as number[], many: [] as number[] };
  for (let round = 0; round < WEEK_ROUNDS; round += 1) {
    // The order changes with each round, so neither size gains by always coming second.
    for (const size of round % 2 ? (['few', 'many'] as const) : (['many', 'few'] as const)) {
      durations[size].push((await readWeek(phones[size])).duration);
    }
  }
  // One more read, outside the durations, gives the number of events for the note.
  const { shown } = await readWeek(phones.many);
  for (const phone of Object.values(phones)) await phone.close();
  const group = 'a week is answered from the local copy on SQLite';
  const [fewMs, manyMs] = [getMedian(durations.few), getMedian(durations.many)];
  return [
    { group, name: '2,000 events', medianMs: fewMs, note: `${shown} events shown` },
    { group, name: '20,000 events', medianMs: manyMs, ratio: manyMs / fewMs, note: 'limit 1.2 ×' },
  ];
}

/** From the return of the network until the person is told of the success. */
async function replay(count: number): Promise<number> {
  const phone = await openPhone();
  // The changes are made one by one while the phone is offline. All of them are in place before
  // the clock starts, so only their replay is timed.
  for (let index = 0; index < count; index += 1) {
    const input = {
      uid: `EVENT-${index}`,
      title: `Встреча ${index}`,
      description: '',
      from: WEEK.from,
      to: WEEK.to,
    };
    await phone.apolloClient.mutate({ mutation: CreateEvent, variables: { input }, fetchPolicy: 'no-cache' });
  }
  const start = performance.now();
  phone.network.setOnline(true);
  // The clock stops at the notice, and an outcome other than success makes the figure void.
  const notice = await phone.told;
  const duration = performance.now() - start;
  if (notice !== 'success') throw new Error(`The replay has ended as "${notice}"`);
  await phone.close();
  return duration;
}

export async function measureReplay(): Promise<BenchResult[]> {
  const [few, many] = [[] as number[], [] as number[]];
  // Three rounds of 100 and 1,000 changes, each on a phone of its own. Opening and closing it lie
  // outside the measured time.
  for (let round = 0; round < REPLAY_ROUNDS; round += 1) {
    few.push(await replay(100));
    many.push(await replay(1000));
  }
  const group = 'queued changes are replayed, with the server and the sync that follows';
  const [fewMs, manyMs] = [getMedian(few), getMedian(many)];
  return [
    { group, name: '100 changes', medianMs: fewMs },
    { group, name: '1,000 changes', medianMs: manyMs, ratio: manyMs / fewMs, note: 'limit 12 ×' },
  ];
}
