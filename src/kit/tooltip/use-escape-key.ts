import { useEffect } from 'react';

/** Hears the key wherever the focus is; does nothing without a handler. */
export function useEscapeKey(onEscape: (() => void) | undefined): void {
  useEffect(() => {
    if (!onEscape) return;
    const onKeyDown = (event: KeyboardEvent) => event.key === 'Escape' && onEscape();
    document.addEventListener('keydown', onKeyDown, { capture: true, passive: true });
    return () => document.removeEventListener('keydown', onKeyDown, { capture: true });
  }, [onEscape]);
}
