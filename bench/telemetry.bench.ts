/*
 * Measures what telemetry costs the code that calls it, with no network: run replaces the global
 * XMLHttpRequest by a class that only counts, then drives one client from createVexor.
 * measureSeconds spreads statistics over real seconds and watches for long tasks and the number of
 * requests; measure then calls in tight loops and gives the median time per call. The loops for
 * statistics and errors end with the client's flush, the one for API calls with that of the
 * pending radars.
 */
import { createErrorIntake } from '../src/telemetry/errors/error-intake';
import { createRadarReporter } from '../src/telemetry/errors/radar-reporter';
import { createPendingRadars } from '../src/telemetry/keeper/reporting/pending-radars';
import { createRadarAddon } from '../src/telemetry/keeper/reporting/radar-addon';
import { createApiMetrics } from '../src/telemetry/keeper/requests/api-metrics';
import { responseRpcLike } from '../src/telemetry/keeper/requests/status-parsers';
import { createTimerTree } from '../src/telemetry/keeper/timers/timer-tree';
import { createVexor } from '../src/telemetry/radar/create-vexor';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';

const STATISTICS = 1000;
const ROUNDS = 41;
const WARM_UP_ROUNDS = 10;
const SECONDS = 5;
const LONG_TASK_MS = 50;
const FEW_REQUESTS = 10;

let requests = 0;

/**
 * No handler is ever called, so a request once sent stays unanswered; send touches nothing but the
 * shared counter.
 */
class CountingRequest {
  withCredentials = false;
  open() {}
  send() {
    requests += 1;
  }
}

/**
 * Of 51 rounds the first 10 are dropped, and the median of the other 41 is returned. finish runs
 * inside the timed span, so its cost is shared out among the calls of its round.
 */
function measure(call: () => void, calls: number, finish: () => void): number {
  const durations: number[] = [];
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    const start = performance.now();
    for (let count = 0; count < calls; count += 1) call();
    finish();
    if (round >= WARM_UP_ROUNDS) durations.push((performance.now() - start) / calls);
  }
  return getMedian(durations);
}

/** A busy screen: statistics come all the time, and leave by the client's own timer. */
async function measureSeconds(send: () => void): Promise<{ longestMs: number; requests: number }> {
  const longest: number[] = [];
  requests = 0;
  for (let second = 0; second < SECONDS; second += 1) {
    const end = performance.now() + 1000;
    let longestTask = 0;
    let count = 0;
    while (performance.now() < end) {
      const start = performance.now();
      // The number that should have been sent by now: 250 ms into the second it is 250. After a
      // hold-up of 30 ms the next pass sends some 30 at once to catch up.
      const due = STATISTICS * (1 - (end - start) / 1000);
      for (; count < due; count += 1) send();
      longestTask = Math.max(longestTask, performance.now() - start);
      const idle = performance.now();
      await new Promise((resolve) => setTimeout(resolve, 4));
      // The client's timer may have run in between.
      longestTask = Math.max(longestTask, performance.now() - idle - 4);
    }
    longest.push(longestTask);
  }
  return { longestMs: getMedian(longest), requests: requests / SECONDS };
}

export async function run(): Promise<BenchResult[]> {
  Object.assign(globalThis, { XMLHttpRequest: CountingRequest });
  const vexor = createVexor();
  vexor.setConfig({
    vexorRadarUrl: '/radar',
    defaultParams: { p: 'calendar-android', email: 'a@korvalo.example' },
  });
  const flush = () => vexor.sendImmediately('flush');
  const send = () =>
    vexor.send('open_event', { i: { count: 1 }, dwh: { view: 'day', source: 'grid', calendar: 'PERSONAL' } });

  const radars = createPendingRadars();
  radars.setVexor(vexor);
  // The addon hands its radars to the pending list, which is why the API measurement ends with
  // radars.flush.
  const system = createTimerTree({ addons: [createRadarAddon(radars.add)] });
  const measureApi = createApiMetrics(system, { parseStatus: responseRpcLike });
  const response = { status: 200, request: { status: 200, readyState: 4, responseText: '{}' } };
  const url = 'https://api.korvalo.example/calendar/graphql/FetchEvents';

  const intake = createErrorIntake();
  intake.reporters.push(createRadarReporter({ vexor, version: 'bench' }));
  intake.release();
  const report = () =>
    intake.dispatch(new TypeError('x'), { event: { uid: 'F00D', calendar: { uid: 'c1' } } }, 'bench');

  const busy = await measureSeconds(send);
  const isGood = busy.longestMs < LONG_TASK_MS && busy.requests <= FEW_REQUESTS;
  const calls = 'the caller waits for';
  // The remaining measurements run while the array is built, one after the other in the order of
  // the rows.
  return [
    {
      group: `${STATISTICS} statistics in one second`,
      name: 'longest task',
      medianMs: busy.longestMs,
      note: `${busy.requests} requests${isGood ? '' : `, WANTED: ${LONG_TASK_MS} ms, ${FEW_REQUESTS} requests`}`,
    },
    { group: calls, name: 'a statistic', medianMs: measure(send, STATISTICS, flush) },
    {
      group: calls,
      name: 'a measured API call',
      medianMs: measure(() => measureApi(response, { url, duration: 40 }), 1000, radars.flush),
    },
    { group: calls, name: 'a reported error', medianMs: measure(report, 100, flush) },
  ];
}
