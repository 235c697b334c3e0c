/*
 * Shows an explanation beside its child while the child is hovered or focused.
 * useFloatingMiddlewares turns the placement options into middlewares, and useFloatingTriggers
 * uses them to position the tooltip and decides when it is there. Its handlers, its ref and the
 * description are patched onto the child, while its style and animation handlers go to a
 * TooltipBase in a portal. The arrow takes a second round: its element is kept in state and goes
 * back into the middlewares.
 */
import { type ReactNode, useId, useState } from 'react';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { useCombinedRef } from '../element/use-combined-ref';
import { readArrowCoords, type SidedPlacement } from '../floating/placement';
import { type FloatingMiddlewareOptions, useFloatingMiddlewares } from '../floating/use-floating-middlewares';
import { usePlacementNotice } from '../floating/use-placement-notice';
import { KitPortal, type UsePortal } from '../layout/kit-portal';
import { Subhead } from '../typography/typography';
import { TooltipBase, type TooltipBaseProps } from './tooltip-base';
import { useEscapeKey } from './use-escape-key';
import {
  type FloatingTrigger,
  type FloatingTriggersOptions,
  useFloatingTriggers,
} from './use-floating-triggers';
import { usePatchChildrenRef } from './use-patch-children-ref';

export interface TooltipProps
  extends Omit<TooltipBaseProps, 'arrowProps' | 'children'>,
    Omit<FloatingMiddlewareOptions, 'arrow' | 'arrowRef' | 'sameWidth' | 'customMiddlewares'>,
    Pick<FloatingTriggersOptions, 'hoverDelay' | 'defaultShown' | 'shown' | 'onShownChange'> {
  /** The one element that it explains. */
  children: ReactNode;
  disableArrow?: boolean;
  /** The pointer may move onto the tooltip and click in it. */
  enableInteractive?: boolean;
  /**
   * No click handler is attached to the child then, so a click leaves the tooltip and its running
   * delay alone.
   */
  disableCloseAfterClick?: boolean;
  onPlacementChange?: (placement: SidedPlacement) => void;
  usePortal?: UsePortal;
  /**
   * A zIndex inside style wins over this one.
   */
  zIndex?: number | string;
}

/**
 * Without "click" among them, a click on the child closes the tooltip instead of toggling it.
 */
const TRIGGERS: FloatingTrigger[] = ['hover', 'focus'];

export function Tooltip({
  children,
  text,
  header,
  appearance = 'neutral',
  placement = 'bottom',
  offsetByMainAxis = 8,
  offsetByCrossAxis = 0,
  arrowHeight = 8,
  arrowPadding = 10,
  disableArrow = false,
  hideWhenReferenceHidden = false,
  disableFlipMiddleware = false,
  hoverDelay = 150,
  enableInteractive = false,
  disableCloseAfterClick = false,
  defaultShown = false,
  shown,
  onShownChange,
  onPlacementChange,
  usePortal,
  zIndex = 'var(--kesto--z_index_popout)',
  style,
  className,
  id: givenId,
  getRootRef,
  ...rest
}: TooltipProps) {
  const ownId = useId();
  // The id ties the child's description to the tooltip, so there has to be one even when the
  // caller gives none.
  const id = givenId ?? ownId;
  // State and not a ref: setting it draws again, and that drawing hands the real element to the
  // middlewares.
  const [arrowElement, setArrowElement] = useState<HTMLElement | null>(null);
  const { middlewares, strictPlacement } = useFloatingMiddlewares({
    placement,
    offsetByMainAxis,
    offsetByCrossAxis,
    hideWhenReferenceHidden,
    arrow: !disableArrow,
    arrowRef: arrowElement,
    arrowPadding,
    arrowHeight,
    disableFlipMiddleware,
  });
  // Three options are turned round on the way: by default a click closes the tooltip, and the
  // pointer passes through it.
  const floating = useFloatingTriggers({
    trigger: TRIGGERS,
    placement: strictPlacement,
    middlewares,
    hoverDelay,
    closeAfterClick: !disableCloseAfterClick,
    disableInteractive: !enableInteractive,
    defaultShown,
    shown,
    onShownChange,
  });
  // Gets both the placement asked for and the one now in force, which can differ.
  usePlacementNotice(placement, floating.placement, onPlacementChange);
  // The handler is undefined while nothing is drawn, so no key listener is attached then.
  useEscapeKey(floating.onEscapeKeyDown);

  const bodyRef = useCombinedRef(floating.refs.setFloating, getRootRef);
  // Set just while the tooltip is drawn, its fading out included, since otherwise the id would
  // point at nothing.
  const description = floating.shown ? { 'aria-describedby': id } : undefined;
  const reference = usePatchChildrenRef(
    children,
    { ...floating.referenceProps, ...description },
    floating.refs.setReference,
  );

  // The floating props come after the rest, so a caller's handler of the same name is replaced by
  // the one that runs the tooltip. For style it is the other way: position first, then zIndex,
  // then the caller's style, which wins.
  return (
    <>
      {reference}
      {floating.shown && (
        <KitPortal usePortal={usePortal}>
          <TooltipBase
            {...rest}
            {...floating.floatingProps}
            id={id}
            getRootRef={bodyRef}
            appearance={appearance}
            style={{ ...floating.floatingProps.style, zIndex, ...style }}
            className={classNames(
              floating.willBeHide ? 'kesto-anim-fade-out' : 'kesto-anim-fade-in',
              className,
            )}
            arrowProps={
              disableArrow
                ? undefined
                : {
                    placement: floating.placement,
                    coords: readArrowCoords(floating.middlewareData),
                    getRootRef: setArrowElement,
                  }
            }
            text={
              <>
                {isRenderable(header) && <Subhead weight="2">{header}</Subhead>}
                {isRenderable(text) && <Subhead>{text}</Subhead>}
              </>
            }
          />
        </KitPortal>
      )}
    </>
  );
}
