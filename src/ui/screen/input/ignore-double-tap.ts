import type { MouseEvent } from 'react';

const DOUBLE_TAP_MS = 300;
const SAME_PLACE_PX = 24;

let lastTap = { timeStamp: 0, clientX: 0, clientY: 0 };

/**
 * For a list whose items go at a tap, while capturing: the second half of a double tap would take the neighbour that has
 * come under the finger.
 */
export function ignoreDoubleTap({ nativeEvent: tap }: MouseEvent): void {
  // A key makes a click too, and so does a label, on its control.
  if (tap.detail === 0 || tap.target instanceof HTMLInputElement) return;
  const { timeStamp, clientX, clientY } = tap;
  const distance = Math.hypot(clientX - lastTap.clientX, clientY - lastTap.clientY);
  if (timeStamp - lastTap.timeStamp < DOUBLE_TAP_MS && distance < SAME_PLACE_PX) tap.stopPropagation();
  else lastTap = { timeStamp, clientX, clientY };
}
