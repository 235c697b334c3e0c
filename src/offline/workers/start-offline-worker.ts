import { FOUNDATION_USE_BRIDGE_DB, WW_LOGS } from '@/config/constants';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import {
  createWorkerListener,
  createWorkerPort,
  registerWorkerPort,
  rejectWorkerPort,
  withUrlSearchParams,
} from '@/storage/workers';
import { OFFLINE_WORKER_NAME } from './message-types';
import { registerWorkerToPageHandlers } from './page-handlers';

function createWorker(): Worker {
  return withUrlSearchParams(
    // The bundler finds the script, and reads its options, only when they are written out like this.
    () =>
      new Worker(new URL('./entries/offline-worker.ts', import.meta.url), {
        type: 'module',
        name: 'offline-worker',
      }),
    { 'db-engine': FOUNDATION_USE_BRIDGE_DB, ...(WW_LOGS && { 'ww-logs': 1 }) },
  );
}

/** Never fails: without the worker the page does its work. */
export async function startOfflineWorker(): Promise<void> {
  try {
    const port = createWorkerPort({ worker: createWorker });
    await registerWorkerToPageHandlers(createWorkerListener({ worker: port }));
    registerWorkerPort(OFFLINE_WORKER_NAME, port);
  } catch (error) {
    rejectWorkerPort(OFFLINE_WORKER_NAME, error);
    coreLoggerDispatchSelfError('ww', error);
  }
}
