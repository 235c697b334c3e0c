type Events = WindowEventMap & DocumentEventMap;

/** Hears of these events until the answered function is called. */
export function listen<Type extends keyof Events>(
  target: EventTarget,
  type: Type | readonly Type[],
  listener: (event: Events[Type]) => void,
  options?: AddEventListenerOptions,
): () => void {
  const types = [type].flat();
  const handler = listener as EventListener;
  for (const one of types) target.addEventListener(one, handler, options);
  return () => {
    for (const one of types) target.removeEventListener(one, handler, options);
  };
}
