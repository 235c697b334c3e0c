import { startTransition, useEffect, useState } from 'react';
import { ANIMATION_MS } from '../strip-variables';

/** Follows the value once the strip has stopped moving: for work that would make it stutter. */
export function useSettledValue<T>(value: T): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = window.setTimeout(() => startTransition(() => setSettled(value)), ANIMATION_MS);
    return () => window.clearTimeout(timer);
  }, [value]);
  return settled;
}
