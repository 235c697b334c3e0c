import type { KeyValueStorage, StorageType } from './key-value-storage';
import type { StorageLogger } from './storage-logger';

/** Where the web view keeps texts by key. A failure rejects. */
export interface TextStore {
  /** Settles once: with the error when the store cannot be used. */
  readonly ready: Promise<void>;
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

/** A text store with everything that happens to it in the log. */
export class LoggedTextStorage implements KeyValueStorage {
  readonly storageType: StorageType;
  private readonly texts: TextStore;
  private readonly logger: StorageLogger;

  constructor(storageType: StorageType, texts: TextStore, logger: StorageLogger) {
    this.storageType = storageType;
    this.texts = texts;
    this.logger = logger;
    texts.ready.then(
      () => logger.logReady(),
      (error: unknown) => logger.logReady(error),
    );
  }

  async setItem(key: string, value: string): Promise<void> {
    this.logger.logSetItem(key, value);
    await this.texts.setItem(key, value);
  }

  async getItem(key: string): Promise<string | null> {
    const value = await this.texts.getItem(key);
    this.logger.logGetItem(key, value);
    return value;
  }

  getItemOrThrow(key: string): Promise<string | null> {
    return this.getItem(key);
  }

  async removeItem(key: string): Promise<void> {
    this.logger.logRemoveItem(key);
    await this.texts.removeItem(key);
  }
}
