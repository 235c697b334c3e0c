const SAME_PLACE_PX = 24;
/** Taps that are further apart are two. */
const SAME_TIME_MS = 350;

interface Tap {
  x: number;
  y: number;
  time: number;
  control: Element | null;
}

/**
 * Many people tap twice where one tap is meant. When the first has brought something else under the finger, the second
 * would press that: the refusal of an invitation that has opened, the next guest's cross, the answer to a question.
 */
export function ignoreSecondTaps(): void {
  let last: Tap | undefined;
  const followTap = (event: MouseEvent) => {
    // The keyboard and the page itself press without a place.
    if (event.detail === 0) return;
    const tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, control: findControl(event) };
    if (last && isSecond(last, tap)) {
      event.preventDefault();
      event.stopPropagation();
    } else if (event.type === 'click') last = tap;
  };
  // The press alone would give the focus to a field.
  for (const type of ['mousedown', 'click'] as const) document.addEventListener(type, followTap, true);
}

function isSecond(first: Tap, tap: Tap): boolean {
  return (
    first.control !== tap.control &&
    tap.time - first.time < SAME_TIME_MS &&
    Math.hypot(tap.x - first.x, tap.y - first.y) < SAME_PLACE_PX
  );
}

/** A label presses its control by a click of its own. */
function findControl({ target }: Event): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('label')?.control ?? target.closest('a, button') ?? target;
}
