import type { Middleware } from '@floating-ui/dom';
import { type RefObject, useMemo } from 'react';
import { isElementReference } from '../platform/dom';
import { defineStep, loadPositioning } from './load-positioning';
import { alignmentOfAutoPlacement, isAutoPlacement, type Placement, type SidedPlacement } from './placement';

export interface FloatingMiddlewareOptions {
  placement?: Placement;
  offsetByMainAxis?: number;
  offsetByCrossAxis?: number;
  arrow?: boolean;
  arrowRef?: HTMLElement | null | RefObject<HTMLElement | null>;
  arrowHeight?: number;
  arrowPadding?: number;
  sameWidth?: boolean;
  customMiddlewares?: Middleware[];
  hideWhenReferenceHidden?: boolean;
  disableFlipMiddleware?: boolean;
}

export interface FloatingMiddlewares {
  middlewares: Middleware[];
  /** Absent when the side is chosen by the room there is. */
  strictPlacement: SidedPlacement | undefined;
}

/** Between a popup and the edge of the screen. */
const EDGE_GAP = 8;

/** Turns the kit's properties of placing into the steps of the positioning library, whose order matters. */
export function useFloatingMiddlewares({
  placement = 'bottom-start',
  offsetByMainAxis = 0,
  offsetByCrossAxis = 0,
  arrow: hasArrow = false,
  arrowRef,
  arrowHeight,
  arrowPadding,
  sameWidth = false,
  customMiddlewares,
  hideWhenReferenceHidden = false,
  disableFlipMiddleware = false,
}: FloatingMiddlewareOptions): FloatingMiddlewares {
  return useMemo(() => {
    const middlewares: Middleware[] = [
      defineStep('offset', ({ offset }) =>
        offset({
          mainAxis: offsetByMainAxis + (hasArrow && arrowHeight ? arrowHeight : 0),
          crossAxis: offsetByCrossAxis,
        }),
      ),
    ];
    const isAuto = isAutoPlacement(placement);
    if (isAuto) {
      const alignment = alignmentOfAutoPlacement(placement) ?? null;
      middlewares.push(defineStep('autoPlacement', ({ autoPlacement }) => autoPlacement({ alignment })));
    } else if (!disableFlipMiddleware) {
      // Too little room to one side is a matter of shifting, not of going round the corner.
      middlewares.push(
        defineStep('flip', ({ flip }) =>
          flip({ crossAxis: 'alignment', fallbackAxisSideDirection: 'start' }),
        ),
      );
    }
    // A list as wide as its field stays with it, even at the very edge.
    middlewares.push(defineStep('shift', ({ shift }) => shift({ padding: sameWidth ? 0 : EDGE_GAP })));
    if (sameWidth) middlewares.push(takeReferenceWidth);
    middlewares.push(...(customMiddlewares ?? []));
    if (hasArrow) middlewares.push(pointArrow(arrowRef, arrowPadding));
    if (hideWhenReferenceHidden) middlewares.push(defineStep('hide', ({ hide }) => hide()));
    return { middlewares, strictPlacement: isAuto ? undefined : placement };
  }, [
    placement,
    offsetByMainAxis,
    offsetByCrossAxis,
    hasArrow,
    arrowRef,
    arrowHeight,
    arrowPadding,
    sameWidth,
    customMiddlewares,
    hideWhenReferenceHidden,
    disableFlipMiddleware,
  ]);
}

/** What is too long for either side lies over its reference rather than beyond the screen. */
export const KEEP_ON_SCREEN = [
  /*#__PURE__*/ defineStep('shift', ({ shift }) => shift({ crossAxis: true, padding: EDGE_GAP })),
];

const takeReferenceWidth = /*#__PURE__*/ defineStep('size', ({ size }) =>
  size({
    apply: ({ rects, elements }) => {
      elements.floating.style.width = `${rects.reference.width}px`;
    },
  }),
);

function pointArrow(arrowRef: FloatingMiddlewareOptions['arrowRef'], padding?: number): Middleware {
  return {
    name: 'arrow',
    options: [arrowRef, padding],
    fn: async (state) => {
      const { arrow } = await loadPositioning();
      // The arrow is drawn with its box, so at the first computation it may be missing.
      const element = isElementReference(arrowRef) ? arrowRef.current : arrowRef;
      return element ? arrow({ element, padding }).fn(state) : {};
    },
  };
}
