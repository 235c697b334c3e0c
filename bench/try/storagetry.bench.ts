import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { createSqlHandler } from '../../host/sql';
import { serveScript } from '../../tests/storage/script-page';
import type { BenchResult } from '../bench-result';

const ROUNDS = 11;
/** Each statement is a message to the native side: a round takes as long as all others together. */
const SQL_ROUNDS = 3;
const WARM_UP_ROUNDS = 2;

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
  waited: 'waited',
};

function getMedian(durations: readonly number[]): number {
  const sorted = [...durations].sort((first, second) => first - second);
  return sorted[Math.floor(sorted.length / 2)] ?? Number.NaN;
}

/** All libraries take turns, each time in another order, so that whatever slows the machine slows them all. */
async function measure(directory: string): Promise<Record<string, Record<string, number[]>>> {
  const handler = createSqlHandler({ directory: join(directory, 'sql') });
  const server = await serveScript('bench/try/page.ts', () => handler);
  // With a profile of its own the databases lie on the disk, as in the app; else they would stay in memory.
  const context = await chromium.launchPersistentContext(join(directory, 'profile'), {
    executablePath: process.env.CHROMIUM || undefined,
  });
  try {
    const page = await context.newPage();
    await page.goto(server.url);
    const names = Object.keys(libraries);
    const durations: Record<string, Record<string, number[]>> = {};
    for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
      const shift = round % names.length;
      for (const name of [...names.slice(shift), ...names.slice(0, shift)]) {
        if (name === 'sql' && round >= SQL_ROUNDS + WARM_UP_ROUNDS) continue;
        const results = await page.evaluate(([library, run]) => window.runRound(library, run), [
          name,
          round,
        ] as const);
        if (round < WARM_UP_ROUNDS) continue;
        for (const [task, duration] of Object.entries(results)) {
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
        return { ...result, ratio: ours / Math.min(dexie, idb), note };
      });
    });
  } finally {
    rmSync(directory, { recursive: true });
  }
}
