import { ApolloLink, type FetchResult, type NextLink, Observable, type Operation } from '@apollo/client/core';
import { networkStatus } from '@/client/network';
import { superappConfig } from '@/config';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { AbortedByController, isMutationOperation } from '@/foundation/errors';
import { listen } from '@/foundation/functions';
import { AppLogger } from '@/telemetry/logger';

/**
 * Holds questions back while the native app says that there is no network, and lets them go in their order. Without
 * offline mode a change fails instead, as it does when the network goes later: a held one would be lost with the page.
 */
export class QueueLink extends ApolloLink {
  private isOpen = true;
  /** Each sends what it stands for. */
  private readonly held = new Set<() => void>();

  constructor() {
    super();
    if (superappConfig.SUPERAPP_NETWORK_ENABLED) {
      this._openQueue();
      return;
    }
    this._closeQueue();
    networkStatus.onReal((isOnline) => {
      if (!isOnline || this.isOpen) return;
      superappConfig.SUPERAPP_NETWORK_ENABLED = true;
      this._openQueue();
    });
  }

  open(): void {
    this.isOpen = true;
    for (const send of this.held) {
      this.held.delete(send);
      send();
    }
  }

  close(): void {
    this.isOpen = false;
  }

  _openQueue(): void {
    AppLogger.get().info('[QueueLink#_openQueue] Network OPEN');
    this.open();
  }

  _closeQueue(): void {
    AppLogger.get().info('[QueueLink#_closeQueue] Network DISABLED');
    this.close();
  }

  override request(operation: Operation, forward: NextLink): Observable<FetchResult> {
    const mayWait = FOUNDATION_ENABLED || !isMutationOperation(operation);
    if (this.isOpen || !mayWait) return forward(operation);
    const { signal }: RequestInit = operation.getContext().fetchOptions ?? {};
    return new Observable((observer) => {
      const giveUp = () => observer.error(new AbortedByController());
      if (signal?.aborted) return giveUp();
      const ignoreAbort = listen(signal, 'abort', giveUp);
      let stop = () => {
        this.held.delete(send);
        ignoreAbort();
      };
      const send = () => {
        stop();
        const subscription = forward(operation).subscribe(observer);
        stop = () => subscription.unsubscribe();
      };
      this.held.add(send);
      return () => stop();
    });
  }
}
