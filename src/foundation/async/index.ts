export { createTurns } from './create-turns';
export { getJitteredBackoff } from './jittered-backoff';
export {
  createOpenPromise,
  type OpenPromise,
} from './open-promise';
export { RetryError } from './retry-error';
export { runWhenIdle } from './run-when-idle';
export { isSendingInTurn, sendInTurn } from './send-in-turn';
export {
  createSingleFlight,
  type SingleFlight,
  singleFlight,
} from './single-flight';
export { sleep } from './sleep';
export { TimeoutError } from './timeout-error';
export { untilAborted } from './until-aborted';
export { waitForNextTask } from './wait-for-next-task';
export { type RetryControls, type RetryOptions, withRetry } from './with-retry';
export { deferWithTimeout, withTimeout } from './with-timeout';
