import { useRef } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

/** Holds a form still around a popup. The callback hears whether the form may scroll. */
export function useParentScrollControl(
  onScrollChange?: (isScrollEnabled: boolean) => void,
): [release: () => void, toggle: () => void] {
  const isHeld = useRef(false);
  const setHeld = (held: boolean) => {
    onScrollChange?.(!held);
    isHeld.current = held;
  };
  return [useLatestCallback(() => setHeld(false)), useLatestCallback(() => setHeld(!isHeld.current))];
}
