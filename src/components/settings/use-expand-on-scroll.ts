import { useEffect } from 'react';
import { listen } from '@/foundation/functions';

interface ExpandOptions {
  target: HTMLElement | null;
  isAllowed: boolean;
  isOpen: boolean;
  isExpanded: boolean;
  onExpand: () => void;
}

export function useExpandOnScroll({ target, isAllowed, isOpen, isExpanded, onExpand }: ExpandOptions): void {
  useEffect(() => {
    if (!target || !isAllowed || !isOpen || isExpanded) return;
    // A section may scroll a list of its own, and such events do not bubble.
    return listen(target, 'scroll', onExpand, { once: true, capture: true });
  }, [target, isAllowed, isOpen, isExpanded, onExpand]);
}
