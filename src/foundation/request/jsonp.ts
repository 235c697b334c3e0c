import { AbortedByController } from '@/foundation/errors';

export interface JsonpOptions {
  /** Begins the name of the callback, which a counter ends. */
  prefix?: string;
  /** The callback's whole name. */
  name?: string;
  /** The query parameter that tells the server the name. */
  param?: string;
  /** Milliseconds; 0 means none. */
  timeout?: number;
}

const DEFAULT_TIMEOUT_MS = 60_000;
let callbackCount = 0;

function createCallbackName(prefix: string): string {
  const name = `${prefix}${callbackCount}`;
  callbackCount += 1;
  return name;
}

/** Asks another origin by a script that calls back with the answer. Gives the function that calls it off. */
export function jsonpRequest(
  url: string,
  {
    prefix = '__jp',
    name = createCallbackName(prefix),
    param = 'callback',
    timeout = DEFAULT_TIMEOUT_MS,
  }: JsonpOptions,
  callback: (error: Error | null, data?: unknown) => void,
): () => void {
  const script = document.createElement('script');

  function cleanUp(): void {
    clearTimeout(timer);
    script.remove();
    Reflect.deleteProperty(window, name);
  }
  function fail(message: string): void {
    cleanUp();
    callback(new Error(message));
  }

  const timer = timeout ? setTimeout(fail, timeout, 'jsonp timeout error') : undefined;
  Reflect.set(window, name, (data: unknown) => {
    cleanUp();
    callback(null, data);
  });
  const separator = url.includes('?') ? '&' : '?';
  script.src = `${url}${separator}${param}=${encodeURIComponent(name)}`.replace('?&', '?');
  script.addEventListener('error', () => fail('jsonp script error'));
  document.head.append(script);

  return () => {
    if (name in window) cleanUp();
  };
}

/** The same as a promise; an abort calls the request off and rejects with `AbortedByController`. */
export function loadJsonp(
  url: string,
  { signal, ...options }: JsonpOptions & { signal?: AbortSignal } = {},
): Promise<unknown> {
  return new Promise((resolve, reject) => {
    if (signal?.aborted) {
      reject(new AbortedByController());
      return;
    }
    const abort = () => {
      cancel();
      reject(new AbortedByController());
    };
    const cancel = jsonpRequest(url, options, (error, data) => {
      signal?.removeEventListener('abort', abort);
      if (error) reject(error);
      else resolve(data);
    });
    signal?.addEventListener('abort', abort, { once: true });
  });
}
