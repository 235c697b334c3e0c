import { AppLogger, cleanLogEntriesIdle, createLogEntry } from '../src/telemetry/logger';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';

const CALLS = 1000;
const ROUNDS = 41;
const WARM_UP_ROUNDS = 10;
const CALL_LIMIT_US = 2;
const LONG_TASK_MS = 50;

const levels = ['info', 'warn', 'error'];
const event = {
  uid: 'F00D-BEEF',
  recurrenceID: null,
  title: 'Планёрка',
  calendar: { uid: 'c1', title: 'Работа' },
  attendees: Array.from({ length: 20 }, (_, index) => ({
    email: `user${index}@korvalo.example`,
    status: 'ACCEPTED',
  })),
};
const detail = {
  event,
  headers: { authorization: 'Bearer abc', 'x-request-id': 'r1' },
  url: '/events?from=1&to=2',
};

/** A thousand calls as a busy screen makes them, with all that they leave behind for the same turn. */
async function measureCall(call: () => void): Promise<number> {
  const durations: number[] = [];
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    const start = performance.now();
    for (let count = 0; count < CALLS; count += 1) call();
    await Promise.resolve();
    await Promise.resolve();
    const duration = performance.now() - start;
    if (round >= WARM_UP_ROUNDS) durations.push(duration / CALLS);
    // The batch goes out, so that each round begins with an empty queue.
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
  return getMedian(durations);
}

/** The longest time for which cleaning a thousand lines keeps the page from anything else. */
async function measureLongestTask(): Promise<number> {
  const entries = Array.from({ length: CALLS }, () =>
    createLogEntry('info', null, null, ['[Bench#clean] line', detail]),
  );
  let longest = 0;
  let isDone = false;
  let last = performance.now();
  const watch = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    if (!isDone) setImmediate(watch);
  };
  setImmediate(watch);
  await cleanLogEntriesIdle(entries);
  isDone = true;
  return longest;
}

export async function run(): Promise<BenchResult[]> {
  // Node has no idle time: there the page's batches would wait for their timers.
  Object.assign(globalThis, {
    requestIdleCallback: (callback: () => void) => setImmediate(callback),
    cancelIdleCallback: clearImmediate,
  });
  AppLogger.setup({
    mailBridge: { sendLog: () => undefined, logLevel: levels, maxLength: 512, buildVersion: 'bench' },
    cleaner: (entries) => entries,
  });
  const logger = AppLogger.get();
  const wanted = await measureCall(() => logger.info('[Bench#call] event opened', detail));
  const unwanted = await measureCall(() => logger.debug('[Bench#call] event opened', detail));
  const group = 'one log call';
  const toNote = (ms: number) =>
    ms * 1000 < CALL_LIMIT_US ? `below ${CALL_LIMIT_US} µs` : `ABOVE ${CALL_LIMIT_US} µs`;
  const longest = await measureLongestTask();
  return [
    { group, name: 'a line for every output', medianMs: wanted, note: toNote(wanted) },
    { group, name: 'a line of a level that nobody takes', medianMs: unwanted, note: toNote(unwanted) },
    {
      group: '1000 lines cleaned in the page',
      name: 'longest task',
      medianMs: longest,
      note: longest < LONG_TASK_MS ? `below ${LONG_TASK_MS} ms` : `ABOVE ${LONG_TASK_MS} ms`,
    },
  ];
}
