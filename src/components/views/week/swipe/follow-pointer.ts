/*
 * Reports the path of one finger or of the mouse as samples in viewport coordinates with the
 * event's own time, then tells of the end. The function that comes back stops the listening
 * without a call of `onEnd`.
 */
import { followTouchTarget } from '@/components/views/frame';

export interface PointerSample {
  x: number;
  y: number;
  time: number;
}

export interface PointerFollower {
  onMove: (sample: PointerSample) => void;
  onEnd: (time: number) => void;
}

export function followTouch(target: EventTarget, identifier: number, follower: PointerFollower): () => void {
  const stop = followTouchTarget(target, (event) => {
    // An event may be about another finger; that one is passed over.
    const touch = Array.from(event.changedTouches).find((changed) => changed.identifier === identifier);
    if (!touch) return;
    if (event.type === 'touchmove')
      return follower.onMove({ x: touch.clientX, y: touch.clientY, time: event.timeStamp });
    stop();
    follower.onEnd(event.timeStamp);
  });
  return stop;
}

/** On the window: the button may be let go anywhere. */
export function followMouse(follower: PointerFollower): () => void {
  const hear = (event: MouseEvent) => {
    // A move with no button held ends it too, in case the release was never heard.
    if (event.buttons !== 0)
      return follower.onMove({ x: event.clientX, y: event.clientY, time: event.timeStamp });
    stop();
    follower.onEnd(event.timeStamp);
  };
  const stop = () => {
    window.removeEventListener('mousemove', hear);
    window.removeEventListener('mouseup', hear);
  };
  window.addEventListener('mousemove', hear);
  window.addEventListener('mouseup', hear);
  return stop;
}
