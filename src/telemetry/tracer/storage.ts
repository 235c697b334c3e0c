/*
 * Chooses the tracer's storage once and keeps it in the page record for every caller. Only a value
 * that was written and read back counts, since localStorage may exist and still throw on use.
 */
import { MemoryStorage } from '@/foundation/web-storage';
import { getTracerRecord } from './page-record';

const TEST_KEY = '__ls_tracer_test';

function isLocalStorageUsable(): boolean {
  try {
    localStorage.setItem(TEST_KEY, TEST_KEY);
    const isKept = localStorage.getItem(TEST_KEY) === TEST_KEY;
    localStorage.removeItem(TEST_KEY);
    return isKept;
  } catch {
    return false;
  }
}

/** The page's storage; without one, things are remembered until the page closes. */
export function getTracerStorage(): Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> {
  const record = getTracerRecord();
  record.storage ??= isLocalStorageUsable() ? localStorage : new MemoryStorage();
  return record.storage;
}
