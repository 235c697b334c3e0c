/*
 * Renders over 10,000 documents with the built page server in this process, and compares the time
 * around the 100th request with that around the 10,000th. It also reports how much the heap has
 * changed since the 1,000th. Every request has a different user and configuration, so a server
 * that kept something of each would grow.
 */
import { loadTemplateEngine } from '../host/page-server/template-engine';
import { getRemoteKeys } from '../host/server/remote-keys';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';

const REQUESTS = 10_000;
/** The requests on either side of the one that a figure stands for. */
const WINDOW = 50;

const Config = getRemoteKeys('full', 'https://calendar.korvalo.example');

/** No two alike: whatever the server kept of them would add up. */
function getVariables(index: number) {
  return {
    HOST: 'calendar.korvalo.example',
    CurrentURL: `/day/2027/3/17?visit=${index}`,
    ActiveEmail: `user${index}@korvalo.example`,
    raw_ostrel: JSON.stringify({ Config: { ...Config, [`experiment-${index}`]: true } }),
    raw_livrac: JSON.stringify({ flags: { [index]: 'seen' } }),
  };
}

function measureHeap(): number {
  // gc exists only when Node runs with --expose-gc. Without it the figure includes garbage not yet
  // collected.
  globalThis.gc?.();
  return process.memoryUsage().heapUsed;
}

export async function run(): Promise<BenchResult[]> {
  const engine = loadTemplateEngine('dist/server/page-server.js');
  // The extra 50 requests fill the upper half of the window around the 10,000th.
  const durations = new Float64Array(REQUESTS + WINDOW);
  let earlyHeap = 0;
  for (const index of durations.keys()) {
    // By then the runtime has compiled what it will.
    if (index === REQUESTS / 10) earlyHeap = measureHeap();
    const variables = getVariables(index);
    const start = performance.now();
    const html = engine(variables);
    durations[index] = performance.now() - start;
    // Checked after the clock has stopped, so the search costs the figure nothing.
    if (!html.includes(variables.ActiveEmail)) throw new Error(`Request ${index} gave no page of its user`);
  }
  const growth = (measureHeap() - earlyHeap) / 1000;

  // For 100 this is the median of the entries 50 to 149.
  const around = (request: number) => getMedian([...durations.subarray(request - WINDOW, request + WINDOW)]);
  const group = 'page server: one rendered document';
  const note = `memory has changed by ${growth.toFixed(0)} kB since the 1,000th`;
  return [
    { group, name: 'the 100th request', medianMs: around(100) },
    {
      group,
      name: 'the 10,000th request',
      medianMs: around(REQUESTS),
      ratio: around(REQUESTS) / around(100),
      note,
    },
  ];
}
