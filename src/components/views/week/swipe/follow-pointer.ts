export interface PointerSample {
  x: number;
  y: number;
  time: number;
}

export interface PointerFollower {
  onMove: (sample: PointerSample) => void;
  onEnd: (time: number) => void;
}

/** Passive, so that the vertical scroll never waits. Gives the way to stop. */
function listen(target: EventTarget, types: readonly string[], listener: (event: Event) => void): () => void {
  for (const type of types) target.addEventListener(type, listener, { passive: true });
  return () => {
    for (const type of types) target.removeEventListener(type, listener);
  };
}

/** On the touched element itself: its events go on even when a refresh takes that card off the page. */
export function followTouch(target: EventTarget, identifier: number, follower: PointerFollower): () => void {
  const stop = listen(target, ['touchmove', 'touchend', 'touchcancel'], (event) => {
    if (!(event instanceof TouchEvent)) return;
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
  const stop = listen(window, ['mousemove', 'mouseup'], (event) => {
    if (!(event instanceof MouseEvent)) return;
    if (event.buttons !== 0)
      return follower.onMove({ x: event.clientX, y: event.clientY, time: event.timeStamp });
    stop();
    follower.onEnd(event.timeStamp);
  });
  return stop;
}
