import type { FetchResult } from '@apollo/client/core';
import { isAbortError } from '@/foundation/errors';

/** What became of an operation on the device or at the server. */
export type OperationOutcome = { source: 'offline' | 'online' } & (
  | { state: 'fulfilled'; data: FetchResult }
  | { state: 'aborted' | 'net-error' | 'no-auth' | 'error'; data: unknown }
);

export function toLocalOutcome(result: Promise<FetchResult>): Promise<OperationOutcome> {
  return result.then(
    (data) => ({ source: 'offline', state: 'fulfilled', data }),
    (error: unknown) => ({
      source: 'offline',
      state: isAbortError(error) ? 'aborted' : 'error',
      data: error,
    }),
  );
}

export function unwrap(outcome: OperationOutcome): FetchResult {
  if (outcome.state !== 'fulfilled') throw outcome.data;
  return outcome.data;
}
