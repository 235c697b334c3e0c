import { isString } from '@/foundation/guards';
import { MemoryStorage } from './memory-storage';

/** A text in which "{key}" stands for the caller's key, or a function that makes the stored key. */
export type KeyPattern = string | ((key: string) => string);

/** Called with the operation's name, the error and the operation's own arguments. */
export type StorageErrorHandler = (operation: string, error: unknown, ...details: unknown[]) => void;

export interface StorageWrapperOptions {
  /** Asked once; the wrapper works in memory without it, or when the browser forbids the storage. */
  storage?: () => Storage | null;
  disabled?: boolean;
  keyPattern?: KeyPattern;
  onerror?: StorageErrorHandler;
}

export interface KeyOptions {
  /** In place of the wrapper's pattern; `false` means the key as it is. */
  keyPattern?: KeyPattern | false;
}

export interface GetItemOptions extends KeyOptions {
  /** Makes the text of a missing key, which is then stored. */
  default?: () => string | null | undefined;
}

export interface GetAsJSONOptions extends GetItemOptions {
  /** Makes the value of a missing key, which is then stored. */
  defaultJSON?: () => unknown;
}

const ANY_KEY = '<any>';

function writeJSON(value: unknown): string {
  const text: string | undefined = JSON.stringify(value);
  // The storage would keep the word "undefined", which no reader can parse.
  if (text === undefined) throw new TypeError('The value has no JSON form');
  return text;
}

/** Web Storage that never throws: failures go to `onerror` and give the empty result. */
export class StorageWrapper {
  private readonly storage: Storage;
  private readonly keyPattern: KeyPattern | undefined;
  private readonly onerror: StorageErrorHandler | undefined;

  constructor({ storage, disabled, keyPattern, onerror }: StorageWrapperOptions = {}) {
    this.keyPattern = keyPattern;
    this.onerror = onerror;
    const memory = new MemoryStorage();
    // A web view without DOM storage has nothing there, and does not throw.
    this.storage = disabled || !storage ? memory : (this.attempt(storage, memory, 'init') ?? memory);
  }

  /** Counts all keys of the storage, not only the pattern's. */
  get length(): number {
    return this.attempt(() => this.storage.length, 0, 'length');
  }

  key(index: number): string | null {
    return this.attempt(() => this.storage.key(index), null, 'key', index);
  }

  getItem(key: string, options: GetItemOptions = {}): string | null {
    return this.attempt(
      () => {
        const text = this.storage.getItem(this.getStoredKey(key, options));
        if (text !== null) return text;
        const created = options.default?.() ?? null;
        if (created !== null) this.setItem(key, created, options);
        return created;
      },
      null,
      'get',
      key,
    );
  }

  getAsJSON(key: string, options: GetAsJSONOptions = {}): unknown {
    return this.attempt(
      (): unknown => {
        const text = this.getItem(key, options);
        if (text !== null) return JSON.parse(text);
        const created = options.defaultJSON?.() ?? null;
        if (created !== null) this.setAsJSON(key, created, options);
        return created;
      },
      null,
      'get',
      key,
    );
  }

  setItem(key: string, text: string, options: KeyOptions = {}): void {
    this.attempt(
      () => this.storage.setItem(this.getStoredKey(key, options), text),
      undefined,
      'set',
      key,
      text,
    );
  }

  setAsJSON(key: string, value: unknown, options: KeyOptions = {}): void {
    this.attempt(() => this.setItem(key, writeJSON(value), options), undefined, 'set', key, value);
  }

  removeItem(key: string, options: KeyOptions = {}): void {
    this.attempt(() => this.storage.removeItem(this.getStoredKey(key, options)), undefined, 'remove', key);
  }

  /** Removes the keys of the pattern; without one, everything. */
  clear(options: KeyOptions = {}): void {
    this.attempt(() => this.clearStorage(options), undefined, 'clear');
  }

  private clearStorage(options: KeyOptions): void {
    if (!this.getPattern(options)) {
      this.storage.clear();
      return;
    }
    const probe = this.getStoredKey(ANY_KEY, options);
    const keyStart = probe.indexOf(ANY_KEY);
    const prefix = keyStart < 0 ? probe : probe.slice(0, keyStart);
    const suffix = keyStart < 0 ? '' : probe.slice(keyStart + ANY_KEY.length);
    const isOfPattern = (key: string) =>
      keyStart < 0
        ? key === probe
        : key.length > prefix.length + suffix.length && key.startsWith(prefix) && key.endsWith(suffix);
    // From the end, because each removal moves the keys after it.
    for (let index = this.storage.length - 1; index >= 0; index -= 1) {
      const key = this.storage.key(index);
      if (key !== null && isOfPattern(key)) this.storage.removeItem(key);
    }
  }

  private getPattern({ keyPattern = this.keyPattern }: KeyOptions): KeyPattern | false | undefined {
    return keyPattern;
  }

  private getStoredKey(key: string, options: KeyOptions): string {
    const pattern = this.getPattern(options);
    if (!pattern) return key;
    return isString(pattern) ? pattern.replace('{key}', () => key) : pattern(key);
  }

  private attempt<T>(work: () => T, emptyResult: T, operation: string, ...details: unknown[]): T {
    try {
      return work();
    } catch (error) {
      this.onerror?.(operation, error, ...details);
      return emptyResult;
    }
  }
}
