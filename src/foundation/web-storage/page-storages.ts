/*
 * Ties the wrapper to the page's two storages and groups them with a third in memory. The page's
 * storages are passed as functions, so a browser that throws on access does so inside the
 * wrapper's constructor, which reports the error and falls back to memory.
 */
import { type StorageErrorHandler, StorageWrapper, type StorageWrapperOptions } from './storage-wrapper';

export class LocalStorageWrapper extends StorageWrapper {
  constructor(options: StorageWrapperOptions = {}) {
    super({ ...options, storage: options.storage ?? (() => window.localStorage) });
  }
}

export class SessionStorageWrapper extends StorageWrapper {
  constructor(options: StorageWrapperOptions = {}) {
    super({ ...options, storage: options.storage ?? (() => window.sessionStorage) });
  }
}

export interface StoragesOptions extends Omit<StorageWrapperOptions, 'onerror'> {
  /** Like a wrapper's own, with the storage's name first. */
  onerror?: (storage: 'local' | 'session' | 'runtime', ...args: Parameters<StorageErrorHandler>) => void;
}

export interface Storages {
  local: LocalStorageWrapper;
  session: SessionStorageWrapper;
  /** Always in memory. */
  runtime: StorageWrapper;
}

export function createStorages({ onerror, ...options }: StoragesOptions = {}): Storages {
  // A `storage` option replaces both page storages but not that of `runtime`, which is reset after
  // the spread.
  return {
    local: new LocalStorageWrapper({ ...options, onerror: (...args) => onerror?.('local', ...args) }),
    session: new SessionStorageWrapper({ ...options, onerror: (...args) => onerror?.('session', ...args) }),
    runtime: new StorageWrapper({
      ...options,
      storage: undefined,
      // A failed getItem('k') arrives as ('runtime', 'get', error, 'k').
      onerror: (...args) => onerror?.('runtime', ...args),
    }),
  };
}
