/*
 * Times how long the calendar server's own code takes to answer the page's question for a month,
 * called directly without HTTP, with a larger and a smaller store on disk. `run` fills one
 * directory for each size, then opens them anew in every round and reads the month twice: the
 * first reading is the cold one, the second the warm one. `readMonth` does the timing, and
 * `toResults` turns the collected times into medians and a ratio between the sizes. The
 * directories are removed even if a reading fails.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { executeOperation } from '../host/calendar/api/execute-operation';
import { readPageDocuments } from '../host/calendar/testing/page-documents';
import { CalendarWorld } from '../host/calendar/world/calendar-world';
import { createPerson, toDefaultCalendarUid } from '../host/calendar/world/create-person';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { MONTH, makeEarlierEvents, makeMonthEvents } from './recurrence/month-events';

const ROUNDS = 15;
const EMAIL = 'bench@korvalo.example';
/** Stored events outside the month. */
const STORED_EVENTS = { whole: 20_000, tenth: 2000 };

type Size = keyof typeof STORED_EVENTS;

async function fill(directory: string, count: number): Promise<void> {
  // The world is closed again at the end, since `run` opens the same directory afresh for its
  // readings.
  const world = await CalendarWorld.open(directory);
  const { backend } = await createPerson(world, { email: EMAIL });
  const calendar = { uid: toDefaultCalendarUid(EMAIL), type: 'PERSONAL' } as const;
  // The month's events are the same for both sizes. `count` governs just the earlier ones, which
  // are written batch by batch.
  for (const events of [makeMonthEvents(), ...makeEarlierEvents(count)]) {
    await backend.eventService.writeEventsDumb({ events: events.map((event) => ({ ...event, calendar })) });
  }
  await world.close();
}

/** Milliseconds until the answer to the page's own question is there as text. */
async function readMonth(world: CalendarWorld, query: string): Promise<{ duration: number; shown: number }> {
  // Opening the account and turning the answer into text both fall within the measured time.
  const start = performance.now();
  const call = {
    world,
    account: await world.openAccount(EMAIL),
    origin: '',
    canShowHtml: true,
    partialErrors: [],
    takeFault: () => null,
    clearFaults: () => undefined,
  };
  const answer = await executeOperation(call, {
    query,
    variables: { ...MONTH, firstAttendees: 3, descType: 'HTML' },
  });
  // A failed operation reports its errors in the answer. Without this check it would be timed as a
  // remarkably quick success.
  if (answer.errors) throw answer.errors[0];
  JSON.stringify(answer);
  const shown = Array.isArray(answer.data?.events) ? answer.data.events.length : 0;
  return { duration: performance.now() - start, shown };
}

function toResults(temperature: string, durations: Record<Size, number[]>, shown: number): BenchResult[] {
  const group = `server: one month of 20,000 stored events and 1,000 endless series, ${temperature}`;
  const [medianMs, tenthMs] = [getMedian(durations.whole), getMedian(durations.tenth)];
  // Medians of 30 ms and 20 ms, for example, give 1.50. A figure near 1 means that the stored
  // events outside the month cost little.
  const note = `ten times as many cost ${(medianMs / tenthMs).toFixed(2)} times as much`;
  return [
    { group, name: 'calendar server', medianMs, note: `${shown} events shown` },
    { group, name: 'with a tenth of the stored events', medianMs: tenthMs, note },
  ];
}

export async function run(): Promise<BenchResult[]> {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  const query = readPageDocuments().get('FetchEvents') ?? '';
  const cold: Record<Size, number[]> = { whole: [], tenth: [] };
  const warm: Record<Size, number[]> = { whole: [], tenth: [] };
  let shown = 0;
  try {
    for (const [size, count] of Object.entries(STORED_EVENTS)) await fill(join(directory, size), count);
    for (let round = 0; round < ROUNDS; round += 1) {
      // The sizes swap places from round to round, so a machine that slows down over time doesn't
      // burden one of them more.
      const sizes: Size[] = round % 2 ? ['whole', 'tenth'] : ['tenth', 'whole'];
      for (const size of sizes) {
        const world = await CalendarWorld.open(join(directory, size));
        // The order is essential: the first reading meets a world just opened, the second finds
        // whatever the first left in memory.
        for (const durations of [cold, warm]) {
          const { duration, shown: count } = await readMonth(world, query);
          durations[size].push(duration);
          // Keeps the count of the last reading. Round 14 is even and ends with `whole`, so the
          // number reported belongs to the full store.
          shown = count;
        }
        await world.close();
      }
    }
    return [...toResults('cold', cold, shown), ...toResults('warm', warm, shown)];
  } finally {
    rmSync(directory, { recursive: true });
  }
}
