import type { DoneChange } from '../queue/send-change';

/** What became of an operation on the device or at the server. */
export type OperationOutcome = { source: 'offline' | 'online' } & (
  | ({ state: 'fulfilled' } & DoneChange)
  | { state: 'aborted' | 'net-error' | 'no-auth' | 'error'; data: unknown }
);
