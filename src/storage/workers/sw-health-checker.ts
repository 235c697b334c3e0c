import { getActiveWorker, isServiceWorkerSupported } from '@/config';
import { noop } from '@/foundation/functions';
import { HealthChecker, type HealthCheckerOptions } from './health-checker';
import { swBoxTabCanTalk, swBoxWorkerCanTalkCheck } from './sw-box-messages';
import { isControlled } from './sw-wrapper';

interface SwHealthCheckerOptions extends HealthCheckerOptions {
  /** Unless false, the service worker has to control the page. */
  checkController?: boolean;
}

class SwHealthChecker extends HealthChecker {
  private readonly checkController: boolean;

  constructor({ checkController = true, ...options }: SwHealthCheckerOptions) {
    // Its registration may wait for a network that is silent. The page does the work until the worker has answered.
    super(options, false);
    this.checkController = checkController;
    // A failed registration is reported by whoever asked for it.
    if (options.enabled) this.probeWhenControlled().catch(noop);
  }

  override runHealthCheck(): boolean {
    if (this.isHealthy && this.checkController && !isControlled()) {
      this.markUnhealthy(new Error('Controller lost'));
      this.startHealthCheck();
    }
    return this.isHealthy;
  }

  protected sendProbe(maxWait: number): Promise<unknown> {
    return swBoxWorkerCanTalkCheck({ maxWait });
  }

  protected override afterRecovery(): Promise<unknown> {
    return swBoxTabCanTalk();
  }

  private async probeWhenControlled(): Promise<void> {
    const { controlling } = await getActiveWorker();
    await controlling;
    await this.probe();
  }
}

export function createSwHealthChecker(options: SwHealthCheckerOptions): HealthChecker {
  return new SwHealthChecker(options);
}

function describe(worker: ServiceWorker | null | undefined) {
  return { state: worker?.state, scriptURL: worker?.scriptURL };
}

/** The state of the service worker, for logs. */
export async function getSwDebugInfo() {
  if (!isServiceWorkerSupported()) return { supported: false };
  const container = navigator.serviceWorker;
  const registration = await container.getRegistration().catch(noop);
  return { controller: describe(container.controller), registration: describe(registration?.active) };
}
