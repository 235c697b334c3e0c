/*
 * Draws a floating box next to a target, through a portal and with an arrow if asked. The placing
 * properties become middlewares, which the position hook runs once it holds both the target and
 * the root element. Its result returns as style, arrow coordinates and resolved placement, so the
 * box is drawn before its place is known.
 */
import { type ComponentType, type RefObject, useEffect, useState } from 'react';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useCombinedRef } from '../element/use-combined-ref';
import { KitPortal, type UsePortal } from '../layout/kit-portal';
import { isElementReference, useLayoutEffectWhenDom } from '../platform/dom';
import { useLatestCallback } from '../tappable/use-latest-callback';
import {
  type ArrowIconProps,
  FloatingArrow,
  FloatingArrowIcon,
  type FloatingArrowProps,
} from './floating-arrow';
import { floatingPositionStyle, readArrowCoords, type SidedPlacement } from './placement';
import { type FloatingMiddlewareOptions, useFloatingMiddlewares } from './use-floating-middlewares';
import { useFloatingPosition } from './use-floating-position';
import { usePlacementNotice } from './use-placement-notice';
import './popper.css';

export interface PopperProps extends KitElementProps, Omit<FloatingMiddlewareOptions, 'arrowRef'> {
  targetRef: HTMLElement | null | RefObject<HTMLElement | null>;
  arrowProps?: FloatingArrowProps;
  ArrowIcon?: ComponentType<ArrowIconProps>;
  autoUpdateOnTargetResize?: boolean;
  /** It is drawn inside its target and moves with it by itself, so scrolling need not place it anew. */
  movesWithTarget?: boolean;
  usePortal?: UsePortal;
  onPlacementChange?: (placement: SidedPlacement) => void;
  /** Says nothing to a popper: it is shown while it is drawn. */
  shown?: boolean;
  onShownChange?: (isShown: boolean) => void;
}

/**
 * `shown` is taken out here so that it does not reach the element with the rest.
 */
export function Popper({
  targetRef,
  placement = 'bottom-start',
  offsetByMainAxis = 8,
  offsetByCrossAxis = 0,
  arrow = false,
  arrowHeight = 8,
  arrowPadding = 10,
  arrowProps,
  ArrowIcon = FloatingArrowIcon,
  sameWidth = false,
  hideWhenReferenceHidden = false,
  customMiddlewares,
  disableFlipMiddleware = false,
  autoUpdateOnTargetResize = false,
  movesWithTarget = false,
  usePortal = true,
  onPlacementChange,
  shown: _shown,
  onShownChange,
  getRootRef,
  style,
  children,
  ...rest
}: PopperProps) {
  // State rather than a plain ref: when the arrow's element arrives, the middlewares must be built
  // again with it, and that starts a new computation.
  const [arrowElement, setArrowElement] = useState<HTMLElement | null>(null);
  // The list is rebuilt when an input changes by identity. A `customMiddlewares` array made anew
  // at every drawing would restart the placing each time, so callers should keep theirs stable.
  const { middlewares, strictPlacement } = useFloatingMiddlewares({
    placement,
    offsetByMainAxis,
    offsetByCrossAxis,
    arrow,
    arrowRef: arrowElement,
    arrowHeight,
    arrowPadding,
    sameWidth,
    customMiddlewares,
    hideWhenReferenceHidden,
    disableFlipMiddleware,
  });
  const floating = useFloatingPosition({
    placement: strictPlacement,
    middlewares,
    elementResize: autoUpdateOnTargetResize,
    followsMoves: !movesWithTarget,
  });
  // Setting the same element again changes no state, so the effect below can run after every
  // drawing without causing another.
  const { setReference, setFloating } = floating.refs;
  // After every drawing: the target may come to stand in the page after the popper.
  useLayoutEffectWhenDom(() => setReference(isElementReference(targetRef) ? targetRef.current : targetRef));
  const rootRef = useCombinedRef(setFloating, getRootRef);
  // A flip from `bottom-start` to `top-start` is reported; coming to stand where requested at
  // first is not.
  usePlacementNotice(placement, floating.placement, onPlacementChange);
  useShownNotice(onShownChange);

  // With `sameWidth` the width stays out of this style, because a middleware writes the
  // reference's width straight to the element.
  const position = floatingPositionStyle(
    floating.strategy,
    floating.x,
    floating.y,
    sameWidth ? null : undefined,
    floating.middlewareData,
  );
  // The order of the styles matters: the computed position wins over the caller's style, and the
  // waiting style comes last to clip the box until it has a place.
  return (
    <KitPortal usePortal={usePortal}>
      <KitElement
        {...rest}
        baseClassName="kestoPopper"
        getRootRef={rootRef}
        style={{ ...style, ...position, ...floating.waitingStyle }}
      >
        {arrow && (
          <FloatingArrow
            {...arrowProps}
            coords={readArrowCoords(floating.middlewareData)}
            placement={floating.placement}
            getRootRef={setArrowElement}
            Icon={ArrowIcon}
          />
        )}
        {children}
      </KitElement>
    </KitPortal>
  );
}

/** Shown from its first drawing to its last. */
function useShownNotice(onShownChange: ((isShown: boolean) => void) | undefined) {
  // The effect depends on `notify`, not on the owner's callback: while `notify` stays the same
  // function, a new callback sets off neither call.
  const notify = useLatestCallback((isShown: boolean) => onShownChange?.(isShown));
  useEffect(() => {
    notify(true);
    return () => notify(false);
  }, [notify]);
}
