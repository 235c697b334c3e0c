/*
 * Exchanges messages with the page that frames the calendar. Incoming ones pass a check of their
 * origin and shape and then go to every subscriber; outgoing ones are addressed to a single
 * origin. Outside a frame sending and subscribing do nothing. `getPMTransport` makes the one
 * shared instance on first use.
 */
import { ALLOWED_PARENT_DOMAINS_REGEX, IS_EMBEDDED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { getMember, hasKey } from '@/foundation/guards';
import { isInIframe } from '@/foundation/page';
import type { Unsubscribe } from '@/foundation/state';
import { getSearchParams } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';

export type ParentMessageListener = (message: { type: unknown; payload: unknown }) => void;

/** Messages to and from the page that shows the calendar in a frame. */
export class PMTransportService {
  /**
   * A set, so a function subscribed twice is called once, and one unsubscribe removes it.
   */
  private readonly listeners = new Set<ParentMessageListener>();
  private readonly isInFrame = isInIframe();
  private readonly window: Window;
  private readonly allowedOrigins: RegExp;
  private readonly targetOrigin: string;

  constructor(window: Window, allowedOrigins: RegExp, targetOrigin = '') {
    this.window = window;
    this.allowedOrigins = allowedOrigins;
    // Needs `allowedOrigins` to be set already. With an origin that is not allowed, the page's own
    // is used, and the browser then delivers nothing to a parent of another origin.
    this.targetOrigin = this.checkOrigin(targetOrigin) ? targetOrigin : window.location.origin;
    if (this.isInFrame) window.addEventListener('message', (event) => this.globalHandler(event));
  }

  checkOrigin(origin: string): boolean {
    return this.allowedOrigins.test(origin);
  }

  send(type: string, payload?: unknown): void {
    if (this.isInFrame) this.window.parent.postMessage({ handler: type, data: payload }, this.targetOrigin);
  }

  subscribe(listener: ParentMessageListener): Unsubscribe {
    if (!this.isInFrame) return noop;
    this.listeners.add(listener);
    return () => this.unsubscribe(listener);
  }

  unsubscribe(listener: ParentMessageListener): void {
    this.listeners.delete(listener);
  }

  /**
   * Expects `{ handler, data }` and passes it on as `{ type, payload }`, the reverse of what
   * `send` does.
   */
  private globalHandler({ origin, data }: MessageEvent<unknown>): void {
    if (!this.checkOrigin(origin) || !hasKey(data, 'handler')) return;
    const message = { type: data.handler, payload: getMember(data, 'data') };
    // Goes over a copy, so a listener that subscribes or unsubscribes others does not change the
    // current round.
    for (const listener of [...this.listeners]) {
      // Caught one by one, so a listener that throws does not silence those after it.
      try {
        listener(message);
      } catch (error) {
        AppLogger.get().error('[PMTransportService#globalHandler] failed to handle event', { error });
      }
    }
  }
}

/**
 * Kept for later calls, since each new instance in a frame would add another listener to the
 * window.
 */
let transport: PMTransportService | undefined;

/** Null unless the calendar is embedded. */
export function getPMTransport(): PMTransportService | null {
  if (!IS_EMBEDDED) return null;
  transport ??= new PMTransportService(window, ALLOWED_PARENT_DOMAINS_REGEX, getSearchParams().target_origin);
  return transport;
}
