import { useEffect, useRef } from 'react';
import type { Placement, SidedPlacement } from './placement';

/** Tells the owner of a floating element where it came to stand, whenever that is news. */
export function usePlacementNotice(
  requested: Placement,
  resolved: SidedPlacement,
  onPlacementChange?: (placement: SidedPlacement) => void,
): void {
  const lastKnown = useRef(requested);
  useEffect(() => {
    if (lastKnown.current === resolved) return;
    lastKnown.current = resolved;
    onPlacementChange?.(resolved);
  }, [resolved, onPlacementChange]);
}
