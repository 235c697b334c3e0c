/*
 * Fetches a sign-on token either from a JSON answer or out of a JSON element in an HTML page.
 * `fetchSilentToken` takes the cookie lock, tries again inside it after passing failures, and
 * turns the last failure into null plus a call of `onError`.
 */
import { sleep } from '@/foundation/async';
import { hasKey, isPlainObject, isString } from '@/foundation/guards';
import { withCookieLock } from './cookie-lock';

interface PageSource {
  responseType?: 'html';
  /** Of the element whose text is JSON. */
  selector: string;
  extract: (config: unknown) => string | null | undefined;
}

type TokenRequest = (PageSource | { responseType: 'api' }) & {
  url: string;
  retries?: number;
  delayMs?: number;
  onError?: (error: unknown) => void;
};

class HttpStatusError extends Error {
  constructor(
    readonly status: number,
    url: string,
  ) {
    super(`HTTP ${status} on ${url}`);
  }
}

function isWorthRetrying(error: unknown): boolean {
  // Whatever is not an HTTP status may pass: a lost connection, but also a page without its
  // element.
  if (!(error instanceof HttpStatusError)) return true;
  return error.status === 429 || (error.status >= 500 && error.status <= 599);
}

function extractTokenFromApiJson(json: unknown): string {
  if (!isPlainObject(json)) throw new Error('Response is not valid');
  // An empty token passes here, whereas one taken from a page counts as missing.
  if (!hasKey(json, 'token') || !isString(json.token)) throw new Error('Token not found or not valid');
  return json.token;
}

function extractTokenFromHtml(html: string, { selector, extract }: PageSource): string {
  const text = new DOMParser()
    .parseFromString(html, 'text/html')
    .querySelector(selector)
    ?.textContent?.trim();
  if (!text) throw new Error(`script "${selector}" not found or empty`);
  const token = extract(JSON.parse(text));
  if (!token) throw new Error('token not found in config');
  return token;
}

async function fetchOnce(request: TokenRequest): Promise<string> {
  const response = await fetch(request.url, {
    credentials: 'include',
    headers: request.responseType === 'api' ? {} : { 'Cache-Control': 'no-cache', Pragma: 'no-cache' },
  });
  if (!response.ok) throw new HttpStatusError(response.status, request.url);
  return request.responseType === 'api'
    ? extractTokenFromApiJson(await response.json())
    : extractTokenFromHtml(await response.text(), request);
}

async function fetchWithRetries(request: TokenRequest): Promise<string> {
  // Retries come on top of the first try: 3 means up to four requests, with 250 ms between them.
  const { retries = 3, delayMs = 250 } = request;
  for (let attempt = 0; ; attempt += 1) {
    try {
      // Without `await` a rejection would leave the loop before the `catch` could see it.
      return await fetchOnce(request);
    } catch (error) {
      if (attempt >= retries || !isWorthRetrying(error)) throw error;
    }
    await sleep(delayMs);
  }
}

/** Null after a failure, of which `onError` hears. */
export async function fetchSilentToken(request: TokenRequest): Promise<string | null> {
  try {
    // The lock is held over all tries and the pauses between them, not taken anew for each.
    return await withCookieLock(() => fetchWithRetries(request));
  } catch (error) {
    request.onError?.(error);
    return null;
  }
}
