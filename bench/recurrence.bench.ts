/*
 * Measures how long the calendar backend takes to read one month in a real browser, with 20,000
 * stored events and with 2,000. The databases are filled once through the page, and each round
 * then reloads it and reads both logins twice, first cold and then warm. The results of the
 * expansion come before these in the list. The browser profile lies in a temporary directory that
 * is removed at the end, also after a failure.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { serveScript } from '../tests/storage/script-page';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { measureExpansion } from './recurrence/expansion';

const ROUNDS = 15;
/** Stored events outside the month, by login. */
const STORED_EVENTS = { whole: 20_000, tenth: 2000 };

type Login = keyof typeof STORED_EVENTS;
type Durations = Record<Login, number[]>;

function toResults(temperature: string, { whole, tenth }: Durations, shown: number): BenchResult[] {
  const group = `one month of 20,000 stored events and 1,000 endless series, ${temperature}`;
  // Medians of 30 ms and 25 ms would give the note 1.20 times as much.
  const medianMs = getMedian(whole);
  const tenthMs = getMedian(tenth);
  return [
    { group, name: 'calendar backend', medianMs, note: `${shown} events shown` },
    {
      group,
      name: 'with a tenth of the stored events',
      medianMs: tenthMs,
      note: `ten times as many cost ${(medianMs / tenthMs).toFixed(2)} times as much`,
    },
  ];
}

/** Both databases take turns, so that whatever slows the machine slows them both. */
async function measureMonth(directory: string): Promise<BenchResult[]> {
  const server = await serveScript('bench/recurrence/page.ts', () => {
    throw new Error('The page asks for no native database');
  });
  // With a profile of its own the databases lie on the disk, as in the app; else they would stay in memory.
  const context = await chromium.launchPersistentContext(directory, {
    executablePath: process.env.CHROMIUM || undefined,
  });
  try {
    const page = await context.newPage();
    await page.goto(server.url);
    for (const [login, count] of Object.entries(STORED_EVENTS)) {
      // evaluate hands over a single argument, so the login and the count travel as one array.
      await page.evaluate(([name, events]) => window.fill(name, events), [login, count] as const);
    }
    const cold: Durations = { whole: [], tenth: [] };
    const warm: Durations = { whole: [], tenth: [] };
    let shown = 0;
    for (let round = 0; round < ROUNDS; round += 1) {
      const logins: Login[] = round % 2 ? ['whole', 'tenth'] : ['tenth', 'whole'];
      // The reload drops what the page holds in memory but leaves the databases. The cold pass
      // must therefore come first after it.
      await page.reload();
      for (const durations of [cold, warm]) {
        for (const login of logins) {
          const { duration, events } = await page.evaluate((name) => window.readMonth(name), login);
          durations[login].push(duration);
          // Overwritten by each read. The last round is even and ends with the whole set, so the
          // note shows the count of that one.
          shown = events;
        }
      }
    }
    return [...toResults('cold', cold, shown), ...toResults('warm', warm, shown)];
  } finally {
    await context.close();
    server.close();
  }
}

export async function run(): Promise<BenchResult[]> {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  try {
    // The expansion is measured to its end before the browser starts.
    return [...measureExpansion(), ...(await measureMonth(directory))];
  } finally {
    // Comes after the context is closed, since the browser keeps its profile in this directory.
    rmSync(directory, { recursive: true });
  }
}
