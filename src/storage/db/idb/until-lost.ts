import { TimeoutError } from '@/foundation/async';
import { listen } from '@/foundation/functions';
import { LONGEST_ANSWER_MS, SILENT_WAIT_MS } from '../silence';
import { abortTransaction } from './transaction-end';

const silentDatabases = new WeakSet<IDBDatabase>();

/**
 * The outcome of work in a transaction, or a failure when the browser closes the connection under it, as it does
 * when the site's data are cleared or its disk fails. Requests of that moment may never be answered. Nor may those behind
 * the transaction of a web view that the system has frozen, and whoever waits for them may hold a lock that all need.
 */
export function untilLost<T>(transaction: IDBTransaction, work: () => T | Promise<T>): Promise<T> {
  const { db } = transaction;
  return new Promise((resolve, reject) => {
    const limitMs = silentDatabases.has(db) ? SILENT_WAIT_MS : LONGEST_ANSWER_MS;
    const timer = setTimeout(() => {
      silentDatabases.add(db);
      reject(new TimeoutError(limitMs, `Database "${db.name}"`));
      // It must not begin after all: whoever is told of a failure may do the same in another way.
      abortTransaction(transaction);
    }, limitMs);
    const stopListening = listen(db, 'close', () => reject(new Error('The browser has closed the database')));
    const run = async (): Promise<void> => {
      try {
        resolve(await work());
        silentDatabases.delete(db);
      } catch (error) {
        reject(error);
      } finally {
        clearTimeout(timer);
        stopListening();
      }
    };
    void run();
  });
}
