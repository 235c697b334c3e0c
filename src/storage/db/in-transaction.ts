import type { DbTransaction, TransactionMode } from './db-transaction';
import type { TableStore } from './table-store';

/** Runs the work in one transaction, which is stored when the work is done and undone when it fails. */
export async function inTransaction<R extends object, T>(
  store: TableStore<R>,
  mode: TransactionMode,
  work: (transaction: DbTransaction) => Promise<T>,
): Promise<T> {
  const transaction = await store.startTransaction(mode, 'manual');
  let result: T;
  try {
    result = await work(transaction);
  } catch (error) {
    await transaction.rollback();
    throw error;
  }
  await transaction.commit();
  return result;
}
