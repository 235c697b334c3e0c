import { hasKeys, isArray } from '@/foundation/guards';
import type { StoredRequest } from './vexor-batch-queue-store';

/** The storage is small, and others need it too. */
const MOST_KEPT = 10;

function isStoredRequest(value: unknown): value is StoredRequest {
  return hasKeys(value, 'id', 'ts', 'url', 'method', 'body', 'withCredentials');
}

/**
 * Requests of a page that closes, in a storage that writes at once. A transaction begun then would never be
 * committed, and would keep the next page out of the native database until it lapses.
 */
export class LastWords {
  constructor(private readonly storage: { read(): unknown; write(requests: StoredRequest[]): void }) {}

  add(request: StoredRequest): void {
    this.storage.write([...this.read(), request].slice(-MOST_KEPT));
  }

  /** To be called when it is kept elsewhere. */
  remove({ id }: StoredRequest): void {
    this.storage.write(this.read().filter((request) => request.id !== id));
  }

  read(): StoredRequest[] {
    const kept = this.storage.read();
    return isArray(kept) ? kept.filter(isStoredRequest) : [];
  }
}
