import { isString } from '@/foundation/guards';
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

  async getItem(key: string): Promise<string | null> {
    return (await this.find(key)) ?? null;
  }

  async getItemOrThrow(key: string, onLateAnswer?: (value: string | null) => void): Promise<string | null> {
    const value = await this.find(key);
    if (value !== undefined) return value;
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

  /** Undefined when the native app does not answer. */
  private async find(key: string): Promise<string | null | undefined> {
    const newHome = this.findNewHome(key);
    const value = await (newHome ? this.move(key, newHome) : this.read(key));
    this.logger.logGetItem(key, value ?? null);
    return value;
  }

  private async read(key: string): Promise<string | null | undefined> {
    const value = await this.storage.ask(key);
    const written = this.written.get(key);
    if (value === undefined || written === undefined || written === (value ?? '')) return value;
    // An answer names its key alone: this one may belong to a read that was given up before the text was written.
    this.written.delete(key);
    return this.storage.ask(key);
  }

  private findNewHome(key: string): KeyValueStorage | undefined {
    return key.startsWith(CACHE_KEY_PREFIX) ? undefined : this.getNewHome?.();
  }

  private async move(key: string, newHome: KeyValueStorage): Promise<string | null | undefined> {
    const moved = await newHome.getItem(key);
    if (moved !== null) return moved;
    const value = await this.storage.ask(key);
    if (!isString(value) || this.changedKeys.has(key)) return value;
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
