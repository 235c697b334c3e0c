import { useEffect } from 'react';
import { followFinger } from '../gesture/follow-finger';
import { useLatestCallback } from '../tappable/use-latest-callback';

/** Far enough to mean it, or fast enough to fling it. */
const CLOSING_SHARE = 0.3;
const FLING_PX_PER_MS = 0.6;
/** A shaky finger is as fast, but does not get so far. */
const FLING_PX = 48;
const START_PX = 8;

/** Pulls a dialog down with the finger; it follows, and closes or springs back. */
export function useSwipeDown(
  frame: { current: HTMLElement | null },
  onDismiss: (() => void) | undefined,
): void {
  const dismiss = useLatestCallback(() => onDismiss?.());
  const isEnabled = onDismiss !== undefined;

  useEffect(() => {
    const element = frame.current;
    if (!element || !isEnabled) return;
    let isPulling = false;

    const move = (distance: number, transition: string) => {
      element.style.transition = transition;
      element.style.transform = distance > 0 ? `translateY(${distance}px)` : '';
    };
    const onStart = (start: TouchEvent) => {
      if (!isAtTop(start.target, element)) return;
      let isResting = true;
      followFinger(start, {
        onMove({ x, y }) {
          if (isResting && Math.hypot(x, y) > START_PX) {
            isResting = false;
            isPulling = y > Math.abs(x);
          }
          if (isPulling) move(y - START_PX, 'none');
        },
        onEnd({ y, time }, isLifted) {
          if (!isPulling) return;
          isPulling = false;
          const speed = y / Math.max(time - start.timeStamp, 1);
          const isFarEnough =
            y > element.offsetHeight * CLOSING_SHARE || (y > FLING_PX && speed > FLING_PX_PER_MS);
          if (isLifted && isFarEnough) dismiss();
          else move(0, 'transform 200ms ease-out');
        },
      });
    };
    const holdScroll = (event: TouchEvent) => {
      if (isPulling && event.cancelable) event.preventDefault();
    };

    element.addEventListener('touchstart', onStart, { passive: true });
    element.addEventListener('touchmove', holdScroll, { passive: false });
    return () => {
      element.removeEventListener('touchstart', onStart);
      element.removeEventListener('touchmove', holdScroll);
    };
  }, [frame, isEnabled, dismiss]);
}

/** Inside a list that is scrolled down the finger means the list; in a text field, the text. */
function isAtTop(target: EventTarget | null, frame: HTMLElement): boolean {
  let element = target instanceof Element ? target : null;
  if (element?.matches('input:not([type="radio"]):not([type="checkbox"]), textarea, iframe')) return false;
  for (; element; element = element.parentElement) {
    if (element.scrollTop > 0) return false;
    if (element === frame) return true;
  }
  return false;
}
