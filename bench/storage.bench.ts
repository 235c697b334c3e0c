/*
 * Runs the storage benchmark in a real Chromium and turns its timings into medians. A temporary
 * directory holds both the browser profile and the SQL data; a local server gives out the
 * benchmark page and the SQL handler. Each round is one call into that page, which returns
 * milliseconds by task and library, and these are gathered into lists before the medians are
 * taken.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { createSqlHandler } from '../host/sql';
import { serveScript } from '../tests/storage/script-page';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import type { LibraryName } from './storage/page';

const ROUNDS = 21;
/** Each statement is a message to the native side: a round takes as long as all others together. */
const SQL_ROUNDS = 3;
const WARM_UP_ROUNDS = 1;

const groups = {
  write: '5,000 events written at once',
  range: '20 weeks of events read on an index',
  reads: '500 single reads',
  updates: '500 updates',
};

const libraries = {
  ours: 'calendar database',
  dexie: 'dexie',
  idb: 'idb',
  sql: 'calendar database on SQL',
};

async function measure(directory: string): Promise<Record<string, Record<string, number[]>>> {
  const handler = createSqlHandler({ directory: join(directory, 'sql') });
  const server = await serveScript('bench/storage/page.ts', () => handler);
  // With a profile of its own the databases lie on the disk, as in the app; else they would stay in memory.
  const context = await chromium.launchPersistentContext(join(directory, 'profile'), {
    executablePath: process.env.CHROMIUM || undefined,
  });
  try {
    const page = await context.newPage();
    await page.goto(server.url);
    const durations: Record<string, Record<string, number[]>> = {};
    // Rounds run from -1 to 20. The negative one is the warm-up, and as it is also below
    // `SQL_ROUNDS` it warms the SQL variant too, which ends up with 3 measured rounds against 21
    // for the others.
    for (let round = -WARM_UP_ROUNDS; round < ROUNDS; round += 1) {
      const names: LibraryName[] =
        round < SQL_ROUNDS ? ['ours', 'dexie', 'idb', 'sql'] : ['ours', 'dexie', 'idb'];
      // `evaluate` passes a single serialisable argument, so names and round travel as one pair.
      const results = await page.evaluate(([taken, number]) => window.runRound(taken, number), [
        names,
        round,
      ] as const);
      if (round < 0) continue;
      for (const [task, byLibrary] of Object.entries(results)) {
        for (const [name, duration] of Object.entries(byLibrary)) {
          durations[task] ??= {};
          durations[task][name] ??= [];
          durations[task][name].push(duration);
        }
      }
    }
    return durations;
  } finally {
    await context.close();
    server.close();
    handler.close();
  }
}

export async function run(): Promise<BenchResult[]> {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  try {
    const durations = await measure(directory);
    return Object.entries(groups).flatMap(([task, group]) => {
      const medians = Object.fromEntries(
        Object.keys(libraries).map((name) => [name, getMedian(durations[task]?.[name] ?? [])]),
      );
      const { ours = 0, dexie = 0, idb = 0 } = medians;
      return Object.entries(libraries).map(([key, name]): BenchResult => {
        const result = { group, name, medianMs: medians[key] ?? Number.NaN };
        if (key !== 'ours') return result;
        const note = `${(ours / dexie).toFixed(2)} × dexie, ${(ours / idb).toFixed(2)} × idb`;
        // The ratio is taken against the faster of the two: 12 ms against dexie's 10 and idb's 8
        // gives 1.5, with 1.20 and 1.50 in the note.
        return { ...result, ratio: ours / Math.min(dexie, idb), note };
      });
    });
  } finally {
    // By now `measure` has closed the browser and the handler, which kept their files in here.
    rmSync(directory, { recursive: true });
  }
}
