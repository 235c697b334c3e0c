/*
 * Carries SQL statements to the native database as typed messages and gives each read or write its
 * transaction. Such a statement first settles on a transaction, waits for its begin, and then goes
 * through send, which adds the id, counts the running statement and logs both directions with
 * values hidden. Success schedules the commit of an automatic transaction, while a manual one
 * waits for its owner; a failure rolls back either kind. The transaction objects in turn call this
 * class to begin, commit and roll back, so both sides share the id, the state and the run count.
 */
import { noop } from '@/foundation/functions';
import { isObject, isString } from '@/foundation/guards';
import type { DatabaseInit, DatabaseLogger, SqlBridge } from '../database';
import {
  BridgeTransactionState,
  DbTransaction,
  type SqlTransactionTransport,
  type TransactionControl,
  type TransactionMode,
} from '../db-transaction';
import { completeTransaction } from '../in-transaction';
import { SqlBridgeError } from '../sql-bridge-error';

export interface Statement {
  readonly query: string;
}

export interface StatementOptions {
  readonly transaction?: DbTransaction;
  /** Nothing else has to happen together with it. */
  readonly isAlone?: boolean;
}

export type Answer = Readonly<Record<PropertyKey, unknown>>;

type TransportInit = Pick<DatabaseInit, 'bridge' | 'logger' | 'suppressAutoCommitErrors'>;

/** Statements carry people's events and contacts: a log gets what stands before the first value. */
function hideValues(request: object): object {
  if (!('query' in request) || !isString(request.query)) return request;
  // With INSERT INTO t VALUES ('a') the log gets INSERT INTO t VALUES (… [26 chars]; a query
  // without quotes is logged whole.
  const [head = ''] = request.query.split("'", 1);
  if (head.length === request.query.length) return request;
  return { ...request, query: `${head}… [${request.query.length} chars]` };
}

function hideRows(answer: Answer): object {
  return Array.isArray(answer.data) ? { ...answer, data: `[${answer.data.length} rows]` } : answer;
}

/** Some systems repeat the refused statement, and errors are logged, too. */
function hideRefusedValues(answer: Answer): Answer {
  const { error } = answer;
  if (!isObject(error) || !isString(error.text)) return answer;
  // A quote counts only after a bracket, comma or equals sign, so an apostrophe in a word stays;
  // the s flag lets the cut run across line breaks to the end.
  return { ...answer, error: { ...error, text: error.text.replace(/([(,=] ?)'.*/s, '$1…') } };
}

function getState({ native }: DbTransaction): BridgeTransactionState {
  if (native instanceof BridgeTransactionState) return native;
  throw new TypeError('The transaction belongs to another database engine');
}

function toErrorOption(value: unknown): string | number | undefined {
  return isString(value) || typeof value === 'number' ? value : undefined;
}

function toSqlBridgeError(answer: Answer): SqlBridgeError {
  const native = isObject(answer.error) ? answer.error : {};
  const cause =
    'transactionId' in answer ? { ...native, transactionId: answer.transactionId } : { ...native };
  return new SqlBridgeError({
    type: toErrorOption(native.type),
    code: toErrorOption(native.code),
    text: isString(native.text) ? native.text : undefined,
    cause,
  });
}

/** Speaks with the native database: transactions by id, and SQL text inside or outside of them. */
export class SqlBridgeTransport implements SqlTransactionTransport {
  readonly bridge: SqlBridge;
  private readonly logger: DatabaseLogger;
  private readonly suppressAutoCommitErrors: boolean;

  constructor({ bridge, logger, suppressAutoCommitErrors = false }: TransportInit) {
    if (!bridge) throw new TypeError('The engine "sql-bridge" needs a bridge');
    this.bridge = bridge;
    this.logger = logger ?? globalThis.console;
    this.suppressAutoCommitErrors = suppressAutoCommitErrors;
  }

  /** The bridge's name. */
  get key(): string {
    return this.bridge.getKey?.() || 'sql-bridge';
  }

  /**
   * The caller's transaction while it can be used, else a new one. A manual transaction that was rolled back
   * is not replaced: half of the changes would be stored without the others.
   */
  startTransaction(
    mode: TransactionMode,
    control: TransactionControl = 'auto',
    transaction?: DbTransaction,
  ): DbTransaction {
    if (transaction) {
      DbTransaction.checkTransactionMode(mode, transaction);
      const state = getState(transaction);
      // An idle transaction is returned, too, since begin comes later. A closed automatic one is
      // replaced, so a late statement may still pass it in.
      if (state.state !== 'closed') return transaction;
      // A manual one that passes this check gets a successor with the control asked for, which is
      // 'auto' when execute calls.
      if (transaction.control === 'manual') state.checkNotRolledBack();
    }
    return DbTransaction.fromSQLBridge(mode, control, this);
  }

  async beginTransaction(mode: TransactionMode): Promise<string> {
    const { transactionId } = await this.send('DB::BeginTransaction', { mode });
    // Later statements name their transaction by this id, so an answer without a text id counts as
    // a failed begin.
    if (!isString(transactionId))
      throw new Error('DB::BeginTransaction was answered without a transaction id');
    return transactionId;
  }

  async commitTransaction(transactionId: string | undefined): Promise<void> {
    await this.send('DB::CommitTransaction', { transactionId });
  }

  /**
   * Sent without the transaction object: otherwise a failure here would make send call rollback
   * again.
   */
  async rollbackTransaction(transactionId: string | undefined): Promise<void> {
    await this.send('DB::RollbackTransaction', { transactionId });
  }

  execReadQuery(statement: Statement, options?: StatementOptions): Promise<Answer> {
    return this.execute('readonly', 'DB::ExecuteSelectQuery', statement, options);
  }

  execWriteQuery(statement: Statement, options?: StatementOptions): Promise<Answer> {
    return this.execute('readwrite', 'DB::ExecuteQuery', statement, options);
  }

  /** For writes that answer rows. */
  execReadWriteQuery(statement: Statement, options?: StatementOptions): Promise<Answer> {
    return this.execute('readwrite', 'DB::ExecuteSelectQuery', statement, options);
  }

  execQueryNoTransaction(statement: Statement & { mode: TransactionMode }): Promise<Answer> {
    return this.send('DB::ExecuteQueryNoTransaction', statement);
  }

  /** All of the work or nothing of it. */
  runInTransaction<T>(work: (transaction: DbTransaction) => Promise<T>): Promise<T> {
    // Manual, so that no timer commits between two statements of the work.
    return completeTransaction(this.startTransaction('readwrite', 'manual'), work);
  }

  private async execute(
    mode: TransactionMode,
    type: string,
    statement: Statement,
    options?: StatementOptions,
  ): Promise<Answer> {
    // A new one is always "auto": nobody else has it to commit it.
    const transaction = this.startTransaction(mode, 'auto', options?.transaction);
    // Awaited for each statement, also in a shared transaction; two that start together still lead
    // to one begin message.
    await transaction.begin();
    return this.send(type, statement, transaction);
  }

  async send(type: string, payload: object, transaction?: DbTransaction): Promise<Answer> {
    const state = transaction && getState(transaction);
    if (state?.state === 'idle') throw new Error('Attempted to send query while transaction is idle');
    // Raised before the first await, so that a commit asked for meanwhile finds the statement
    // running.
    if (state) state.runs += 1;
    const request = state ? { ...payload, transactionId: state.id } : { ...payload };
    const details = { type, request: hideValues(request), transaction: state };
    const fail = async (errorType: unknown, error: unknown): Promise<never> => {
      this.logger.error(`[sql-bridge] req error ${errorType}`, { ...details, type: errorType, error });
      // A failing rollback is ignored, so that the caller gets the first error and not its
      // consequence.
      await transaction?.rollback().catch(noop);
      throw error;
    };

    this.logger.debug(`[sql-bridge] send req ${type}`, details);
    let received: unknown;
    try {
      received = await this.bridge.send(type, request);
    } catch (error) {
      return fail(type, error);
    }
    if (!isObject(received)) return fail(type, new Error(`${type} got no answer`));
    // Done before logging and before the error is built, as both would repeat the text.
    const answer = hideRefusedValues(received);
    this.logger.debug(`[sql-bridge] recieve resp ${type}`, { ...details, response: hideRows(answer) });
    if (answer.isError) {
      const error = toSqlBridgeError(answer);
      return fail(error.type, error);
    }
    if (state) state.runs -= 1;
    if (transaction?.control === 'auto') this.scheduleCommit(transaction);
    return answer;
  }

  /** Once the caller had its turn: the next statement of the same transaction may follow at once. */
  private scheduleCommit(transaction: DbTransaction): void {
    // An awaiting caller goes on in microtasks, ahead of the timer. Each finished statement sets
    // its own timer, and a commit that comes while another statement runs sends nothing.
    setTimeout(() => {
      const commit = transaction.commit();
      // No caller holds this promise, so without the option a failed commit surfaces as an
      // unhandled rejection.
      if (this.suppressAutoCommitErrors) commit.catch(noop);
    }, 0);
  }
}
