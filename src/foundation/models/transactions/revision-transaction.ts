import { getOrCreate } from '@/foundation/functions';
import { requestSettings, revisions } from '../../request/request-context';
import { Emitter } from '../events/emitter';
import { CORE, type ListedModel, methodsOf, type WithCore } from '../model-core';
import { addHold, holds, isHeld, openTransactions, releaseHold } from './transaction-holds';

export interface TransactionOptions {
  /** Start active even when answers carry no revisions. */
  supported?: boolean;
  /** A rollback really restores; otherwise it commits. */
  rollback?: boolean;
}

export type TransactionOutcome<R> = { result: R; error: null } | { result?: undefined; error: unknown };

/** What a fake revision is while a transaction is open: older than everything that the counter gave. */
const FAKE_REV_IN_TRANSACTION = 0.1;

let isFakeMode = false;
let fakeRev = 0;

/**
 * Keeps local changes from being overwritten by older server data: what arrives for an attribute that was changed
 * while a transaction is open waits for its end. Transactions nest; the newest one notes the changes.
 */
export const RevisionTransaction = Emitter.apply({
  get active(): boolean {
    return openTransactions.length > 0;
  },

  start(options: TransactionOptions = {}): Transaction {
    const transaction = new Transaction(options);
    if (!transaction.active) return transaction;
    openTransactions.push(transaction);
    if (openTransactions.length === 1) RevisionTransaction.trigger('queue:start');
    RevisionTransaction.trigger('start', transaction);
    return transaction;
  },

  /** Runs the task; its changes stay when it succeeds and are taken back when it fails. */
  async exec<R>(task: () => Promise<R>): Promise<TransactionOutcome<R>> {
    const transaction = RevisionTransaction.start({ supported: true, rollback: true });
    try {
      const result = await task();
      transaction.commit();
      return { result, error: null };
    } catch (error) {
      if (transaction.active) transaction.rollback();
      return { error };
    }
  },

  touch(model: ListedModel, path: string, previous: unknown): void {
    openTransactions[openTransactions.length - 1]?.touch(model, path, previous);
  },

  contains(model: WithCore, path: string): boolean {
    return isHeld(model[CORE].cid, path);
  },

  isSupported(): boolean {
    return typeof requestSettings.parseRev === 'function';
  },

  getMaxRev(): number {
    return isFakeMode ? fakeRev : revisions.maxRev;
  },

  /** Gives numbers in place of the revisions that a server does not send. */
  useFakeRev(): () => number {
    isFakeMode = true;
    return () => (RevisionTransaction.active ? FAKE_REV_IN_TRANSACTION : nextFakeRev());
  },

  /** Ends everything that is open. */
  dangerousReset(): void {
    for (const transaction of [...openTransactions].reverse()) transaction.commit();
    openTransactions.length = 0;
    holds.clear();
  },
});

export class Transaction {
  /** Whether answers carried revisions when it started. */
  readonly supported = RevisionTransaction.isSupported();
  readonly startRev = isFakeMode ? nextFakeRev() : RevisionTransaction.getMaxRev();
  endRev = Number.NEGATIVE_INFINITY;
  active: boolean;
  hasChanges = false;
  /** Models whose waiting server values were too old to be applied. */
  readonly outdated: ListedModel[] = [];
  /** Each changed path with its value from before the first change. */
  private readonly touched = new Map<ListedModel, Map<string, unknown>>();

  constructor(readonly init: TransactionOptions) {
    this.active = this.supported || init.supported === true;
  }

  touch(model: ListedModel, path: string, previous: unknown): void {
    this.hasChanges = true;
    const paths = getOrCreate(this.touched, model, () => new Map());
    if (paths.has(path)) return;
    paths.set(path, previous);
    addHold(model[CORE].cid, path);
  }

  commit(endRev?: number): void {
    this.end(false, endRev);
  }

  rollback(endRev?: number): void {
    this.end(this.init.rollback === true, endRev);
  }

  private end(
    isRollback: boolean,
    endRev = isFakeMode ? nextFakeRev() : RevisionTransaction.getMaxRev(),
  ): void {
    if (!this.active) {
      if (this.supported) RevisionTransaction.trigger({ type: 'error', reason: 'transaction-no-active' });
      return;
    }
    this.endRev = endRev;
    this.active = false;
    const position = openTransactions.indexOf(this);
    if (position >= 0) openTransactions.splice(position, 1);
    if (!this.hasChanges) return;

    for (const [model, paths] of this.touched) this.release(model, paths, isRollback);
    if (this.outdated.length > 0) RevisionTransaction.trigger('outdated', [this.outdated]);
    RevisionTransaction.trigger('end', this);
    if (!RevisionTransaction.active) RevisionTransaction.trigger('queue:end');
  }

  /** Gives up the attributes of one model; those that nobody holds any more take what is due to them. */
  private release(model: ListedModel, paths: ReadonlyMap<string, unknown>, isRollback: boolean): void {
    const { cid, shadows, revs } = model[CORE];
    const due: Record<string, unknown> = {};
    for (const [path, previous] of paths) {
      const remaining = releaseHold(cid, path);
      if (remaining < 0) RevisionTransaction.trigger({ type: 'error', reason: 'negative-mutex' });
      if (remaining !== 0) continue;

      const shadow = shadows?.get(path);
      shadows?.delete(path);
      if (shadow && this.endRev <= shadow.rev) {
        due[path] = shadow.value;
        revs?.set(path, shadow.rev);
      } else if (isRollback) {
        due[path] = previous;
      } else if (shadow && !this.outdated.includes(model)) {
        this.outdated.push(model);
      }
    }
    // Without a revision: what is restored may have come with the very latest one, and would be refused as old.
    // A rollback is not clean, or the next save would still send what was taken back.
    if (Object.keys(due).length > 0) methodsOf(model).set.call(model, due, { clean: !isRollback });
  }
}

function nextFakeRev(): number {
  fakeRev += 1;
  return fakeRev;
}
