export { getJitteredBackoff } from './jittered-backoff';
export {
  createOpenPromise,
  type OpenPromise,
  type OpenPromiseExecutor,
  type OpenPromiseState,
} from './open-promise';
export { RetryError } from './retry-error';
export { type IdleOptions, runWhenIdle } from './run-when-idle';
export {
  createSingleFlight,
  type FlightStatus,
  type SingleFlight,
  type SingleFlightOptions,
  singleFlight,
} from './single-flight';
export { sleep } from './sleep';
export { TimeoutError } from './timeout-error';
export { type RetryControls, type RetryOptions, withRetry } from './with-retry';
export { type AsyncOperation, deferWithTimeout, type TimeoutOptions, withTimeout } from './with-timeout';
