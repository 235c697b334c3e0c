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
  /** Null for a key that is missing. */
  getItem(key: string): Promise<string | null>;
  /** The last read of this key gave null for want of an answer: a text may be stored all the same. */
  isUnanswered?(key: string): boolean;
  removeItem(key: string): Promise<void>;
}
