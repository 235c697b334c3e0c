const TYPES = ['touchmove', 'touchend', 'touchcancel'];

/**
 * The events of a touch keep going to the element on which it began, but no longer bubble once a new date or an answer
 * has taken that off the page. Passive, so that the vertical scroll never waits. Gives the way to stop.
 */
export function followTouchTarget(target: EventTarget, listener: (event: TouchEvent) => void): () => void {
  const hear = (event: Event) => event instanceof TouchEvent && listener(event);
  for (const type of TYPES) target.addEventListener(type, hear, { passive: true });
  return () => {
    for (const type of TYPES) target.removeEventListener(type, hear);
  };
}

/** For a listener of "touchstart" further up, which would otherwise lose the rest of such a touch. */
export function relayOrphanedTouch({ target, currentTarget }: Pick<Event, 'target' | 'currentTarget'>): void {
  if (!(target instanceof Element)) return;
  const stop = followTouchTarget(target, (event) => {
    if (event.type !== 'touchmove') stop();
    if (target.isConnected) return;
    const [touches, changedTouches] = [Array.from(event.touches), Array.from(event.changedTouches)];
    const copy = new TouchEvent(event.type, { touches, changedTouches });
    // A swipe is judged by how long the finger took, not by when a busy page came to hear of it.
    currentTarget?.dispatchEvent(Object.defineProperty(copy, 'timeStamp', { value: event.timeStamp }));
  });
}
