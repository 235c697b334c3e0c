/** Hears of the browser's measurements of one type, earlier ones included. Gives nothing where it has none. */
export function observeEntries(
  type: string,
  onEntry: (entry: PerformanceEntry) => void,
): PerformanceObserver | undefined {
  try {
    if (!PerformanceObserver.supportedEntryTypes.includes(type)) return undefined;
    const observer = new PerformanceObserver((list) => list.getEntries().forEach(onEntry));
    observer.observe({ type, buffered: true });
    return observer;
  } catch {
    return undefined;
  }
}
