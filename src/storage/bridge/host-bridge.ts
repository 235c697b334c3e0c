import type { BridgeListener } from './bridge-event';

/** What the platform offers where `CalendarJsBridge` is not used. */
export interface HostBridge {
  send(name: string, payload?: unknown): Promise<unknown>;
  supports(name: string): boolean;
  subscribe(listener: BridgeListener): void;
  unsubscribe(listener: BridgeListener): void;
}

declare global {
  var CalendarHostBridge: HostBridge | undefined;
}

/** Looked up at each call: workers and plain browsers have none. */
export function getHostBridge(): HostBridge | undefined {
  return globalThis.CalendarHostBridge;
}
