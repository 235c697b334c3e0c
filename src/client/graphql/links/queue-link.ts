import { ApolloLink, type FetchResult, type NextLink, Observable, type Operation } from '@apollo/client/core';
import { superappConfig } from '@/config';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';

/** Holds operations back while the native app says that there is no network, and lets them go in their order. */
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
    // The native app asks the page for something as soon as it has a network again.
    MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.Poll, (_payload, subscription) => {
      superappConfig.SUPERAPP_NETWORK_ENABLED = true;
      this._openQueue();
      subscription.unsubscribe();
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
    if (this.isOpen) return forward(operation);
    return new Observable((observer) => {
      let stop = () => {
        this.held.delete(send);
      };
      const send = () => {
        const subscription = forward(operation).subscribe(observer);
        stop = () => subscription.unsubscribe();
      };
      this.held.add(send);
      return () => stop();
    });
  }
}
