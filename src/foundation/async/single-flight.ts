import { isNumber } from '@/foundation/guards';
import { type TimeoutOptions, withTimeout } from './with-timeout';

type FlightStatus = 'idle' | 'pending' | 'fulfilled' | 'rejected';

export interface SingleFlightOptions extends TimeoutOptions {
  /** Whether a failure is forgotten, so that the next call tries again (default) or gets the same failure. */
  clearOnError?: boolean;
}

export interface SingleFlight<A extends unknown[], T> {
  execute: (...args: A) => Promise<T>;
  clear: () => void;
  getPromise: () => Promise<T> | undefined;
  getPromiseStatus: () => FlightStatus;
}

/**
 * Runs the operation once for everybody who asks: calls share the running work and, until `clear`, also its
 * result. The arguments of the first caller count.
 */
export function createSingleFlight<A extends unknown[], T>(
  operation: (...args: A) => T | PromiseLike<T>,
  timeoutOrOptions?: number | SingleFlightOptions,
  options?: SingleFlightOptions,
): SingleFlight<A, T> {
  const timeoutMs = isNumber(timeoutOrOptions) ? timeoutOrOptions : undefined;
  const { clearOnError = true, ...timeoutOptions }: SingleFlightOptions = {
    ...(isNumber(timeoutOrOptions) ? undefined : timeoutOrOptions),
    ...options,
  };
  let shared: Promise<T> | undefined;
  let status: FlightStatus = 'idle';

  function clear(): void {
    shared = undefined;
    status = 'idle';
  }

  async function start(args: A): Promise<T> {
    if (timeoutMs === undefined) return operation(...args);
    return withTimeout(() => operation(...args), timeoutMs, timeoutOptions);
  }

  function execute(...args: A): Promise<T> {
    if (shared) return shared;
    status = 'pending';
    const flight: Promise<T> = start(args).then(
      (value) => {
        // A flight that was cleared while it ran must not speak for the one after it.
        if (shared === flight) status = 'fulfilled';
        return value;
      },
      (error: unknown) => {
        if (shared === flight) {
          status = 'rejected';
          if (clearOnError) clear();
        }
        throw error;
      },
    );
    shared = flight;
    return flight;
  }

  return { execute, clear, getPromise: () => shared, getPromiseStatus: () => status };
}

/** Calls made while the work runs share it; a call made after it settled starts anew. */
export function singleFlight<A extends unknown[], T>(
  operation: (...args: A) => T | PromiseLike<T>,
  timeout?: number | SingleFlightOptions,
  options?: SingleFlightOptions,
): (...args: A) => Promise<T> {
  const flight = createSingleFlight(operation, timeout, options);
  return async (...args) => {
    const shared = flight.execute(...args);
    try {
      return await shared;
    } finally {
      if (flight.getPromise() === shared) flight.clear();
    }
  };
}
