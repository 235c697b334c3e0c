/*
 * Keeps as React state whether the focus lies inside an element, testing again whenever the
 * document hears a focus or blur.
 */
import { type RefObject, useEffect, useState } from 'react';
import { containsNode, listen, useKitDom } from '../platform/dom';

/** Whether the focused element lies inside the given one. */
export function useContainsFocus(element: RefObject<Element | null>): boolean {
  const { document } = useKitDom();
  const test = () => containsNode(element.current, document?.activeElement);
  const [isFocusInside, setIsFocusInside] = useState(test);

  useEffect(() => {
    if (!document) return;
    const update = () => setIsFocusInside(containsNode(element.current, document.activeElement));
    // The ref may have been empty during the first render, so the test is repeated once mounted.
    update();
    // These events do not bubble; capturing lets the document hear them from the elements within
    // it.
    return listen(document, ['focus', 'blur'], update, { capture: true });
  }, [document, element]);

  return isFocusInside;
}
