import { memoize } from 'es-toolkit';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import type { RequestPort } from './request-port';
import { WorkerUnavailableError } from './worker-errors';

const getEntry = memoize((_name: string) => createOpenPromise<RequestPort>());

/** Pending until that worker has been started. */
export function getWorkerPort(name: string): Promise<RequestPort> {
  return getEntry(name).promise;
}

export function registerWorkerPort(name: string, port: RequestPort): void {
  getEntry(name).resolve(port);
}

/** Whoever waits for that worker, or will, need not. */
export function rejectWorkerPort(name: string, error: unknown): void {
  const { promise, reject } = getEntry(name);
  promise.catch(noop);
  reject(new WorkerUnavailableError(error));
}
