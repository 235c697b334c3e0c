/*
 * Makes a journey from each of a run of seeds and gathers those that end in a fault, with their
 * story and the lines that differ.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { setUserTimezone } from '@/config/user-time';
import { makeJourney } from './testing/make-journey';

/* SERIES_RUNS=5000 makes a long run; with SERIES_SEED=n SERIES_RUNS=1 a failed one happens again. */
const RUNS = Number(process.env.SERIES_RUNS ?? 15);
const FIRST_SEED = Number(process.env.SERIES_SEED ?? 1);
/**
 * Ten minutes and a second for each run: 615 seconds for the usual 15.
 */
const LIMIT_MS = 600_000 + RUNS * 1000;

afterEach(() => {
  vi.unstubAllEnvs();
  setUserTimezone(null);
});

it(
  'shows on each day what a person made of it',
  async () => {
    const failed: string[] = [];
    for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed += 1) {
      const { story, fault } = await makeJourney(seed);
      if (!fault) continue;
      const missing = fault.expected.filter((line) => !fault.seen.includes(line));
      const odd = fault.seen.filter((line) => !fault.expected.includes(line));
      failed.push(
        [`seed ${seed}`, ...story, 'missing:', ...missing.slice(0, 6), 'odd:', ...odd.slice(0, 6)].join('\n'),
      );
      // Six failed seeds are enough to read.
      if (failed.length > 5) break;
    }
    // Compared as text, so that the stories themselves appear in the message of the failed test.
    expect(failed.join('\n\n')).toBe('');
  },
  LIMIT_MS,
);
