/*
 * Keeps texts in the browser's `localStorage` behind the promises that the storages share, with
 * the logging done by `LoggedTextStorage`.
 */
import { StorageType } from './key-value-storage';
import { StorageLogger } from './storage-logger';
import { LoggedTextStorage, type TextStore } from './text-store';

const PROBE_KEY = 'calendar-storage-probe';

/** Reading the member alone may throw, when the user allows the page no storage. */
async function probe(): Promise<void> {
  localStorage.setItem(PROBE_KEY, '');
  localStorage.removeItem(PROBE_KEY);
}

/**
 * The functions are async so that a synchronous throw, from a full storage for example, reaches
 * the caller as a rejection.
 */
function createLocalTextStore(): TextStore {
  return {
    ready: probe(),
    getItem: async (key) => localStorage.getItem(key),
    setItem: async (key, value) => localStorage.setItem(key, value),
    removeItem: async (key) => localStorage.removeItem(key),
  };
}

export class LocalKeyValueStorage extends LoggedTextStorage {
  constructor() {
    super(StorageType.LOCAL_STORAGE, createLocalTextStore(), new StorageLogger(StorageType.LOCAL_STORAGE));
  }
}
