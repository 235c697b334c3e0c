import { once } from 'es-toolkit';

const longestWaitMs = 200;

/** When the next frame is drawn, so that reports do not hold up what a person waits for. */
export function runOnNextFrame(work: () => void): void {
  const run = once(() => work());
  if (typeof requestAnimationFrame === 'function') requestAnimationFrame(run);
  // A hidden page draws no frames, and may be closed before it is shown again.
  setTimeout(run, longestWaitMs);
}
