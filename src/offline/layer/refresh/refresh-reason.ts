import type { Operation } from '@apollo/client/core';
import type { OperationOutcome } from '../link/operation-outcome';

/** Why the screens' queries are asked again. */
export type RefreshReason =
  /** The server has answered an operation that the device had answered before. */
  | { type: 'online-resp'; action: string; operation: Operation; response: OperationOutcome }
  | { type: 'cache-update'; action: string; operation: Operation }
  | { type: 'offline-sync'; action: string; meta: { categories: readonly string[] } }
  /** The copy has got back what changes had replaced. */
  | { type: 'undo'; action: string }
  | { type: 'devtool'; action: 'devtool' };
