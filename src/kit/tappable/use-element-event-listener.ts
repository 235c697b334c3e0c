/*
 * Gives a component one movable event listener: add ends the listening at the former target before
 * starting at the next, and the function that undoes it is kept in a ref between renders.
 */
import { useEffect, useMemo, useRef } from 'react';
import { listen, useKitDom } from '../platform/dom';
import { useLatestCallback } from './use-latest-callback';

export interface ElementEventListener {
  add: (target: EventTarget | null | undefined) => void;
  remove: () => void;
}

/** Listens wherever `add` says, one place at a time, until `remove` or the end of the component. */
export function useElementEventListener<Name extends keyof DocumentEventMap>(
  eventName: Name,
  handler: (event: DocumentEventMap[Name]) => void,
  options?: AddEventListenerOptions,
): ElementEventListener {
  const { document } = useKitDom();
  const latestHandler = useLatestCallback(handler);
  const undo = useRef<() => void>(undefined);
  // Taken apart so that an options object written inline, new on each render, does not make a new
  // listener.
  const { capture, passive, once } = options ?? {};

  const listener = useMemo<ElementEventListener>(() => {
    const remove = () => {
      undo.current?.();
      undo.current = undefined;
    };
    return {
      remove,
      add: (target) => {
        if (!document) return;
        remove();
        // A null target leaves it listening nowhere, since the former one has just been let go.
        if (target) undo.current = listen(target, eventName, latestHandler, { capture, passive, once });
      },
    };
  }, [document, eventName, capture, passive, once, latestHandler]);

  // Also runs when the event name or an option changes; the new listener then hears nothing until
  // its add is called.
  useEffect(() => listener.remove, [listener]);
  return listener;
}
