/*
 * Passes one element, or null on removal, to two refs, each a function or an object.
 */
import { type Ref, type RefCallback, useCallback } from 'react';

function assignRef<T>(ref: Ref<T> | undefined, value: T | null): void {
  if (typeof ref === 'function') ref(value);
  else if (ref) ref.current = value;
}

/** One reference that hands its element to several. */
export function useCombinedRef<T>(first?: Ref<T>, second?: Ref<T>): RefCallback<T> {
  // A new function at every drawing would make React detach and attach the element again.
  return useCallback(
    (element: T | null) => {
      assignRef(first, element);
      assignRef(second, element);
    },
    [first, second],
  );
}
