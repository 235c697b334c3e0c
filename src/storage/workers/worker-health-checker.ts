/*
 * Checks a dedicated worker by sending it WORKER_CAN_TALK_CHECK and waiting for the reply; when to
 * probe is left to the base class.
 */
import { getRuntimeEnv, isWebWorkerSupported } from '@/config';
import { HealthChecker, type HealthCheckerOptions } from './health-checker';
import type { WorkerOption } from './request-port';
import { createWorkerSender } from './send-to-worker';
import { SW_BOX_MESSAGES } from './worker-message';

interface WorkerHealthCheckerOptions extends HealthCheckerOptions {
  worker: WorkerOption;
  /** Where the checker may report healthy. */
  env?: 'window' | 'any';
}

class WorkerHealthChecker extends HealthChecker {
  private readonly worker: WorkerOption;

  constructor({ worker, env = 'window', ...options }: WorkerHealthCheckerOptions) {
    // All three conditions must hold: with env left at 'window', a checker made in another
    // environment passes false even if enabled is true.
    super(options, isWebWorkerSupported() && options.enabled && (env === 'any' || env === getRuntimeEnv()));
    this.worker = worker;
  }

  protected sendProbe(maxWait: number): Promise<unknown> {
    // A sender for each probe, so that this probe's own limit applies.
    const send = createWorkerSender({ maxWait, worker: this.worker });
    return send({ type: SW_BOX_MESSAGES.WORKER_CAN_TALK_CHECK, payload: {} });
  }
}

export function createWorkerHealthChecker(options: WorkerHealthCheckerOptions): HealthChecker {
  return new WorkerHealthChecker(options);
}
