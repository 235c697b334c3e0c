import { resolveValue, type ValueOrGetter } from '@/foundation/functions';
import type { HealthChecker } from './health-checker';
import { isSendToWorkerTimeoutError, isWorkerUnavailableError } from './worker-errors';

/** Makes one function of a call to the worker and the same work in the page. */
export type WithFallback = <A extends unknown[], R>(
  send: (...args: A) => Promise<R>,
  fallback: (...args: A) => R | Promise<R>,
) => (...args: A) => Promise<R>;

/** The page steps in for a worker that is silent or gone; what the worker's own handler throws is the caller's. */
export function withSwHealthCheck(getChecker: ValueOrGetter<HealthChecker>): WithFallback {
  return (send, fallback) =>
    async (...args) => {
      const checker = resolveValue(getChecker);
      if (!checker.runHealthCheck()) return fallback(...args);
      checker.updateStats('called');
      try {
        const result = await send(...args);
        checker.updateStats('success');
        return result;
      } catch (error) {
        const isSilent = isSendToWorkerTimeoutError(error);
        if (!isSilent && !isWorkerUnavailableError(error)) throw error;
        checker.markUnhealthy(error);
        if (isSilent) checker.startHealthCheck();
        else checker.stopHealthCheck();
        checker.updateStats('failed');
        return fallback(...args);
      }
    };
}
