import { type RefObject, useEffect } from 'react';
import { containsNode, isHtmlElementNode, listen, useKitDom } from '../platform/dom';

/** Calls back for each click that lies in none of the given elements. */
export function useClickAway(
  callback: (event: MouseEvent) => void,
  ...elements: (RefObject<Element | null> | null | undefined)[]
): void {
  const { document } = useKitDom();

  // The references themselves are compared, not the list, which is new at every drawing.
  useEffect(() => {
    if (!document || !elements.some((element) => element?.current)) return;
    const onClick = (event: MouseEvent) => {
      const { target } = event;
      const isInside =
        isElementNode(target) && elements.some((element) => containsNode(element?.current, target));
      if (!isInside) callback(event);
    };
    // While it comes down, so that nobody below can stop it first.
    return listen(document, 'click', onClick, { passive: true, capture: true });
  }, [document, callback, ...elements]);
}

/** Icons are elements, too, though not of HTML. */
const isElementNode = (target: EventTarget | null): target is Element =>
  isHtmlElementNode(target) || target instanceof Element;
