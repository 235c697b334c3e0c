import { isFunction } from '@/foundation/guards';
import { pageConsole } from '@/foundation/page';
import type { BridgeListener } from './bridge-event';

declare global {
  /** One method for each message that the native side takes. */
  var CalendarJsBridge: Record<string, unknown> | undefined;
  /** Functions of the page that the native side calls by name. */
  var ExternalRouter: Record<string, (...args: never[]) => unknown> | undefined;
}

const listeners = new Set<BridgeListener>();

export function legacySupports(name: string): boolean {
  return Boolean(globalThis.CalendarJsBridge?.[name]);
}

/** A message that the native side does not know is left out in silence. */
export async function sendLegacyBridge(name: string, ...args: unknown[]): Promise<void> {
  const bridge = globalThis.CalendarJsBridge;
  const method = bridge?.[name];
  // Called as a method: a native object refuses calls that come without it.
  if (isFunction(method)) Reflect.apply(method, bridge, args);
}

/** Lets the native side call each of these messages on `ExternalRouter`. */
export function legacyInitialize(names: readonly string[]): void {
  for (const name of names) {
    globalThis.ExternalRouter ??= {};
    pageConsole.info(`legacy subscribed to ${name}`);
    globalThis.ExternalRouter[name] = (payload?: unknown) => {
      pageConsole.info('emitted to bridge', name);
      for (const listener of [...listeners]) listener({ type: name, payload });
    };
  }
}

export function legacySubscribe(listener: BridgeListener): void {
  listeners.add(listener);
}

export function legacyUnsubscribe(listener: BridgeListener): void {
  listeners.delete(listener);
}
