import { type RefObject, useRef } from 'react';

/** A reference to the value of the latest render, for callbacks that outlive the render that made them. */
export function useLatestRef<T>(value: T): RefObject<T> {
  const ref = useRef(value);
  ref.current = value;
  return ref;
}
