import type { ActiveWorker } from '@/config';
import { createOpenPromise } from '@/foundation/async';

export function isControlled(): boolean {
  return Boolean(globalThis.navigator?.serviceWorker?.controller);
}

function whenLoaded(): Promise<void> {
  if (document.readyState === 'complete') return Promise.resolve();
  return new Promise((resolve) => window.addEventListener('load', () => resolve(), { once: true }));
}

/** One registration of a service worker; fires "message" with what that worker posts to the page. */
export class SwWrapper extends EventTarget implements ActiveWorker {
  private readonly registration = createOpenPromise<ServiceWorkerRegistration>();
  private readonly activation = createOpenPromise();
  private readonly control = createOpenPromise();
  readonly active = this.activation.promise;
  readonly controlling = this.control.promise;

  constructor(
    private readonly scriptUrl: string,
    private readonly options?: RegistrationOptions,
  ) {
    super();
  }

  /** Unless `immediate`, the page's own files load first. */
  async register({ immediate }: { immediate?: boolean } = {}): Promise<void> {
    if (!immediate) await whenLoaded();
    const container = navigator.serviceWorker;
    container.addEventListener('message', ({ data }) =>
      this.dispatchEvent(new MessageEvent('message', { data })),
    );
    container.startMessages();
    this.registration.resolve(await container.register(this.scriptUrl, this.options));
    this.activation.resolve(container.ready.then(() => undefined));
    if (isControlled()) this.control.resolve();
    else container.addEventListener('controllerchange', () => this.control.resolve(), { once: true });
  }

  /**
   * Asks the newest worker: after a release it is the one that knows the page's files. Gives the first message that comes
   * back on a channel of its own.
   */
  async messageSW(message: object): Promise<unknown> {
    const { active, waiting, installing } = await this.registration.promise;
    const worker = installing ?? waiting ?? active;
    if (!worker) throw new Error('The service worker is no longer registered');
    const { port1, port2 } = new MessageChannel();
    return new Promise((resolve) => {
      port1.onmessage = ({ data }) => {
        port1.close();
        resolve(data);
      };
      worker.postMessage(message, [port2]);
    });
  }
}
