import type { BridgeEvent } from './bridge-event';
import { BRIDGE_IN_EVENTS, type BridgeInEvent } from './bridge-events';

/** By the names of their messages. */
export type RequestHandlers = Readonly<Partial<Record<BridgeInEvent, (payload: unknown) => void>>>;

/** What the native side asks of the whole page, and asks only once. */
const requestNames: readonly string[] = [
  BRIDGE_IN_EVENTS.OpenAgendaView,
  BRIDGE_IN_EVENTS.OpenDayView,
  BRIDGE_IN_EVENTS.OpenEventView,
  BRIDGE_IN_EVENTS.SetTheme,
  BRIDGE_IN_EVENTS.SetBgColor,
];

/** The native side may ask as soon as it knows that the app runs, which is before the first screen is there to answer. */
export class NativeRequests {
  private readonly handlers = new Map<string, (payload: unknown) => void>();
  private waiting: readonly BridgeEvent[] = [];

  take(request: BridgeEvent): void {
    const handle = this.handlers.get(request.type);
    if (handle) handle(request.payload);
    else if (requestNames.includes(request.type))
      this.waiting = [...this.waiting.filter(({ type }) => type !== request.type), request];
  }

  /** At first with those that wait, in their order. */
  handle(handlers: RequestHandlers): () => void {
    for (const [type, handler] of Object.entries(handlers)) this.handlers.set(type, handler);
    const requests = this.waiting;
    this.waiting = [];
    for (const request of requests) this.take(request);
    return () => {
      for (const [type, handler] of Object.entries(handlers))
        if (this.handlers.get(type) === handler) this.handlers.delete(type);
    };
  }
}
