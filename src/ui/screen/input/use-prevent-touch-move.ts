import { useEffect, useRef } from 'react';
import { listen } from '@/foundation/functions';
import { preventDefaultHandler } from './event-handlers';

/** A finger on the element does not scroll the page under it. */
export function usePreventTouchMove<T extends HTMLElement = HTMLDivElement>(isOn = true) {
  const ref = useRef<T>(null);
  useEffect(() => {
    if (isOn) return listen(ref.current, 'touchmove', preventDefaultHandler, { passive: false });
  }, [isOn]);
  return { ref };
}
