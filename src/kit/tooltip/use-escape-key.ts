import { useEffect } from 'react';
import { listen } from '../platform/dom';

/** Hears the key wherever the focus is; does nothing without a handler. */
export function useEscapeKey(onEscape: (() => void) | undefined): void {
  useEffect(() => {
    if (!onEscape) return;
    const onKeyDown = (event: KeyboardEvent) => event.key === 'Escape' && onEscape();
    return listen(document, 'keydown', onKeyDown, { capture: true, passive: true });
  }, [onEscape]);
}
