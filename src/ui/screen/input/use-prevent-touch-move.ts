import { type RefObject, useEffect, useRef } from 'react';
import { preventDefaultHandler } from './event-handlers';

/** A finger on the element does not scroll the page under it. */
export function usePreventTouchMove<T extends HTMLElement = HTMLDivElement>(): { ref: RefObject<T | null> } {
  const ref = useRef<T>(null);
  useEffect(() => {
    const element = ref.current;
    element?.addEventListener('touchmove', preventDefaultHandler, { passive: false });
    return () => element?.removeEventListener('touchmove', preventDefaultHandler);
  }, []);
  return { ref };
}
