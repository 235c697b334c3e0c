/*
 * Calls back for chosen keys through one capturing listener on the document.
 */
import { useEffect } from 'react';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';

export const ESCAPE_KEYS: readonly string[] = ['Esc', 'Escape'];
export const TAB_KEYS: readonly string[] = ['Tab'];

interface KeyDownOptions {
  callback: (event: KeyboardEvent) => void;
  keys: readonly string[];
  disabled?: boolean;
}

/** Hears the keys wherever the focus is, before the focused element does. */
export function useKeyDown({ callback, keys, disabled = false }: KeyDownOptions): void {
  // `disabled` and `keys` are checked at each press, so changing them does not require listening
  // anew; `keys` are compared with `event.key`, case included.
  const onKeyDown = useLatestCallback((event: KeyboardEvent) => {
    if (!disabled && keys.includes(event.key)) callback(event);
  });
  useEffect(() => listen(document, 'keydown', onKeyDown, { capture: true }), [onKeyDown]);
}
