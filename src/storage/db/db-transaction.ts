import { createSingleFlight } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { abortTransaction, commitTransaction, watchTransactionEnd } from './idb/transaction-end';
import { untilLost } from './idb/until-lost';

export type TransactionMode = 'readonly' | 'readwrite';

/** "auto": the library commits by itself; "manual": the owner calls `commit` or `rollback`. */
export type TransactionControl = 'auto' | 'manual';

const BEGIN_TIMEOUT_MS = 1_000_000;

/** What the transport and the transaction know together of a transaction in the native database. */
export class BridgeTransactionState {
  /** Given by the native side. */
  id: string | undefined;
  /** Statements on their way. */
  runs = 0;
  state: 'idle' | 'active' | 'closed' = 'idle';
  isRolledBack = false;

  /** What was done in it is undone: to go on as if nothing had happened would lose changes in silence. */
  checkNotRolledBack(): void {
    if (this.isRolledBack) throw new Error(`The transaction was rolled back. transactionId: ${this.id}`);
  }
}

export interface SqlTransactionTransport {
  /** Answers the id of the new transaction. */
  beginTransaction(mode: TransactionMode): Promise<string>;
  commitTransaction(id: string | undefined): Promise<void>;
  rollbackTransaction(id: string | undefined): Promise<void>;
}

interface DbTransactionInit<N> {
  mode: TransactionMode;
  control: TransactionControl;
  begin: () => Promise<void>;
  commit: () => Promise<void>;
  rollback: () => Promise<void>;
  native?: N;
}

/** One transaction of either engine, as callers pass it from store call to store call. */
export class DbTransaction<N = unknown> {
  readonly mode: TransactionMode;
  readonly control: TransactionControl;
  /** Makes the transaction usable. */
  readonly begin: () => Promise<void>;
  /** Completes once the changes are stored. */
  readonly commit: () => Promise<void>;
  readonly rollback: () => Promise<void>;
  readonly native?: N;

  constructor({ mode, control, begin, commit, rollback, native }: DbTransactionInit<N>) {
    this.mode = mode;
    this.control = control;
    this.begin = begin;
    this.commit = commit;
    this.rollback = rollback;
    this.native = native;
  }

  static isTransaction(value: unknown): value is DbTransaction {
    return value instanceof DbTransaction;
  }

  /** A read-write transaction serves reads as well. */
  static checkTransactionMode(expected: TransactionMode, transaction: DbTransaction): void {
    if (transaction.mode === expected || transaction.mode === 'readwrite') return;
    throw new Error(`Transaction mode mismatch: expected "${expected}", got "${transaction.mode}"`);
  }

  static fromIDBTransaction(native: IDBTransaction): DbTransaction<IDBTransaction> {
    const end = watchTransactionEnd(native);
    return new DbTransaction({
      mode: native.mode === 'readonly' ? 'readonly' : 'readwrite',
      control: 'auto',
      native,
      begin: () => Promise.resolve(),
      commit: () => {
        commitTransaction(native);
        return untilLost(native, () => end);
      },
      rollback: () => {
        abortTransaction(native);
        return Promise.resolve();
      },
    });
  }

  static fromSQLBridge(
    mode: TransactionMode,
    control: TransactionControl,
    transport: SqlTransactionTransport,
  ): DbTransaction<BridgeTransactionState> {
    const native = new BridgeTransactionState();
    const start = createSingleFlight(
      async () => {
        native.id = await transport.beginTransaction(mode);
        if (native.isRolledBack) await transport.rollbackTransaction(native.id);
        native.checkNotRolledBack();
        native.state = 'active';
      },
      BEGIN_TIMEOUT_MS,
      { errorMessage: `Send BEGIN "${mode}" transaction` },
    );
    return new DbTransaction({
      mode,
      control,
      native,
      begin: async () => {
        if (native.state === 'active') return;
        if (native.state === 'closed') {
          throw new Error(
            `Attempted to start closed transaction. transactionId: ${native.id}; mode: ${mode}.`,
          );
        }
        await start.execute();
      },
      commit: async () => {
        if (control === 'manual') native.checkNotRolledBack();
        // A commit must never cut off a statement that is still on its way.
        if (native.runs > 0 || native.state !== 'active') return;
        native.state = 'closed';
        try {
          await transport.commitTransaction(native.id);
        } catch (error) {
          // SQLite keeps a transaction open whose commit came while others read, and nobody could write any more.
          native.isRolledBack = true;
          await transport.rollbackTransaction(native.id).catch(noop);
          throw error;
        }
      },
      rollback: async () => {
        const { state } = native;
        if (state === 'closed') return;
        // Also before it has begun: a statement that comes later would begin it, and then nobody would end it.
        native.state = 'closed';
        native.isRolledBack = true;
        if (state === 'active') await transport.rollbackTransaction(native.id);
      },
    });
  }
}
