/**
 * The events of a touch keep going to the element on which it began. When a new date or an answer takes that out of
 * the page, they no longer bubble and the swipe would be lost. To be called by the listener of "touchstart".
 */
export function relayOrphanedTouch({ target, currentTarget }: Pick<Event, 'target' | 'currentTarget'>): void {
  if (!(target instanceof Element)) return;
  const types = ['touchmove', 'touchend', 'touchcancel'];
  const relay = (event: Event) => {
    if (event.type !== 'touchmove') for (const type of types) target.removeEventListener(type, relay);
    if (target.isConnected || !(event instanceof TouchEvent)) return;
    const [touches, changedTouches] = [Array.from(event.touches), Array.from(event.changedTouches)];
    currentTarget?.dispatchEvent(new TouchEvent(event.type, { touches, changedTouches }));
  };
  for (const type of types) target.addEventListener(type, relay, { passive: true });
}
