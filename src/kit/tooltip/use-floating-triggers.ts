/*
 * Decides when a floating element is open and supplies the props that make it so. Handlers on the
 * reference and the floating element turn events into request(shown, reason), at once or through a
 * named timer; request changes the state held here, unless the owner holds it, and tells the
 * owner. useRenderedState then turns the wish into what is really drawn, which lasts through a
 * closing animation. Two flags in a ref, shared by the handlers and the page blur listener, keep a
 * click or a returning focus from opening the element again.
 */
import type { Middleware, MiddlewareData } from '@floating-ui/dom';
import {
  type AnimationEvent,
  type CSSProperties,
  type FocusEvent,
  type MouseEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import { floatingPositionStyle, type SidedPlacement } from '../floating/placement';
import { useClickAway } from '../floating/use-click-away';
import { type FloatingRefs, useFloatingPosition } from '../floating/use-floating-position';
import {
  activeElementOf,
  containsNode,
  isHtmlElementNode,
  listen,
  ownerWindowOf,
  useLayoutEffectWhenDom,
} from '../platform/dom';
import { useLatestCallback } from '../tappable/use-latest-callback';
import { useTimers } from '../tappable/use-timers';

/**
 * "manual" is tested for nowhere: by itself it attaches no handler that opens, which leaves the
 * state to defaultShown and shown.
 */
export type FloatingTrigger = 'click' | 'hover' | 'focus' | 'manual';
type ShowReason = 'hover' | 'focus' | 'click' | 'callback' | 'escape-key' | 'click-outside';

interface ShowState {
  shown: boolean;
  /**
   * Absent at the start and whenever the owner holds the state.
   */
  reason?: ShowReason;
}

export interface FloatingTriggersOptions {
  trigger?: FloatingTrigger | FloatingTrigger[];
  placement?: SidedPlacement;
  middlewares?: Middleware[];
  /** For both, or to show and to hide. */
  hoverDelay?: number | [number, number];
  /**
   * Counts only together with "hover"; with "click" a click toggles in any case.
   */
  closeAfterClick?: boolean;
  /**
   * Drops requests to show and to hide alike, so the element stays as it is.
   */
  disabled?: boolean;
  /**
   * The element then takes no pointer events and gets no hover handlers, so moving onto it counts
   * as leaving the reference.
   */
  disableInteractive?: boolean;
  disableCloseOnClickOutside?: boolean;
  disableCloseOnEscKey?: boolean;
  defaultShown?: boolean;
  shown?: boolean;
  /**
   * Told of each request that is not dropped by disabled, even one that changes nothing.
   */
  onShownChange?: (shown: boolean, reason?: ShowReason) => void;
}

interface FloatingReferenceProps {
  onFocus?: (event: FocusEvent<HTMLElement>) => void;
  onBlur?: (event: FocusEvent<HTMLElement>) => void;
  onClick?: (event: MouseEvent<HTMLElement>) => void;
  onMouseOver?: (event: MouseEvent<HTMLElement>) => void;
  onMouseLeave?: (event: MouseEvent<HTMLElement>) => void;
}

interface FloatingElementProps {
  style?: CSSProperties;
  onAnimationStart?: (event: AnimationEvent<HTMLElement>) => void;
  onAnimationEnd?: (event: AnimationEvent<HTMLElement>) => void;
  onMouseOver?: (event: MouseEvent<HTMLElement>) => void;
  onMouseLeave?: (event: MouseEvent<HTMLElement>) => void;
}

export interface FloatingTriggers {
  placement: SidedPlacement;
  /** Whether to draw the floating element: it outlives the wish to hide by its animation. */
  shown: boolean;
  /**
   * True while the way out is being played; shown is still true then.
   */
  willBeHide: boolean;
  refs: FloatingRefs;
  referenceProps: FloatingReferenceProps;
  floatingProps: FloatingElementProps;
  middlewareData: MiddlewareData;
  onClose: () => void;
  onEscapeKeyDown: (() => void) | undefined;
  onRestoreFocus: () => boolean;
}

/** The state of an element that opens by itself when its reference is pointed at, focused or clicked. */
export function useFloatingTriggers({
  trigger = 'click',
  placement,
  middlewares,
  hoverDelay = 0,
  closeAfterClick = false,
  disabled = false,
  disableInteractive = false,
  disableCloseOnClickOutside = false,
  disableCloseOnEscKey = false,
  defaultShown = false,
  shown: givenShown,
  onShownChange,
}: FloatingTriggersOptions): FloatingTriggers {
  const triggers = Array.isArray(trigger) ? trigger : [trigger];
  const hasClick = triggers.includes('click');
  const hasHover = triggers.includes('hover');
  const hasFocus = triggers.includes('focus');

  const { refs, strategy, x, y, middlewareData, ...position } = useFloatingPosition({
    placement: placement ?? 'bottom',
    strategy: 'fixed',
    middlewares,
    elementResize: true,
  });

  const [ownState, setOwnState] = useState<ShowState>({ shown: defaultShown });
  // A state held by the owner has no reason, so the rules below that ask for "focus" or "click" do
  // not apply to it.
  const state = givenShown === undefined ? ownState : { shown: givenShown };
  const request = useLatestCallback((shown: boolean, reason: ShowReason) => {
    if (disabled) return;
    // A new reason is stored even if shown stays the same. When the focus opens the element at 50
    // ms and the hover timer fires at 150 ms, the reason turns from "focus" to "hover", and from
    // then on leaving with the pointer hides it.
    if (givenShown === undefined && (state.shown !== shown || state.reason !== reason)) {
      setOwnState({ shown, reason });
    }
    onShownChange?.(shown, reason);
  });

  const { isRendered, willBeHide, animationHandlers } = useRenderedState(state.shown);
  // One object for the life of the component, changed without drawing again. isClosedByClick holds
  // back hovering until the pointer or the focus leaves; skipsNextFocus makes a closed element
  // ignore one focus and is used up by it.
  const memory = useRef({ isClosedByClick: false, skipsNextFocus: false }).current;
  const timers = useTimers();
  const [showDelay, hideDelay] = Array.isArray(hoverDelay) ? hoverDelay : [hoverDelay, hoverDelay];

  const onFocus = useLatestCallback(() => {
    if (state.shown) request(false, 'focus');
    else if (memory.skipsNextFocus) memory.skipsNextFocus = false;
    else request(true, 'focus');
  });

  const onBlur = useLatestCallback((event: FocusEvent<HTMLElement>) => {
    memory.skipsNextFocus = false;
    memory.isClosedByClick = false;
    if (!state.shown) {
      timers.stop('blur');
      return;
    }
    const { relatedTarget } = event;
    // Waits for the current events to finish, because during a blur the next active element is not
    // yet settled.
    timers.start('blur', 0, () => {
      const reference = refs.reference.current;
      // When the whole window loses the focus, nothing receives it and the reference remains the
      // active element. The user has not moved on within the page, so the element stays open.
      const hasPageLostFocus =
        !relatedTarget && reference !== null && activeElementOf(reference) === reference;
      const isStillInside =
        containsNode(refs.floating.current, relatedTarget) || containsNode(reference, relatedTarget);
      if (!hasPageLostFocus && !isStillInside) request(false, 'focus');
    });
  });

  // With both "focus" and "click", the first click after an opening by focus keeps it open but
  // makes the reason "click"; the second then finds that reason and closes it.
  const onClick = useLatestCallback(() => {
    // A field that opened by its focus stays open for the click that gave it.
    if (hasClick) request(state.reason === 'focus' ? state.shown : !state.shown, 'click');
    else {
      memory.isClosedByClick = true;
      // A finger's tap points and clicks at once: what it is about to open would stay over what the click has opened.
      timers.stop('hover');
      request(false, 'click');
    }
  });

  const onMouseOver = useLatestCallback(() => {
    // Showing and hiding share one timer name. Coming back to the reference, or onto an
    // interactive floating element, thus cancels a hiding under way, and moving between children
    // of the reference starts the show delay afresh.
    timers.stop('hover');
    if (!memory.isClosedByClick && !state.shown)
      timers.start('hover', showDelay, () => request(true, 'hover'));
  });

  const onMouseLeave = useLatestCallback(() => {
    memory.skipsNextFocus = false;
    memory.isClosedByClick = false;
    // This handler is attached for "focus" alone as well, to clear the two flags; hiding belongs
    // to "hover".
    if (!hasHover) return;
    timers.stop('hover');
    // What was opened by focus or click does not depend on the pointer and survives its leaving.
    if (state.reason !== 'focus' && state.reason !== 'click') {
      timers.start('hover', hideDelay, () => request(false, 'hover'));
    }
  });

  const closeBecause = (reason: ShowReason) => {
    // Closing may hand the focus back to the reference, and that focus must not open the element
    // again. The flag is set first, so it is in place whatever the owner does when told.
    memory.skipsNextFocus = true;
    request(false, reason);
  };
  const onClickOutside = useLatestCallback(() => closeBecause('click-outside'));
  const onClose = useLatestCallback(() => closeBecause('callback'));
  const onEscapeKeyDown = useLatestCallback(() => closeBecause('escape-key'));
  // Answers whether the reference can take the focus back without opening the element: either
  // focus does not open it, or the next one will be skipped.
  const onRestoreFocus = useLatestCallback(() => !hasFocus || memory.skipsNextFocus);

  // An element already on its way out needs no second request to close.
  const watchesClicks = state.shown && !disabled && !disableCloseOnClickOutside && !willBeHide;
  // Whatever changed the state meanwhile has settled what a late blur would ask for.
  useEffect(() => () => timers.stop('blur'), [state.shown, isRendered, willBeHide, timers]);
  useClickAway(
    onClickOutside,
    watchesClicks ? refs.reference : null,
    watchesClicks && !disableInteractive ? refs.floating : null,
  );
  // Covers the closed element; an open one is kept through a page blur by the test in onBlur.
  useSkippedFocusAfterPageBlur(hasFocus, refs, state.shown, memory);

  const hoverHandlers: FloatingReferenceProps = {
    ...(hasHover && { onMouseOver }),
    ...((hasHover || hasFocus) && { onMouseLeave }),
  };
  // Here shown is isRendered and not the wish, so callers keep drawing during the way out. Before
  // that the floating element has no props at all.
  return {
    placement: position.placement,
    shown: isRendered,
    willBeHide,
    refs,
    referenceProps: {
      ...(hasFocus && { onFocus, onBlur }),
      ...((hasClick || (hasHover && closeAfterClick)) && { onClick }),
      ...hoverHandlers,
    },
    floatingProps: isRendered
      ? {
          style: {
            ...floatingPositionStyle(strategy, x, y, 'max-content', middlewareData),
            ...position.waitingStyle,
            ...(disableInteractive && { pointerEvents: 'none' }),
          },
          ...animationHandlers,
          ...(!disableInteractive && hoverHandlers),
        }
      : {},
    middlewareData,
    onClose,
    onEscapeKeyDown: isRendered && !disableCloseOnEscKey ? onEscapeKeyDown : undefined,
    onRestoreFocus,
  };
}

/** Keeps the element drawn until the style sheet has played its way out, if it plays any. */
function useRenderedState(isWanted: boolean) {
  const [isRendered, setIsRendered] = useState(isWanted);
  const [willBeHide, setWillBeHide] = useState(false);
  // Learned from the first animation seen to start. Until then hiding is immediate, as no end
  // could be waited for.
  const [hasAnimation, setHasAnimation] = useState(false);

  // Sets state while rendering, which React answers by rendering again at once; this comes to rest
  // because each branch makes the condition false. If the element is wanted again during its way
  // out, nothing happens until that ends: it is then removed, found to be wanted, and drawn anew.
  if (!willBeHide && isWanted !== isRendered) {
    if (isWanted) setIsRendered(true);
    else if (hasAnimation) setWillBeHide(true);
    else setIsRendered(false);
  }

  // Only its own: a spinner inside would keep it open for ever.
  const isOwn = (event: AnimationEvent) => event.target === event.currentTarget;
  const animationHandlers = {
    onAnimationStart: (event: AnimationEvent<HTMLElement>) => {
      if (isOwn(event)) setHasAnimation(true);
    },
    onAnimationEnd: (event: AnimationEvent<HTMLElement>) => {
      // The end of the way in arrives here too, and must not remove the element.
      if (!isOwn(event) || !willBeHide) return;
      setWillBeHide(false);
      setIsRendered(false);
    },
  };
  return { isRendered, willBeHide, animationHandlers };
}

/** A page that comes back to the front focuses its element again: that is not the user asking. */
function useSkippedFocusAfterPageBlur(
  hasFocus: boolean,
  refs: FloatingRefs,
  isShown: boolean,
  memory: { skipsNextFocus: boolean },
): void {
  const onPageBlur = useLatestCallback(() => {
    const reference = refs.reference.current;
    // The reference is still the active element although the window has lost the focus, so the
    // browser will focus it again when the window returns.
    if (!isShown && isHtmlElementNode(reference) && activeElementOf(reference) === reference) {
      memory.skipsNextFocus = true;
    }
  });
  useLayoutEffectWhenDom(() => {
    const reference = refs.reference.current;
    // Listens on the window the reference belongs to. The element itself is among the
    // dependencies, so another reference, once drawn, moves the listener along.
    if (hasFocus && reference) return listen(ownerWindowOf(reference), 'blur', onPageBlur);
  }, [hasFocus, refs, refs.reference.current, onPageBlur]);
}
