/*
 * Lets the page hear one type of message from a worker and answer it. The port is resolved first,
 * then a filter is attached to it that passes matching messages to the handler with a reply
 * function; the promise gives the function that detaches the filter.
 */
import { resolveValue } from '@/foundation/functions';
import type { Unsubscribe } from '@/foundation/state';
import type { MessageListener, WorkerOption } from './request-port';
import { isWorkerMessage, type WorkerMessage } from './worker-message';

/** One that fails sends no answer, and the worker's request runs out of time. */
export type PageMessageHandler = (
  message: WorkerMessage,
  context: { event: { data?: unknown }; reply: (payload?: unknown) => void },
) => unknown;

export type ListenToWorker<W = WorkerOption> = (
  type: string,
  handler: PageMessageHandler,
  options?: { worker?: W },
) => Promise<Unsubscribe>;

export function createWorkerListener(defaults: { worker?: WorkerOption } = {}): ListenToWorker {
  return async (type, handler, { worker = defaults.worker } = {}) => {
    if (!worker) throw new Error('The "worker" option must be passed to the worker-to-page listener');
    const port = await resolveValue(worker);
    const listener: MessageListener = (event) => {
      const { data } = event;
      if (!isWorkerMessage(data) || data.type !== type) return;
      // The reply repeats type and reqId for the worker to match. What the handler returns is not
      // sent, so it has to call reply itself.
      handler(data, { event, reply: (payload) => port.postReply({ type, reqId: data.reqId, payload }) });
    };
    port.addEventListener('message', listener);
    return () => port.removeEventListener('message', listener);
  };
}
