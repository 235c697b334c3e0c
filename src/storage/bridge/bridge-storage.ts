import { getMember, hasKey, isString } from '@/foundation/guards';
import { pageConsole } from '@/foundation/page';
import { type BridgeEvent, readBridgeEvent } from './bridge-event';
import { sendUnawaited, subscribe, supports, supportsMethods, unsubscribe } from './transport';

/** Take one record. */
const BridgeStorageMethods = {
  ReadData: 'ReadData',
  StoreData: 'StoreData',
  ClearData: 'ClearData',
} as const;

/** Take the same values as arguments of their own. */
const BridgeStorageMethodsV2 = {
  ReadData: 'ReadDataV2',
  StoreData: 'StoreDataV2',
  ClearData: 'ClearData',
} as const;

export const StorageEvent = { ReadDataTimeout: 'ReadDataTimeout' } as const;

export function isStorageSupports(): boolean {
  return (
    supportsMethods(Object.values(BridgeStorageMethods)) ||
    supportsMethods(Object.values(BridgeStorageMethodsV2))
  );
}

export interface StorageOptions {
  /** How long a read waits for the native side, in ms. */
  readTimeout?: number;
}

/** Texts by key that the native app keeps. No operation fails: without an answer a key reads as missing. */
export class Storage {
  readonly readTimeout: number;
  private readonly timeoutHandlers = new Set<() => void>();
  private readonly lateListeners = new Map<string, (event: BridgeEvent) => void>();

  constructor({ readTimeout = 2000 }: StorageOptions = {}) {
    this.readTimeout = readTimeout;
  }

  on(_event: keyof typeof StorageEvent, handler: () => void): void {
    this.timeoutHandlers.add(handler);
  }

  async getItem(key: string): Promise<string | null> {
    return (await this.ask(key)) ?? null;
  }

  /** Undefined when no answer came in time. */
  ask(key: string): Promise<string | null | undefined> {
    return new Promise((resolve) => {
      const finish = (value: string | null | undefined, log: string) => {
        clearTimeout(timer);
        unsubscribe(listener);
        sendUnawaited('SendLog', log);
        resolve(value);
      };
      const listener = (event: BridgeEvent) => {
        const { type, answeredKey, data } = readAnswer(event);
        // Lengths only: values are drafts and whole caches of people's events.
        sendUnawaited(
          'SendLog',
          `[BridgeStorage] bridge event received: type ${type}, payload key ${answeredKey}, payload data length ${data.length}`,
        );
        if (type !== 'ReadDataResult' || answeredKey !== key) return;
        pageConsole.info('ReadDataResult', data.length);
        finish(data || null, `[BridgeStorage][ReadDataResult] Key: ${key}. Value length: ${data.length}`);
      };
      const timer = setTimeout(() => {
        finish(undefined, `[BridgeStorage] Timeout reading from bridge ${this.readTimeout}ms`);
        for (const handler of this.timeoutHandlers) handler();
      }, this.readTimeout);
      // Listening comes first: a native side may answer before the call returns.
      subscribe(listener);
      transfer('ReadData', { key });
    });
  }

  /** For whoever has waited in vain: the answer may still come. The next one to listen for a key takes over. */
  onLateAnswer(key: string, onAnswer: (value: string | null) => void): void {
    const earlier = this.lateListeners.get(key);
    if (earlier) unsubscribe(earlier);
    const listener = (event: BridgeEvent) => {
      const { type, answeredKey, data } = readAnswer(event);
      if (type !== 'ReadDataResult' || answeredKey !== key) return;
      unsubscribe(listener);
      onAnswer(data || null);
    };
    this.lateListeners.set(key, listener);
    subscribe(listener);
  }

  async setItem(key: string, data: string): Promise<void> {
    pageConsole.info('StoreData', data.length);
    transfer('StoreData', { key, data });
  }

  /** The native side knows no removal: an empty text reads back as nothing. */
  async removeItem(key: string): Promise<void> {
    transfer('StoreData', { key, data: '' });
  }

  clear(): void {
    sendUnawaited(BridgeStorageMethods.ClearData);
  }

  async key(index: number): Promise<string> {
    pageConsole.info('[bridge] Getting key by index', index);
    pageConsole.warn('[bridge] Storage.key is not implemented');
    return '';
  }

  async keys(): Promise<string[]> {
    pageConsole.info('[bridge] Getting keys list');
    pageConsole.warn('[bridge] Storage.keys is not implemented');
    return [];
  }

  async length(): Promise<number> {
    pageConsole.info('[bridge] Getting keys list');
    pageConsole.warn('[bridge] Storage.length is not implemented');
    return 0;
  }
}

function readAnswer(event: BridgeEvent) {
  const { type, payload } = readBridgeEvent(event);
  const data = hasKey(payload, 'data') && isString(payload.data) ? payload.data : '';
  return { type, answeredKey: getMember(payload, 'key'), data };
}

/** The native side confirms nothing, and what it fails to keep is read again from the network. */
function transfer(method: 'ReadData' | 'StoreData', payload: Record<string, string>): void {
  const withArguments = BridgeStorageMethodsV2[method];
  if (supports(withArguments)) sendUnawaited(withArguments, ...Object.values(payload));
  else sendUnawaited(BridgeStorageMethods[method], payload);
}
