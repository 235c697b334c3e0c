/*
 * Lets code in a worker answer the requests that its page posts. `createClientListener` gives a
 * function that ties a handler to one message type and registers it with `clientMessagesManager`.
 * Replies repeat the `reqId` of the request, by which the asking side finds its own. What a
 * handler throws is sent back through `postError`.
 */
import { toError } from '@/foundation/errors';
import type { Unsubscribe } from '@/foundation/state';
import { clientMessagesManager } from './client-messages-manager';
import {
  isWorkerMessage,
  type MessageLogger,
  makeErrorReply,
  SW_BOX_MESSAGES,
  type WorkerMessage,
} from './worker-message';

interface ListenerOptions {
  logger?: MessageLogger;
}

/** What it throws goes back as an error reply. */
type ClientMessageHandler = (
  message: WorkerMessage,
  context: {
    event: MessageEvent<unknown>;
    reply: (payload?: unknown) => void;
    replyError: (error: unknown) => void;
  },
) => unknown;

export type ListenToClient = (
  type: string,
  handler: ClientMessageHandler,
  options?: ListenerOptions,
) => Unsubscribe;

function postError(error: unknown, reqId: string): void {
  try {
    // `postMessage` throws at once when a value cannot be cloned, so the catch can still send a
    // plainer reply.
    globalThis.postMessage(makeErrorReply(error, reqId));
  } catch {
    // It holds something that cannot cross, and the page would wait in vain.
    const { name, message, stack } = toError(error);
    globalThis.postMessage(makeErrorReply({ name, message, stack }, reqId));
  }
}

/** Inside a worker: answers requests of its page. */
export function createClientListener(defaults: ListenerOptions = {}): ListenToClient {
  return (type, handler, { logger = defaults.logger } = {}) => {
    const listener = async (event: MessageEvent<unknown>) => {
      const { data } = event;
      // The manager hands over each message whatever its type, so those meant for other handlers
      // are passed by here.
      if (!isWorkerMessage(data) || data.type !== type) return;
      const { reqId } = data;
      logger?.debug(`[Message] message recieved ${type}`, data);

      const reply = (payload?: unknown) => {
        globalThis.postMessage({ type, reqId, payload });
        logger?.debug(`[Message] message reply ${type}`, { type, reqId, payload });
      };
      const replyError = (error: unknown) => {
        postError(error, reqId);
        logger?.error(`[Message] message reply error ${type}`, makeErrorReply(error, reqId));
      };
      try {
        // The await catches a rejection as well as a plain throw. The returned value is not sent:
        // a handler has to call `reply`.
        await handler(data, { event, reply, replyError });
      } catch (error) {
        replyError(error);
      }
    };
    return clientMessagesManager.addListener(listener, { logger });
  };
}

export function answerWorkerCanTalkCheck(options?: ListenerOptions): Unsubscribe {
  const listen = createClientListener(options);
  return listen(SW_BOX_MESSAGES.WORKER_CAN_TALK_CHECK, (_message, { reply }) => reply(true));
}
