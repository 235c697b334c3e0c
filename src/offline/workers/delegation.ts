/*
 * Runs an operation in the worker that FOUNDATION_EXEC selects, with the page's own function as
 * the fallback. delegateToWorker wraps such a function: reads, and all calls outside 'ww' mode, go
 * out as plain messages, while writes in 'ww' mode go through a WorkerCall, whose lock name
 * travels with the message so that page and worker do not both do the work. The message path and
 * the fallback pick their worker by the same constant, so health is judged for the worker that
 * gets the message.
 */
import { once } from 'es-toolkit';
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
import { getMember, isArray } from '@/foundation/guards';
import {
  createSwBoxSender,
  createSwHealthChecker,
  createWorkerHealthChecker,
  createWorkerSender,
  getWorkerPort,
  type OutgoingMessage,
  type WithFallback,
  withSwHealthCheck,
} from '@/storage/workers';
import { cleanLogEntriesIdle, isLogEntry, type LogEntry, plexoLogger } from '@/telemetry/logger';
import { OFFLINE_WORKER_NAME, TabToWorkerMessageType } from './message-types';
import { WorkerCall } from './worker-call';

function getOfflineWorker() {
  return getWorkerPort(OFFLINE_WORKER_NAME);
}

/**
 * Made on first use and then shared, so that the callers judge by one checker instead of each
 * starting its own.
 */
export const swHealthChecker = once(() =>
  createSwHealthChecker({
    enabled: FOUNDATION_EXEC === 'sw',
    healthCheckInterval: SW_H_CHECK_INT,
    healthCheckTimeout: SW_H_CHECK_TMOUT,
    checkController: !DISABLE_SW_H_CNTRLR_CHECK,
  }),
);

export const wwHealthChecker = once(() =>
  createWorkerHealthChecker({
    enabled: FOUNDATION_EXEC === 'ww',
    healthCheckInterval: WW_H_CHECK_INT,
    healthCheckTimeout: WW_H_CHECK_TMOUT,
    worker: getOfflineWorker,
  }),
);

export function serviceWorkerMessageSender(message: OutgoingMessage): Promise<unknown> {
  return createSwBoxSender({ maxWait: SW_MSG_MAX_W, logger: plexoLogger })(message);
}

/** To the worker that does the offline work. */
function sendFoundationMessage(
  message: OutgoingMessage,
  maxWait: number | 'no' = WW_MSG_MAX_W,
): Promise<unknown> {
  // Here maxWait is dropped: the service worker's own limit holds even for a caller that passed
  // 'no'.
  if (FOUNDATION_EXEC !== 'ww') return serviceWorkerMessageSender(message);
  return createWorkerSender({ maxWait, logger: plexoLogger, worker: getOfflineWorker })(message);
}

/** With the page as the executor no checker is ever healthy. */
const withWorkerFallback: WithFallback = (remote, local) =>
  withSwHealthCheck(FOUNDATION_EXEC === 'ww' ? wwHealthChecker : swHealthChecker)(remote, local);

/** Calls an operation of the worker's backend. */
function foundationRpc<R>(method: string, args: unknown[], once?: { lock: string }): Promise<R> {
  // Spreading an undefined `once` adds nothing, so the payload of a read has no 'lock' key; the
  // worker tests for that key to decide whether it must hold a lock.
  const payload = { email: getCurrentUserEmail(), method, arguments: args, ...once };
  const message = { type: TabToWorkerMessageType.FOUNDATION_RPC, payload };
  // The worker runs the same code as the page, so it answers what the page's own function would.
  return sendFoundationMessage(message, once && 'no') as Promise<R>;
}

/**
 * A method is judged by the start of its name, so one that changes data must begin with write,
 * delete or set to get a lock: 'deleteEvent' is a write, 'getEvents' a read. 'executeOperation'
 * can be either, so its GraphQL document decides: one mutation among the definitions is enough,
 * and without a list of definitions it counts as a read.
 */
function isWrite(method: string, [operation]: unknown[]): boolean {
  if (method !== 'executeOperation') return /^(write|delete|set)/.test(method);
  const definitions = getMember(getMember(operation, 'query'), 'definitions');
  return (
    isArray(definitions) &&
    definitions.some((definition) => getMember(definition, 'operation') === 'mutation')
  );
}

/** Lets the worker do what the page's own function would. */
export function delegateToWorker<A extends unknown[], R>(
  method: string,
  local: (...args: A) => Promise<R>,
): (...args: A) => Promise<R> {
  return (...args) => {
    // The service worker does no such work, so it cannot be late with it.
    if (FOUNDATION_EXEC !== 'ww' || !isWrite(method, args))
      return withWorkerFallback(
        () => foundationRpc<R>(method, args),
        () => local(...args),
      )();
    // Both branches below need this same object: the page takes over the very call that may
    // already have been posted. A separate one could let a write happen twice.
    const call = new WorkerCall<R>({
      // With a lock the message itself waits without limit; the limit is the maxWaitMs given here.
      post: (lock) => foundationRpc(method, args, { lock }),
      maxWaitMs: WW_MSG_MAX_W,
    });
    return withWorkerFallback(
      () => call.send(),
      () => call.takeOver(() => local(...args)),
    )();
  };
}

async function sendLogBatch(batch: LogEntry[]): Promise<LogEntry[]> {
  const cleaned = await sendFoundationMessage({
    type: TabToWorkerMessageType.CLEAN_LOGGER_BATCH,
    payload: { batch },
  });
  // The answer comes as unknown data, so one entry of another shape rejects the whole batch.
  if (!isArray(cleaned) || !cleaned.every(isLogEntry)) throw new TypeError('The worker gave no log entries');
  return [...cleaned];
}

export function cleanLogsInWorker(batch: LogEntry[]): Promise<LogEntry[]> {
  return withWorkerFallback(sendLogBatch, cleanLogEntriesIdle)(batch);
}
