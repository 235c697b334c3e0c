/*
 * Opens a floating box from one child element and closes it again. The placing options become
 * middlewares, which go with the resolved placement into the trigger hook; that hook answers the
 * state, the refs and the props for both sides. The child gets its share by patching, and the box
 * is drawn through a portal, in a focus trap or as a plain element depending on `autoFocus`.
 */
import type { ReactNode } from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useCombinedRef } from '../element/use-combined-ref';
import {
  type FloatingMiddlewareOptions,
  KEEP_ON_SCREEN,
  useFloatingMiddlewares,
} from '../floating/use-floating-middlewares';
import { FocusTrapArea } from '../layout/focus-trap-area';
import { KitPortal, type UsePortal } from '../layout/kit-portal';
import { useEscapeKey } from '../tooltip/use-escape-key';
import { type FloatingTriggersOptions, useFloatingTriggers } from '../tooltip/use-floating-triggers';
import { usePatchChildrenRef } from '../tooltip/use-patch-children-ref';
import './popover.css';

type PlacingProps = 'placement' | 'offsetByMainAxis' | 'offsetByCrossAxis' | 'hideWhenReferenceHidden';

/** Without `shown` the popover minds its own state. */
export interface PopoverProps
  extends Omit<KitElementProps, 'Component' | 'baseClassName'>,
    Pick<FloatingMiddlewareOptions, PlacingProps>,
    Pick<FloatingTriggersOptions, 'trigger' | 'hoverDelay' | 'shown' | 'onShownChange'> {
  /** The one element that it opens from. */
  children: ReactNode;
  /**
   * A function gets `onClose`, so that a button inside the content can close the popover.
   */
  content?: ReactNode | ((props: { onClose: () => void }) => ReactNode);
  zIndex?: number | string;
  usePortal?: UsePortal;
  /** No box of its own around the content. */
  noStyling?: boolean;
  restoreFocus?: boolean;
  /** Takes the keyboard with it; one that opens under the pointer does not, unless told to. */
  autoFocus?: boolean;
}

export function Popover({
  children,
  content,
  trigger = 'click',
  placement = 'bottom-start',
  offsetByMainAxis = 8,
  offsetByCrossAxis = 0,
  hoverDelay = 150,
  zIndex = 'var(--kesto--z_index_popout)',
  shown,
  onShownChange,
  usePortal,
  hideWhenReferenceHidden,
  noStyling = false,
  restoreFocus = true,
  autoFocus = !trigger.includes('hover'),
  getRootRef,
  className,
  style,
  ...rest
}: PopoverProps) {
  const { middlewares, strictPlacement } = useFloatingMiddlewares({
    placement,
    offsetByMainAxis,
    offsetByCrossAxis,
    hideWhenReferenceHidden,
    customMiddlewares: KEEP_ON_SCREEN,
  });
  const floating = useFloatingTriggers({
    trigger,
    placement: strictPlacement,
    middlewares,
    hoverDelay,
    shown,
    onShownChange,
  });
  // The focus trap below gets the same handler as its `onClose`, so the key is listened for here
  // only when there is no trap.
  useEscapeKey(autoFocus ? undefined : floating.onEscapeKeyDown);

  const rootRef = useCombinedRef(floating.refs.setFloating, getRootRef);
  const opensByClick = trigger.includes('click');
  // The child keeps its place in the page and gets the handlers and the ref. It reports
  // `aria-expanded` only if a click opens the popover.
  const reference = usePatchChildrenRef(
    children,
    { ...floating.referenceProps, ...(opensByClick && { 'aria-expanded': floating.shown }) },
    floating.refs.setReference,
  );

  // The order of the spreads matters: the floating props override the caller's, and `zIndex`
  // overrides both styles. This object is built on every draw, so a `content` function runs while
  // the popover is closed too.
  const body = {
    ...rest,
    ...floating.floatingProps,
    getRootRef: rootRef,
    style: { ...style, ...floating.floatingProps.style, zIndex },
    className: classNames(
      'kestoPopover',
      !noStyling && 'kestoPopover--styled',
      floating.willBeHide ? 'kesto-anim-fade-out' : 'kesto-anim-fade-in',
      className,
    ),
    children: typeof content === 'function' ? content({ onClose: floating.onClose }) : content,
  };
  // While `willBeHide` is set the box is still drawn, with the fade-out class, but the trap is
  // already released through `mount`.
  return (
    <>
      {reference}
      {floating.shown && (
        <KitPortal usePortal={usePortal}>
          {autoFocus ? (
            <FocusTrapArea
              {...body}
              mount={!floating.willBeHide}
              restoreFocus={restoreFocus && floating.onRestoreFocus}
              onClose={floating.onEscapeKeyDown}
            />
          ) : (
            <KitElement {...body} />
          )}
        </KitPortal>
      )}
    </>
  );
}
