import { useEffect, useRef } from 'react';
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
  const release = useLatestCallback(() => setHeld(false));
  // A field that goes while it has the focus loses it without a word.
  useEffect(() => release, [release]);
  return [release, useLatestCallback(() => setHeld(!isHeld.current))];
}
