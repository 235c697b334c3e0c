/**
 * The page waits two seconds for a stored text, which a native app has at hand at once. Here it comes from the one
 * server of all tests, which a busy machine keeps sowing sample data for longer than that. The page has no setting for
 * the wait, so its timer is known by the line that it logs. Sent to pages as text.
 */
export function stretchStoreTimeout(waitMs: number): void {
  window.setTimeout = new Proxy(window.setTimeout, {
    apply(start, _self, [run, delayMs, ...args]) {
      const isStoreTimeout = delayMs === 2000 && String(run).includes('Timeout reading from bridge');
      return start(run, isStoreTimeout ? waitMs : delayMs, ...args);
    },
  });
}
