import { noop } from '@/foundation/functions';

/** Completes when the changes are stored; the disk may turn out to be full only then. */
export function watchTransactionEnd(transaction: IDBTransaction): Promise<void> {
  const end = new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error('Unknown idb transaction error'));
  });
  // Whoever needs the outcome awaits it; for the others the failure of a request has told enough.
  end.catch(noop);
  return end;
}

/** Spares the engine the wait for further requests. */
export function commitTransaction(transaction: IDBTransaction): void {
  try {
    // Missing in older engines.
    transaction.commit?.();
  } catch {
    // Out of requests, so it commits by itself already.
  }
}

export function abortTransaction(transaction: IDBTransaction): void {
  try {
    transaction.abort();
  } catch {
    // Over already.
  }
}
