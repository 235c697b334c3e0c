import { getCurrentUserEmail } from '@/client/user';
import {
  DISABLE_SW_H_CNTRLR_CHECK,
  FOUNDATION_EXEC,
  SW_H_CHECK_INT,
  SW_H_CHECK_TMOUT,
  SW_MSG_MAX_W,
  WW_H_CHECK_INT,
  WW_H_CHECK_TMOUT,
  WW_MSG_MAX_W,
} from '@/config/constants';
import { isArray } from '@/foundation/guards';
import {
  createSwBoxSender,
  createSwHealthChecker,
  createWorkerHealthChecker,
  createWorkerSender,
  getWorkerPort,
  type HealthChecker,
  type OutgoingMessage,
  type WithFallback,
  withSwHealthCheck,
} from '@/storage/workers';
import { cleanLogEntriesIdle, isLogEntry, type LogEntry, plexoLogger } from '@/telemetry/logger';
import { OFFLINE_WORKER_NAME, TabToWorkerMessageType } from './message-types';

let swChecker: HealthChecker | undefined;
let wwChecker: HealthChecker | undefined;

function getOfflineWorker() {
  return getWorkerPort(OFFLINE_WORKER_NAME);
}

export function swHealthChecker(): HealthChecker {
  swChecker ??= createSwHealthChecker({
    enabled: FOUNDATION_EXEC === 'sw',
    healthCheckInterval: SW_H_CHECK_INT,
    healthCheckTimeout: SW_H_CHECK_TMOUT,
    checkController: !DISABLE_SW_H_CNTRLR_CHECK,
  });
  return swChecker;
}

export function wwHealthChecker(): HealthChecker {
  wwChecker ??= createWorkerHealthChecker({
    enabled: FOUNDATION_EXEC === 'ww',
    healthCheckInterval: WW_H_CHECK_INT,
    healthCheckTimeout: WW_H_CHECK_TMOUT,
    worker: getOfflineWorker,
  });
  return wwChecker;
}

export function serviceWorkerMessageSender(message: OutgoingMessage): Promise<unknown> {
  return createSwBoxSender({ maxWait: SW_MSG_MAX_W, logger: plexoLogger })(message);
}

/** To the worker that does the offline work. */
function sendFoundationMessage(message: OutgoingMessage): Promise<unknown> {
  if (FOUNDATION_EXEC !== 'ww') return serviceWorkerMessageSender(message);
  return createWorkerSender({ maxWait: WW_MSG_MAX_W, logger: plexoLogger, worker: getOfflineWorker })(
    message,
  );
}

/** With the page as the executor no checker is ever healthy. */
export const withWorkerFallback: WithFallback = (remote, local) =>
  withSwHealthCheck(FOUNDATION_EXEC === 'ww' ? wwHealthChecker : swHealthChecker)(remote, local);

/** An operation of the worker's backend as a function. */
export function foundationRpc<A extends unknown[], R>(method: string): (...args: A) => Promise<R> {
  return (...args) => {
    const payload = { email: getCurrentUserEmail(), method, arguments: args };
    // The worker runs the same code as the page, so it answers what the page's own function would.
    return sendFoundationMessage({ type: TabToWorkerMessageType.FOUNDATION_RPC, payload }) as Promise<R>;
  };
}

async function sendLogBatch(batch: LogEntry[]): Promise<LogEntry[]> {
  const cleaned = await sendFoundationMessage({
    type: TabToWorkerMessageType.CLEAN_LOGGER_BATCH,
    payload: { batch },
  });
  if (!isArray(cleaned) || !cleaned.every(isLogEntry)) throw new TypeError('The worker gave no log entries');
  return [...cleaned];
}

export function cleanLogsInWorker(batch: LogEntry[]): Promise<LogEntry[]> {
  return withWorkerFallback(sendLogBatch, cleanLogEntriesIdle)(batch);
}
