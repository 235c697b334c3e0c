import type { FetchResult } from '@apollo/client/core';

/** What became of an operation on the device or at the server. */
export type OperationOutcome = { source: 'offline' | 'online' } & (
  | { state: 'fulfilled'; data: FetchResult }
  | { state: 'aborted' | 'net-error' | 'no-auth' | 'error'; data: unknown }
);
