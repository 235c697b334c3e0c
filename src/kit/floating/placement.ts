/*
 * Stands between the kit's placements and the positioning library: it tells the automatic ones
 * apart and turns a computed result into an inline style and arrow coordinates.
 */
import type { MiddlewareData, Placement as SidedPlacement, Strategy } from '@floating-ui/dom';
import type { CSSProperties } from 'react';

export type { SidedPlacement };
/** "auto" takes the side with the most room. */
export type Placement = SidedPlacement | 'auto' | 'auto-start' | 'auto-end';

export const isAutoPlacement = (placement: Placement): placement is Exclude<Placement, SidedPlacement> =>
  placement.startsWith('auto');

export function alignmentOfAutoPlacement(placement: Placement): 'start' | 'end' | undefined {
  // `auto-end` leaves `end`; `auto` leaves an empty text and `top-end` stays whole, so both give
  // undefined.
  const rest = placement.replace(/^auto-?/, '');
  return rest === 'start' || rest === 'end' ? rest : undefined;
}

/**
 * A width of null leaves the property out, while undefined falls to `max-content`.
 */
export function floatingPositionStyle(
  strategy: Strategy,
  x: number,
  y: number,
  width: CSSProperties['width'] | null = 'max-content',
  middlewareData?: MiddlewareData,
): CSSProperties {
  return {
    position: strategy,
    top: y,
    left: x,
    right: 'auto',
    bottom: 'auto',
    ...(width !== null && { width }),
    ...(middlewareData?.hide?.referenceHidden && { visibility: 'hidden' }),
  };
}

export function readArrowCoords(middlewareData?: MiddlewareData): { x: number; y: number } {
  // The library reports the arrow along one axis; the other becomes 0.
  return { x: middlewareData?.arrow?.x ?? 0, y: middlewareData?.arrow?.y ?? 0 };
}
