import { useEffect } from 'react';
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
    let start: { x: number; y: number; time: number } | undefined;
    let isPulling = false;

    const move = (distance: number, transition: string) => {
      element.style.transition = transition;
      element.style.transform = distance > 0 ? `translateY(${distance}px)` : '';
    };
    const onStart = (event: TouchEvent) => {
      const [touch] = event.touches;
      const isSingle = touch && event.touches.length === 1;
      start =
        isSingle && isAtTop(event.target, element)
          ? { x: touch.clientX, y: touch.clientY, time: event.timeStamp }
          : undefined;
      isPulling = false;
    };
    const onMove = (event: TouchEvent) => {
      const [touch] = event.touches;
      if (!start || !touch) return;
      const distance = touch.clientY - start.y;
      if (!isPulling) {
        const isDownwards = distance > START_PX && distance > Math.abs(touch.clientX - start.x);
        if (isDownwards) isPulling = true;
        else if (Math.hypot(distance, touch.clientX - start.x) > START_PX) start = undefined;
      }
      if (!isPulling) return;
      if (event.cancelable) event.preventDefault();
      move(distance - START_PX, 'none');
    };
    const onEnd = (event: TouchEvent) => {
      const [touch] = event.changedTouches;
      if (!start || !touch || !isPulling) return;
      const distance = touch.clientY - start.y;
      const speed = distance / Math.max(event.timeStamp - start.time, 1);
      start = undefined;
      isPulling = false;
      if (
        event.type === 'touchend' &&
        (distance > element.offsetHeight * CLOSING_SHARE || (distance > FLING_PX && speed > FLING_PX_PER_MS))
      ) {
        dismiss();
      } else {
        move(0, 'transform 200ms ease-out');
      }
    };

    element.addEventListener('touchstart', onStart, { passive: true });
    element.addEventListener('touchmove', onMove, { passive: false });
    element.addEventListener('touchend', onEnd);
    element.addEventListener('touchcancel', onEnd);
    return () => {
      element.removeEventListener('touchstart', onStart);
      element.removeEventListener('touchmove', onMove);
      element.removeEventListener('touchend', onEnd);
      element.removeEventListener('touchcancel', onEnd);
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
