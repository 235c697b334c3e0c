export const StorageType = {
  BRIDGE: 'BRIDGE',
  INDEXED_DB: 'INDEXED_DB',
  LOCAL_STORAGE: 'LOCAL_STORAGE',
} as const;

export type StorageType = (typeof StorageType)[keyof typeof StorageType];

/** Small texts by key that outlive the page. */
export interface KeyValueStorage {
  readonly storageType: StorageType;
  setItem(key: string, value: string): Promise<void>;
  /** Null for a key that is missing, and also when the storage does not answer in time. */
  getItem(key: string): Promise<string | null>;
  /**
   * Fails without an answer. For whoever writes over what was read: a text may be stored all the same. An answer that
   * comes after that goes to `onLateAnswer`.
   */
  getItemOrThrow(key: string, onLateAnswer?: (value: string | null) => void): Promise<string | null>;
  removeItem(key: string): Promise<void>;
}
