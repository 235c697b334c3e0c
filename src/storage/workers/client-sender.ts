/*
 * Sends requests from a worker to its page and waits for the answers. Each request gets a random
 * `reqId`, and a listener of its own settles the promise when a message with the same type and id
 * comes in. If none comes within `maxWait`, the promise is rejected with a
 * `SendToClientTimeoutError`.
 */
import { createOpenPromise } from '@/foundation/async';
import { randomId } from '@/foundation/ids';
import { clientMessagesManager } from './client-messages-manager';
import { SendToClientTimeoutError } from './worker-errors';
import {
  DEFAULT_MAX_WAIT_MS,
  isWorkerMessage,
  type MaxWait,
  type MessageLogger,
  type OutgoingMessage,
} from './worker-message';

interface ClientSenderOptions {
  maxWait?: MaxWait;
  logger?: MessageLogger;
  /** The page that made the worker when absent. */
  getClient?: () => { postMessage(message: unknown): void };
}

/** Gives the payload of the reply. */
export type SendToClient = (message: OutgoingMessage, options?: ClientSenderOptions) => Promise<unknown>;

/** Inside a worker: sends requests to its page. */
export function createClientSender(defaults: Omit<ClientSenderOptions, 'getClient'> = {}): SendToClient {
  return async (message, options = {}) => {
    // The options of the call win over the defaults of the sender, and those over the constant.
    const { maxWait = defaults.maxWait ?? DEFAULT_MAX_WAIT_MS, logger = defaults.logger } = options;
    const client = options.getClient?.() ?? globalThis;
    const request = { ...message, reqId: randomId() };
    const { type, reqId } = request;
    const { promise, resolve, reject } = createOpenPromise<unknown>();
    logger?.debug(`[Message] send message ${type}`, { request, client });

    const giveUp = (limit: number) => {
      const error = new SendToClientTimeoutError(type, limit);
      logger?.error('[Message] timeout error', { client, error });
      reject(error);
    };
    const takeReply = ({ data }: MessageEvent<unknown>) => {
      // Several requests of one type may be open at once; only the id tells their replies apart.
      if (!isWorkerMessage(data) || data.type !== type || data.reqId !== reqId) return;
      logger?.debug(`[Message] recieve reply ${type}`, { message: data, client });
      resolve(data.payload);
    };

    const timer = maxWait === 'no' ? undefined : setTimeout(() => giveUp(maxWait), maxWait);
    // Listening starts before the message is posted, so no reply can be missed.
    const stopListening = clientMessagesManager.addListener(takeReply, { logger });
    try {
      client.postMessage(request);
      return await promise;
    } finally {
      // Also reached when `postMessage` throws. Otherwise the manager would keep a listener for
      // each finished request.
      clearTimeout(timer);
      stopListening();
    }
  };
}
