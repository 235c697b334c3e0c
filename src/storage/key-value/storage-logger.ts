import { trimString } from '@/foundation/text';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';

/** Drafts of events are stored under such keys. Logs leave the device, and what people write must not. */
const PRIVATE_KEY = /__draft$/;

const toLoggedValue = (key: string, value: string) =>
  PRIVATE_KEY.test(key) ? `${value.length} symbols` : trimString(value);

/** Writes down what happens to a storage. Values are cut, since whole caches pass through it. */
export class StorageLogger {
  protected readonly name: string;

  constructor(name: string) {
    this.name = name;
  }

  /** How much room the device has and how much of it is taken. Never fails. */
  static async logStorageEstimate(): Promise<void> {
    const message = '[StorageLogger#logStorageEstimate] [StorageLogger] storage estimate';
    const logger = AppLogger.get();
    // Missing in older engines and on pages without a secure origin.
    const manager: Partial<StorageManager> | undefined = navigator.storage;
    if (!manager?.estimate) {
      logger.info(`${message} not supported`);
      getVexor().send('strg-estmt-nt-spprtd');
      return;
    }
    try {
      const estimate = await manager.estimate();
      logger.info(message, { usage: estimate.usage, quota: estimate.quota });
      getVexor().send('strg-estmt', { dwh: { ...estimate } });
    } catch (error) {
      logger.error(`${message} faled`, error);
      getVexor().send('strg-estmt-err');
    }
  }

  logSetItem(key: string, value: string): void {
    AppLogger.get().info(`[StorageLogger#logSetItem] [${this.name}] set item`, {
      key: trimString(key),
      value: toLoggedValue(key, value),
    });
  }

  logGetItem(key: string, value: string | null): void {
    AppLogger.get().info(`[StorageLogger#logGetItem] [${this.name}] get item`, {
      key: trimString(key),
      value: value === null ? null : toLoggedValue(key, value),
    });
  }

  logRemoveItem(key: string): void {
    AppLogger.get().info(`[StorageLogger#logRemoveItem] [${this.name}] remove item`, {
      key: trimString(key),
    });
  }

  logReady(error?: unknown): void {
    if (error === undefined) AppLogger.get().info(`[StorageLogger#logReady] [${this.name}] is ready`);
    else AppLogger.get().error(`[StorageLogger#logReady] [${this.name}] is not ready`, error);
  }
}

/** Also follows how the database behind a storage opens. */
export class DbStorageLogger extends StorageLogger {
  logDBConnection(event: string, detail: object): void {
    AppLogger.get().info(`[StorageLogger#logDBConnection] [${this.name}] [${event}]`, detail);
  }

  logDBConnectionError(event: string, detail: object): void {
    AppLogger.get().error(`[StorageLogger#logDBConnectionError] [${this.name}] [${event}]`, detail);
  }
}
