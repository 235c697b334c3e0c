/**
 * Keeps track of whether a worker can be given calls, and probes it at intervals until it answers.
 * `markUnhealthy` turns it off but starts no probing; that takes a call of `startHealthCheck`. A
 * probe that succeeds marks the worker healthy, stops the interval and then runs `afterRecovery`.
 * Subclasses supply the probe itself, and the hooks are told of each change.
 */
export interface HealthStats {
  called: number;
  success: number;
  /** Calls that the page had to do itself. */
  failed: number;
  lastCallTs: number;
  lastSuccessTs: number;
  lastFailTs: number;
}

export interface HealthHooks {
  onRecovery?: (info: { downtime: number }, stats: HealthStats) => unknown;
  onUnavailable?: (error: unknown, stats: HealthStats) => unknown;
  onHealthCheckFail?: (error: unknown, stats: HealthStats) => unknown;
}

export interface HealthCheckerOptions {
  enabled: boolean;
  /** Milliseconds between probes. */
  healthCheckInterval?: number;
  /** Milliseconds that a probe waits for its answer. */
  healthCheckTimeout?: number;
}

/**
 * Pairs each counter with its time, so that `updateStats` changes both.
 */
const TIME_FIELDS = { called: 'lastCallTs', success: 'lastSuccessTs', failed: 'lastFailTs' } as const;

/** Knows whether a worker answers, and asks one that did not until it does again. */
export abstract class HealthChecker {
  /**
   * The last change of health, or the creation; downtime is measured from here.
   */
  private changedAt = Date.now();
  private timer: ReturnType<typeof setInterval> | undefined;
  private readonly hooks: HealthHooks[] = [];
  private readonly stats: HealthStats = {
    called: 0,
    success: 0,
    failed: 0,
    lastCallTs: 0,
    lastSuccessTs: 0,
    lastFailTs: 0,
  };

  constructor(
    private readonly options: HealthCheckerOptions,
    protected isHealthy: boolean,
  ) {}

  /** Whether calls may go to the worker. */
  runHealthCheck(): boolean {
    return this.isHealthy;
  }

  startHealthCheck(): void {
    // A running interval is kept, so repeated calls are harmless. The first probe comes only after
    // a full interval.
    this.timer ??= setInterval(() => void this.probe(), this.options.healthCheckInterval ?? 60_000);
  }

  stopHealthCheck(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  markUnhealthy(error: unknown): void {
    this.isHealthy = false;
    for (const { onUnavailable } of this.hooks) onUnavailable?.(error, this.stats);
    // A repeated call moves this on, so downtime counts from the latest one.
    this.changedAt = Date.now();
  }

  addSwHealthHooks(...hooks: HealthHooks[]): void {
    this.hooks.push(...hooks);
  }

  updateStats(kind: keyof typeof TIME_FIELDS): void {
    this.stats[TIME_FIELDS[kind]] = Date.now();
    this.stats[kind] += 1;
  }

  /**
   * The live object, which the hooks get too: its numbers go on changing.
   */
  getStats(): HealthStats {
    return this.stats;
  }

  protected abstract sendProbe(maxWait: number): Promise<unknown>;

  /** What a worker that is back has to be told. */
  protected afterRecovery?(): Promise<unknown>;

  protected async probe(): Promise<void> {
    try {
      await this.sendProbe(this.options.healthCheckTimeout ?? 10_000);
      this.markHealthy();
      this.stopHealthCheck();
      // Calls may go to the worker again by now, so a failure here is only reported to the hooks.
      await this.afterRecovery?.();
    } catch (error) {
      for (const { onHealthCheckFail } of this.hooks) onHealthCheckFail?.(error, this.stats);
    }
  }

  private markHealthy(): void {
    this.isHealthy = true;
    const now = Date.now();
    for (const { onRecovery } of this.hooks) onRecovery?.({ downtime: now - this.changedAt }, this.stats);
    this.changedAt = now;
  }
}
