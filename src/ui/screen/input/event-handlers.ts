/**
 * Small helpers for DOM events: ready-made handlers, a wrapper that stops propagation first, and a
 * listener that removes itself.
 */
export function stopPropagationHandler(event: Pick<Event, 'stopPropagation'>): void {
  event.stopPropagation();
}

export function preventDefaultHandler(event: Pick<Event, 'preventDefault'>): void {
  event.preventDefault();
}

export function withStopPropagation<E extends Pick<Event, 'stopPropagation'>>(
  handler: (event: E) => void,
): (event: E) => void {
  return (event) => {
    event.stopPropagation();
    handler(event);
  };
}

export function addTemporaryEventListener(
  target: EventTarget,
  type: string,
  listener: EventListener,
  options?: AddEventListenerOptions | boolean,
  lifetimeMs = 0,
): void {
  target.addEventListener(type, listener, options);
  // Removal needs the same listener and capture setting. With the default 0 it comes in a later
  // task, not immediately.
  setTimeout(() => target.removeEventListener(type, listener, options), lifetimeMs);
}
