/** Some 24.8 days. The platform fires a longer timer at once. */
const LONGEST_STEP_MS = 2147483647;

/** At most one pending call, however far off: starting it again calls the earlier one off. */
export class LongTimer {
  private handle: ReturnType<typeof setTimeout> | undefined;

  get isPending(): boolean {
    return this.handle !== undefined;
  }

  start(callback: () => void, delayMs: number): void {
    this.cancel();
    const stepMs = Math.min(delayMs, LONGEST_STEP_MS);
    this.handle = setTimeout(() => {
      this.handle = undefined;
      if (stepMs < delayMs) this.start(callback, delayMs - stepMs);
      else callback();
    }, stepMs);
  }

  cancel(): void {
    clearTimeout(this.handle);
    this.handle = undefined;
  }
}
