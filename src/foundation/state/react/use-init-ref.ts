import { type RefObject, useRef } from 'react';

/** A reference whose value is made once, at the first render. */
export function useInitRef<T>(make: () => T): RefObject<T> {
  const holder = useRef<RefObject<T> | null>(null);
  holder.current ??= { current: make() };
  return holder.current;
}
