/*
 * Gives each message a fresh request id, posts it through the worker's port and settles one
 * promise by what happens first: the payload of the matching reply, an error reply, a failure on
 * the way or the timer. The timer starts before the exchange, so the limit also covers finding the
 * worker.
 */
import { createOpenPromise } from '@/foundation/async';
import { resolveValue } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import { randomId } from '@/foundation/ids';
import type { WorkerOption } from './request-port';
import { SendToWorkerTimeoutError, toMessageProcessingError } from './worker-errors';
import {
  DEFAULT_MAX_WAIT_MS,
  getRequestId,
  isErrorReply,
  type MaxWait,
  type MessageLogger,
  type OutgoingMessage,
} from './worker-message';

export interface SenderOptions<W = WorkerOption> {
  maxWait?: MaxWait;
  worker?: W;
  logger?: MessageLogger;
}

/** Gives the payload of the reply. */
export type SendToWorker<W = WorkerOption> = (
  message: OutgoingMessage,
  options?: SenderOptions<W>,
) => Promise<unknown>;

export function sendToWorker(defaults: SenderOptions = {}): SendToWorker {
  return async (message, options = {}) => {
    // A call's own option wins and only undefined falls through to the defaults: a maxWait of 0
    // stays 0, and one given nowhere becomes 30000.
    const {
      maxWait = defaults.maxWait ?? DEFAULT_MAX_WAIT_MS,
      worker = defaults.worker,
      logger = defaults.logger,
    } = options;
    if (!worker) throw new Error('The "worker" option must be passed to the page-to-worker sender');
    // The id comes after the spread, so a message cannot bring its own.
    const request = { ...message, reqId: randomId() };
    const { promise, resolve, reject } = createOpenPromise<unknown>();

    const exchange = async () => {
      const port = await resolveValue(worker);
      const reply = await port.postMessage(request);
      if (getRequestId(reply) !== request.reqId) {
        logger?.error('[Message] reqId missmatch', { msg: request, data: message });
      } else if (isErrorReply(reply)) {
        reject(toMessageProcessingError(request.type, reply));
      } else {
        resolve(getMember(reply, 'payload'));
      }
    };
    const giveUp = (limit: number) => {
      const error = new SendToWorkerTimeoutError(request.type, limit);
      logger?.error('[Message] timeout error', { error });
      reject(error);
    };

    // From now, not from when the worker is there: it may never be.
    const timer = maxWait === 'no' ? undefined : setTimeout(() => giveUp(maxWait), maxWait);
    // Catches a worker that cannot be had as well as a failed post; after a timeout the promise is
    // settled and a late reject changes nothing.
    exchange().catch(reject);
    return promise.finally(() => clearTimeout(timer));
  };
}

/** @alias */
export const createWorkerSender = sendToWorker;
