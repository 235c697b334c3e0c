import { type MouseEvent, useRef } from 'react';

const THROTTLE_MS = 30;

/** One download for a click that bounces, and no click on the tile under the button. */
export function useClickThrottle(callback: () => unknown): (event: MouseEvent) => void {
  const lastClickAt = useRef(Number.NEGATIVE_INFINITY);
  return (event) => {
    event.stopPropagation();
    if (event.timeStamp - lastClickAt.current < THROTTLE_MS) return;
    lastClickAt.current = event.timeStamp;
    callback();
  };
}
