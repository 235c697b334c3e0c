/** Milliseconds since the page was opened, as exact as the browser tells; else the time of day. */
export function getNow(): number {
  return typeof performance === 'undefined' ? Date.now() : performance.now();
}
