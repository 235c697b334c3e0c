import { setTimeout as sleep } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { PATIENCE_MS } from '../support/patience';

const STEP_MS = 250;
/** A tap may need the page to go on. */
const LONGEST_LOOK_MS = 2000;

/**
 * The clock of a page, which goes on only while the page waits for nothing but time. So a minute of waiting is over at
 * once, and a busy machine makes no answer late, and no button go away under the finger.
 */
export class PageClock {
  nowMs = 0;
  private isOver = false;
  private looks = 0;
  private running: Promise<void> | undefined;

  constructor(
    private readonly page: Page,
    /** Whether an answer is about to come. */
    private readonly isBusy: () => boolean,
  ) {}

  async start(time: number): Promise<void> {
    // It goes by itself until it is paused, which takes a busy machine a while.
    await this.page.clock.install({ time: time - 600_000 });
    await this.page.clock.pauseAt(time);
    this.running = this.run();
  }

  async stop(): Promise<void> {
    this.isOver = true;
    await this.running;
  }

  async pass(ms: number): Promise<void> {
    const end = this.nowMs + ms;
    await this.until(async () => this.nowMs >= end, Number.POSITIVE_INFINITY);
  }

  /** Gives back whether it came true before the page's clock had reached `deadline`. */
  async until(isTrue: () => Promise<boolean>, deadline: number): Promise<boolean> {
    for (;;) {
      // Before the look: it takes time itself.
      const isLate = this.nowMs >= deadline;
      if (await this.look(isTrue)) return true;
      if (isLate || this.isOver) return false;
      // Nothing is new before time has passed.
      for (const before = this.nowMs; this.nowMs === before && !this.isOver; ) await sleep(5);
    }
  }

  private async look(isTrue: () => Promise<boolean>): Promise<boolean> {
    this.looks += 1;
    try {
      return await isTrue();
    } finally {
      this.looks -= 1;
    }
  }

  private async run(): Promise<void> {
    let busySince = Date.now();
    while (!this.isOver) {
      const longestMs = this.isBusy() ? PATIENCE_MS : this.looks > 0 ? LONGEST_LOOK_MS : 0;
      if (Date.now() < busySince + longestMs) {
        await sleep(2);
        continue;
      }
      busySince = Date.now();
      // Between two documents there is none whose clock could go on.
      const hasPassed = await this.page.clock.runFor(STEP_MS).then(
        () => true,
        () => false,
      );
      if (hasPassed) this.nowMs += STEP_MS;
      else await sleep(5);
    }
  }
}
