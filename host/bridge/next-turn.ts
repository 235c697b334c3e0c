const channel = new MessageChannel();
const waiting: (() => void)[] = [];

channel.port1.onmessage = () => waiting.shift()?.();

/**
 * Runs something on a later turn of the event loop, in order. Not a timer: tests stop the clock of the page,
 * and the native side has a clock of its own.
 */
export function onNextTurn(run: () => void): void {
  waiting.push(run);
  channel.port2.postMessage(null);
}
