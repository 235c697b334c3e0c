import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it, vi } from 'vitest';
import { makeJourney } from './journey';
import { NOW } from './requests';

// Loaded late otherwise, while a journey's clock runs on.
import '@/offline/moved-events';
import '@/offline/layer/queue/follow-zone';
import '@/offline/layer/queue/reach-parts';
import '@/offline/moved-events';

/* OFFLINE_RUNS=10000 makes a long run; with OFFLINE_SEED=n OFFLINE_RUNS=1 a failed one happens again. */
const RUNS = Number(process.env.OFFLINE_RUNS ?? 40);
const FIRST_SEED = Number(process.env.OFFLINE_SEED ?? 1);

/** Time passes only while everybody waits, so a seed decides the order of all things. */
async function play(seed: number) {
  vi.useFakeTimers({ now: NOW, toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance'] });
  const directory = mkdtempSync(join(tmpdir(), 'calendar-journey-'));
  let isOver = false;
  const journey = makeJourney(seed, directory).finally(() => {
    isOver = true;
  });
  const passTime = async () => {
    while (!isOver) await vi.advanceTimersToNextTimerAsync();
  };
  try {
    return (await Promise.all([journey, passTime()]))[0];
  } finally {
    vi.useRealTimers();
    rmSync(directory, { recursive: true });
  }
}

afterEach(() => vi.useRealTimers());

it.each(Array.from({ length: RUNS }, (_, run) => FIRST_SEED + run))(
  'nothing is lost on journey %i',
  async (seed) => {
    const { story, faults } = await play(seed);
    expect(faults.join('\n'), `${story}\n`).toBe('');
  },
);
