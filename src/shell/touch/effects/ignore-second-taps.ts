import { getShownVisit, pageChanges, type Visit } from '@/navigation';

/** Taps that are further apart are two. */
const SAME_PLACE_PX = 24;
const SAME_TIME_MS = 500;

interface Tap {
  x: number;
  y: number;
  time: number;
  /** The page that came next. */
  opened?: Visit;
}

/**
 * Many people tap twice where one tap is meant. On the page that the first has opened, the second would press whatever
 * has come under the finger: the refusal of an invitation, in the place of its row.
 */
export function ignoreSecondTaps(): void {
  let last: Tap | undefined;
  pageChanges.subscribe((visit) => {
    if (last) last.opened ??= visit;
  });
  const followTap = (event: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: time } = event;
    // The keyboard and the page itself press without a place.
    if (event.detail === 0) return;
    const isSecond =
      last?.opened === getShownVisit() &&
      time - last.time < SAME_TIME_MS &&
      Math.hypot(x - last.x, y - last.y) < SAME_PLACE_PX;
    if (!isSecond) {
      last = { x, y, time };
      return;
    }
    event.preventDefault();
    event.stopPropagation();
  };
  document.addEventListener('click', followTap, true);
}
