import { hasKey, isString } from '@/foundation/guards';

/** What a caller sends; the sender adds the request's id. */
export interface OutgoingMessage {
  type: string;
  payload?: unknown;
}

/** A request, or the reply that repeats its type and id. */
export interface WorkerMessage extends OutgoingMessage {
  reqId: string;
}

/** What a worker answers when its handler has thrown. */
export interface ErrorReply {
  SwBoxMessageProcessingError: 1;
  error: unknown;
  stack?: string;
  reqId: string;
}

export interface MessageLogger {
  debug(message: string, detail?: unknown): void;
  error(message: string, detail?: unknown): void;
}

/** Milliseconds, or "no" for no limit. */
export type MaxWait = number | 'no';

export const DEFAULT_MAX_WAIT_MS = 30_000;

export const SW_BOX_MESSAGES = {
  URLS_TO_CACHE: 'SW_BOX_URLS_TO_CACHE',
  CLEAR_CACHE: 'SW_BOX_CLEAR_CACHE',
  TAB_CAN_TALK: 'SW_BOX_TAB_CAN_TALK',
  SET_GLOBAL_CONFIG: 'SW_BOX_SET_GLOBAL_CONFIG',
  /** The dedicated worker answers it too. */
  WORKER_CAN_TALK_CHECK: 'SW_BOX_WORKER_CAN_TALK_CHECK',
  TERMINATE: 'SW_BOX_TERMINATE',
  /** From the service worker to the page. */
  REQUEST_GLOBAL_CONFIG: 'SW_BOX_REQUEST_GLOBAL_CONFIG',
} as const;

export function isWorkerMessage(value: unknown): value is WorkerMessage {
  return hasKey(value, 'type') && isString(value.type) && getRequestId(value) !== undefined;
}

export function getRequestId(value: unknown): string | undefined {
  return hasKey(value, 'reqId') && isString(value.reqId) ? value.reqId : undefined;
}

export function isErrorReply(value: unknown): value is ErrorReply {
  return hasKey(value, 'SwBoxMessageProcessingError') && Boolean(value.SwBoxMessageProcessingError);
}

export function makeErrorReply(error: unknown, reqId: string): ErrorReply {
  const stack = hasKey(error, 'stack') ? String(error.stack) : undefined;
  return { SwBoxMessageProcessingError: 1, error, stack, reqId };
}
