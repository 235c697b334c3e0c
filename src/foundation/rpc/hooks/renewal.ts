type RenewalOutcome = 'renewed' | 'failed' | 'given-up';

export interface Renewal<C> {
  /** Renewals that were started in a row without a success. */
  readonly attempt: number;
  /** Joins the renewal that is under way or starts one. */
  run: (context: C) => Promise<RenewalOutcome>;
}

/** Renews credentials once for all calls that need them; after `retries` failures in a row it gives up. */
export function createRenewal<C>(
  retries: number,
  renew: (context: C, attempt: number) => Promise<void>,
): Renewal<C> {
  let attempt = 0;
  let running: Promise<RenewalOutcome> | undefined;

  async function start(context: C): Promise<RenewalOutcome> {
    attempt += 1;
    try {
      await renew(context, attempt);
      attempt = 0;
      return 'renewed';
    } catch {
      if (attempt < retries) return 'failed';
      // The next refusal, maybe hours later, deserves new attempts.
      attempt = 0;
      return 'given-up';
    } finally {
      running = undefined;
    }
  }

  return {
    get attempt() {
      return attempt;
    },
    run(context) {
      running ??= start(context);
      return running;
    },
  };
}
