import { hasKey } from './type-guards';

export interface HttpClientErrorLike {
  message?: string;
  code?: string;
  config?: unknown;
  request?: unknown;
  response?: { status?: number; data?: unknown; config?: unknown; headers?: unknown };
}

// Errors of the HTTP client are told by their marks, not by their class: the client itself is then only
// loaded by the modules that send requests, and errors from another copy of it are recognised as well.

export function isHttpClientError(value: unknown): value is HttpClientErrorLike {
  return hasKey(value, 'isAxiosError') && Boolean(value.isAxiosError);
}

/** True for what the HTTP client throws when a request was cancelled. */
export function isCancel(value: unknown): boolean {
  return hasKey(value, '__CANCEL__') && Boolean(value.__CANCEL__);
}
