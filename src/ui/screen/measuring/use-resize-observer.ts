import { useEffect } from 'react';
import { flushSync } from 'react-dom';
import { useLatestCallback } from '@/foundation/state/react';

/** What the callback sets is drawn in the same frame, so nothing is seen in its old size. */
export function useResizeObserver(
  elements: readonly (Element | null | undefined)[],
  callback: ResizeObserverCallback,
  deps: readonly unknown[] = [],
): void {
  const onResize = useLatestCallback(callback);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list is new at every render; its elements count
  useEffect(() => {
    const present = elements.filter((element) => element instanceof Element);
    if (present.length === 0) return;
    const observer = new ResizeObserver((entries) => {
      if (entries.length > 0) flushSync(() => onResize(entries, observer));
    });
    for (const element of present) observer.observe(element);
    return () => observer.disconnect();
  }, [...elements, ...deps]);
}
