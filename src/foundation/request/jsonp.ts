import { untilAborted } from '@/foundation/async';
import { noop } from '@/foundation/functions';

export interface JsonpOptions {
  /** Begins the name of the callback, which a counter ends. */
  prefix?: string;
  /** The callback's whole name. */
  name?: string;
  /** The query parameter that tells the server the name. */
  param?: string;
  /** Milliseconds; 0 means none. */
  timeout?: number;
  logger?: Record<'info' | 'error', (message: string, detail?: unknown) => void>;
}

const DEFAULT_TIMEOUT_MS = 60_000;
let callbackCount = 0;

function createCallbackName(prefix: string): string {
  const name = `${prefix}${callbackCount}`;
  callbackCount += 1;
  return name;
}

/** Asks another origin by a script that calls back with the answer. Gives the function that calls it off. */
function jsonpRequest(
  url: string,
  {
    prefix = '__jp',
    name = createCallbackName(prefix),
    param = 'callback',
    timeout = DEFAULT_TIMEOUT_MS,
    logger,
  }: JsonpOptions,
  callback: (error: Error | null, data?: unknown) => void,
): () => void {
  const script = document.createElement('script');
  let isFinished = false;

  function cleanUp(): void {
    isFinished = true;
    clearTimeout(timer);
    script.remove();
  }
  function removeCallback(): void {
    Reflect.deleteProperty(window, name);
  }
  /** A script that is still on its way will run all the same, and would throw if nobody could be called back. */
  function giveUp(): void {
    cleanUp();
    Reflect.set(window, name, noop);
    for (const ending of ['load', 'error']) script.addEventListener(ending, removeCallback);
  }
  function fail(message: string): void {
    const error = new Error(message);
    logger?.error('[jsonp#fail] request failed', { error });
    callback(error);
  }

  const timer = timeout
    ? setTimeout(() => {
        giveUp();
        fail('jsonp timeout error');
      }, timeout)
    : undefined;
  Reflect.set(window, name, (data: unknown) => {
    cleanUp();
    removeCallback();
    logger?.info('[jsonp#success] success', { id: name });
    callback(null, data);
  });
  const separator = url.includes('?') ? '&' : '?';
  script.src = `${url}${separator}${param}=${encodeURIComponent(name)}`.replace('?&', '?');
  script.addEventListener('error', () => {
    if (isFinished) return;
    cleanUp();
    removeCallback();
    fail('jsonp script error');
  });
  logger?.info('[jsonp] request', script.src);
  document.head.append(script);

  return () => {
    if (!isFinished) giveUp();
  };
}

/** The same as a promise; an abort calls the request off and rejects with `AbortedByController`. */
export function loadJsonp(
  url: string,
  { signal, ...options }: JsonpOptions & { signal?: AbortSignal } = {},
): Promise<unknown> {
  let cancel = noop;
  const load = () =>
    new Promise((resolve, reject) => {
      cancel = jsonpRequest(url, options, (error, data) => (error ? reject(error) : resolve(data)));
    });
  return untilAborted(signal, load, () => cancel());
}
