type PageEvents = WindowEventMap & DocumentEventMap;
type Target = EventTarget | null | undefined;

/** Hears an event until the result is called. An element that is missing has nothing to tell. */
export function listen<Type extends keyof PageEvents>(
  target: Target,
  type: Type,
  listener: (event: PageEvents[Type]) => void,
  options?: AddEventListenerOptions,
): () => void;
/** Our own events have no types. */
export function listen(
  target: Target,
  type: string,
  listener: (event: Event) => void,
  options?: AddEventListenerOptions,
): () => void;
export function listen(
  target: Target,
  type: string,
  listener: (event: Event) => void,
  options?: AddEventListenerOptions,
): () => void {
  target?.addEventListener(type, listener, options);
  return () => target?.removeEventListener(type, listener, options);
}
