import { noop } from '@/foundation/functions';
import type { DbTransaction, TransactionMode } from './db-transaction';
import type { TableStore } from './table-store';

/** All of the work or nothing of it: the transaction is stored when the work is done and undone when it fails. */
export async function completeTransaction<T>(
  transaction: DbTransaction,
  work: (transaction: DbTransaction) => Promise<T>,
): Promise<T> {
  try {
    const result = await work(transaction);
    await transaction.commit();
    return result;
  } catch (error) {
    // The caller is to hear of the first failure, not of what it led to.
    await transaction.rollback().catch(noop);
    throw error;
  }
}

/** Runs the work in one transaction of its own. */
export async function inTransaction<R extends object, T>(
  store: TableStore<R>,
  mode: TransactionMode,
  work: (transaction: DbTransaction) => Promise<T>,
): Promise<T> {
  return completeTransaction(await store.startTransaction(mode, 'manual'), work);
}
