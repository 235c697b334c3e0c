/**
 * A delay or interval from the settings, fit for a timer. A key that is set without a number gives NaN, and a
 * repeating timer on NaN fires without a pause.
 */
export function getDelay(delayMs: number, defaultMs: number): number {
  return Number.isNaN(delayMs) ? defaultMs : delayMs;
}
