import { type RefObject, useEffect, useState } from 'react';
import { containsNode, useKitDom } from '../platform/dom';

/** Whether the focused element lies inside the given one. */
export function useContainsFocus(element: RefObject<Element | null>): boolean {
  const { document } = useKitDom();
  const test = () => containsNode(element.current, document?.activeElement);
  const [isFocusInside, setIsFocusInside] = useState(test);

  useEffect(() => {
    if (!document) return;
    const update = () => setIsFocusInside(containsNode(element.current, document.activeElement));
    update();
    document.addEventListener('focus', update, true);
    document.addEventListener('blur', update, true);
    return () => {
      document.removeEventListener('focus', update, true);
      document.removeEventListener('blur', update, true);
    };
  }, [document, element]);

  return isFocusInside;
}
