import { createOpenPromise, type OpenPromise } from '@/foundation/async';
import { resolveValue, type ValueOrGetter } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import type { MessageListener, RequestPort } from './request-port';
import { WorkerUnavailableError } from './worker-errors';
import { getRequestId, type WorkerMessage } from './worker-message';

/** As much of a dedicated worker as its port uses. */
export interface WorkerLike {
  postMessage(message: unknown): void;
  addEventListener(type: 'message', listener: MessageListener): void;
  addEventListener(type: 'error', listener: (event: unknown) => void): void;
  removeEventListener(type: 'message', listener: MessageListener): void;
}

/** Matches a dedicated worker's replies with the requests that wait for them. */
export class WorkerPort implements RequestPort {
  private readonly pending = new Map<string, OpenPromise<unknown>>();
  private hasSpoken = false;
  private startFailure: WorkerUnavailableError | undefined;

  constructor(private readonly worker: WorkerLike) {
    worker.addEventListener('error', (event) => this.fail(event));
    worker.addEventListener('message', ({ data }) => {
      this.hasSpoken = true;
      this.startFailure = undefined;
      const reqId = getRequestId(data) ?? '';
      this.pending.get(reqId)?.resolve(data);
      this.pending.delete(reqId);
    });
  }

  async postMessage(message: WorkerMessage): Promise<unknown> {
    if (this.startFailure) throw this.startFailure;
    this.worker.postMessage(message);
    const reply = createOpenPromise<unknown>();
    this.pending.set(message.reqId, reply);
    return reply.promise;
  }

  postReply(message: WorkerMessage): void {
    this.worker.postMessage(message);
  }

  addEventListener(type: 'message', listener: MessageListener): void {
    this.worker.addEventListener(type, listener);
  }

  removeEventListener(type: 'message', listener: MessageListener): void {
    this.worker.removeEventListener(type, listener);
  }

  private fail(event: unknown): void {
    // Its script did not load or run. The work is not at fault, and the page can do it.
    if (!this.hasSpoken) {
      const text = hasKey(event, 'message') ? event.message : 'The worker did not start';
      this.startFailure = new WorkerUnavailableError(text);
    }
    for (const { reject } of this.pending.values()) reject(this.startFailure ?? event);
    this.pending.clear();
  }
}

/** A function in place of the worker is called at once. */
export function createWorkerPort({ worker }: { worker: ValueOrGetter<WorkerLike> }): WorkerPort {
  return new WorkerPort(resolveValue(worker));
}
