const SAME_PLACE_PX = 24;
/** Taps that are further apart are two. */
const SAME_TIME_MS = 350;
const CONTROLS = 'a, button, [role="button"], [role="option"]';
/** What moves or appears by itself: rows, dialogs and toasts. Days and cards that slide are tapped on the way. */
const MOVING_PARTS = 'li, [role="option"], [aria-modal], [aria-live]';

interface Tap {
  x: number;
  y: number;
  time: number;
  control: Element | null;
}

/**
 * Nobody means what comes under the finger in the middle of a tap. An answer of the server moves a list, and the refusal
 * goes to the next invitation; a question opens, and has its answer. Or somebody taps twice where one tap is meant, and
 * the second presses what the first has brought, such as the next guest's cross.
 */
export function ignoreStrayTaps(): void {
  let last: Tap | undefined;
  let pressed: Tap | undefined;
  let isStray = false;
  const drop = (event: Event) => {
    event.preventDefault();
    event.stopPropagation();
  };

  const followFinger = (event: MouseEvent) => {
    pressed = readTap(event);
  };
  // Judged before it gives the focus to a field: that may change the screen, too, and the click is still meant.
  const followPress = (event: MouseEvent) => {
    const tap = readTap(event);
    isStray = isSecond(last, tap, pressed) || hasTakenPlace(pressed, tap);
    if (isStray) drop(event);
  };
  const followClick = (event: MouseEvent) => {
    // The keyboard and the page itself click without a press.
    if (event.detail === 0) return;
    if (isStray) drop(event);
    else last = waitForFrame(readTap(event));
    isStray = false;
  };
  document.addEventListener('pointerdown', followFinger, true);
  document.addEventListener('mousedown', followPress, true);
  document.addEventListener('click', followClick, true);
}

/** A slow phone shows late what a tap has done, and then puts a finger that came down before that on the new screen. */
function waitForFrame(tap: Tap): Tap {
  const waiting = { ...tap, time: Number.POSITIVE_INFINITY };
  const begun = performance.now();
  requestAnimationFrame(() => {
    waiting.time = tap.time + performance.now() - begun;
  });
  return waiting;
}

function isSecond(first: Tap | undefined, tap: Tap, finger = tap): boolean {
  return (
    first !== undefined &&
    first.control !== tap.control &&
    (tap.time - first.time < SAME_TIME_MS || finger.time < first.time) &&
    Math.hypot(tap.x - first.x, tap.y - first.y) < SAME_PLACE_PX
  );
}

/** A finger may also roll over the edge between two rows: then the first is still where it was. */
function hasTakenPlace(pressed: Tap | undefined, { control }: Tap): boolean {
  const part = control?.closest(MOVING_PARTS);
  if (!pressed || !part || part.contains(pressed.control)) return false;
  return pressed.control !== findControl(document.elementFromPoint(pressed.x, pressed.y));
}

function readTap({ clientX: x, clientY: y, timeStamp: time, target }: MouseEvent): Tap {
  return { x, y, time, control: findControl(target) };
}

/** A label presses its control by a click of its own. */
function findControl(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('label')?.control ?? target.closest(CONTROLS) ?? target;
}
