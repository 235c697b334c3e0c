import { type RefObject, useEffect, useRef } from 'react';
import { listen } from '@/foundation/functions';
import { preventDefaultHandler } from './event-handlers';

/** A finger on the element does not scroll the page under it. */
export function usePreventTouchMove<T extends HTMLElement = HTMLDivElement>(
  isOn = true,
): {
  ref: RefObject<T | null>;
} {
  const ref = useRef<T>(null);
  useEffect(
    () => (isOn ? listen(ref.current, 'touchmove', preventDefaultHandler, { passive: false }) : undefined),
    [isOn],
  );
  return { ref };
}
