import { Storage, StorageEvent } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { type KeyValueStorage, StorageType } from './key-value-storage';
import { StorageLogger } from './storage-logger';

/** The persisted GraphQL cache, which stays with the native app whatever else moves. */
const CACHE_KEY_PREFIX = 'calendar-cache';

/** Texts that the native app keeps; all keys but the cache can move to the web view's database as they are read. */
export class BridgeStorage implements KeyValueStorage {
  readonly storageType = StorageType.BRIDGE;
  private readonly storage = new Storage();
  private readonly logger = new StorageLogger(StorageType.BRIDGE);
  private readonly getNewHome: (() => KeyValueStorage) | undefined;
  /** A move that began before such a change must not undo it. */
  private readonly changedKeys = new Set<string>();
  /** The last texts of this page, but for the cache: that is large, and read once. */
  private readonly written = new Map<string, string>();

  /** `getNewHome` gives the storage that keys move to; without it they stay. */
  constructor(getNewHome?: () => KeyValueStorage) {
    this.getNewHome = getNewHome;
    this.storage.on(StorageEvent.ReadDataTimeout, () => getVexor().send('read_data_timout'));
  }

  async setItem(key: string, value: string): Promise<void> {
    this.logger.logSetItem(key, value);
    this.changedKeys.add(key);
    if (!key.startsWith(CACHE_KEY_PREFIX)) this.written.set(key, value);
    await (this.findNewHome(key) ?? this.storage).setItem(key, value);
  }

  getItem(key: string): Promise<string | null> {
    return this.find(key);
  }

  async getItemOrThrow(key: string, onLateAnswer?: (value: string | null) => void): Promise<string | null> {
    let isAnswered = true;
    const value = await this.find(key, () => {
      isAnswered = false;
    });
    if (isAnswered) return value;
    if (onLateAnswer) this.storage.onLateAnswer(key, onLateAnswer);
    throw new Error('The storage did not answer in time');
  }

  async removeItem(key: string): Promise<void> {
    this.logger.logRemoveItem(key);
    this.changedKeys.add(key);
    this.written.set(key, '');
    // The old copy would come back at the next read.
    await Promise.all([this.findNewHome(key)?.removeItem(key), this.storage.removeItem(key)]);
  }

  private async find(key: string, onTimeout?: () => void): Promise<string | null> {
    const newHome = this.findNewHome(key);
    const value = await (newHome ? this.move(key, newHome, onTimeout) : this.read(key, onTimeout));
    this.logger.logGetItem(key, value);
    return value;
  }

  private async read(key: string, onTimeout?: () => void): Promise<string | null> {
    let isAnswered = true;
    const ask = () =>
      this.storage.getItem(key, () => {
        isAnswered = false;
        onTimeout?.();
      });
    const value = await ask();
    const written = this.written.get(key);
    if (!isAnswered || written === undefined || written === (value ?? '')) return value;
    // An answer names its key alone: this one may belong to a read that was given up before the text was written.
    this.written.delete(key);
    return ask();
  }

  private findNewHome(key: string): KeyValueStorage | undefined {
    return key.startsWith(CACHE_KEY_PREFIX) ? undefined : this.getNewHome?.();
  }

  private async move(key: string, newHome: KeyValueStorage, onTimeout?: () => void): Promise<string | null> {
    const moved = await newHome.getItem(key);
    if (moved !== null) return moved;
    const value = await this.storage.getItem(key, onTimeout);
    if (value === null || this.changedKeys.has(key)) return value;
    // The native app may take its time, and another web view has written since.
    const newer = await newHome.getItem(key);
    if (newer !== null) return newer;
    getVexor().send('end-mgrtn', { dwh: { key } });
    try {
      await newHome.setItem(key, value);
    } catch (error) {
      // On a full disk the key stays where it is, and can still be read.
      AppLogger.get().error('[BridgeStorage#move] key stays with the native app', { error, keys: { key } });
    }
    return value;
  }
}
