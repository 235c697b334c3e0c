type PageEvents = WindowEventMap & DocumentEventMap;

/** Hears of these events until the answered function is called. An element that is missing has nothing to tell. */
export function listen<Type extends string>(
  target: EventTarget | null | undefined,
  type: Type | readonly Type[],
  listener: (event: Type extends keyof PageEvents ? PageEvents[Type] : Event) => void,
  options?: AddEventListenerOptions,
): () => void {
  const types = [type].flat();
  const handler = listener as EventListener;
  for (const one of types) target?.addEventListener(one, handler, options);
  return () => {
    for (const one of types) target?.removeEventListener(one, handler, options);
  };
}
