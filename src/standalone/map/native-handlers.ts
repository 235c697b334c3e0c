/**
 * Finds the native side's handlers, WebKit's before the global ones; without a logger, messages
 * are dropped.
 */
export function getMessageHandler() {
  return globalThis.webkit?.messageHandlers?.mapsMessageHandler ?? globalThis.MapsMessageHandler;
}

export function log(message: string): void {
  const handler = globalThis.webkit?.messageHandlers?.loggerHandler ?? globalThis.LoggerHandler;
  handler?.postMessage(`${new Date().toISOString().replace('T', ' ')}: [JS] - ${message}`);
}
