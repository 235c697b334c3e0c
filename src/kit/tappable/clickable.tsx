import {
  createContext,
  type ElementType,
  type PointerEvent,
  type ReactElement,
  useCallback,
  useContext,
  useRef,
  useState,
} from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { join } from './event-handlers';
import { activateByKeyboard } from './keyboard-activation';
import { focusVisibleClasses, useKeyboardFocusState } from './keyboard-focus';
import { type Timers, useTimers } from './use-timers';
import './clickable.css';

export interface ClickableProps extends KitElementProps {
  /** "inside", "outside", or a class of the caller's. */
  focusVisibleMode?: string;
  hoverClassName?: string;
  activeClassName?: string;
  hasHover?: boolean;
  hasActive?: boolean;
  /** Show the look without the gesture. */
  hovered?: boolean;
  activated?: boolean;
  /** How long the pressed look outlives the press, in milliseconds. */
  activeEffectDelay?: number;
}

/** A finger that comes down may be about to scroll; only one that rests is pressing. */
const PRESS_DELAY_MS = 70;

type LockSetter = (isLocked: boolean) => void;
/** How a control inside another one takes the looks of hover and press for itself. */
const StateLockContext = createContext<LockSetter | undefined>(undefined);

export function isClickable({ Component, disabled, href, onClick, onClickCapture }: ClickableProps): boolean {
  return !disabled && Boolean(href || onClick || onClickCapture || Component === 'label');
}

/** @public */
export function Clickable(props: ClickableProps) {
  return useClickable(props, useTimers());
}

/** The whole of a clickable, for controls that add to it: lists hold many, and each component more costs time. */
export function useClickable(
  {
    Component,
    baseClassName,
    focusVisibleMode,
    hoverClassName,
    activeClassName,
    hasHover = true,
    hasActive = true,
    hovered = false,
    activated = false,
    activeEffectDelay = 600,
    disabled,
    href,
    onClick,
    onClickCapture,
    ...rest
  }: ClickableProps,
  timers: Timers,
): ReactElement {
  const isActive = isClickable({ Component, disabled, href, onClick, onClickCapture });
  const { isFocused, focusVisible, onFocus, onBlur } = useKeyboardFocusState();
  const [isHovered, setIsHovered] = useState(false);
  const [isPressed, press] = usePressedState(activeEffectDelay, timers);
  const { isLocked, setLocked, enclosing } = useStateLock();

  // Its pointer may leave while it takes no events.
  if (!isActive && isHovered) setIsHovered(false);

  const stateClasses =
    isActive && !isLocked
      ? classNames(
          hasHover && (isHovered || hovered) && hoverClassName,
          hasActive && (isPressed || activated) && activeClassName,
        )
      : '';
  useEnclosingLock(enclosing, stateClasses !== '');

  const { element, attributes } = chooseElement(Component, {
    disabled,
    href,
    isButton: Boolean(onClick || onClickCapture),
  });
  const startHover = (event: PointerEvent) => {
    if (event.pointerType !== 'touch') setIsHovered(true);
  };
  const leave = (event: PointerEvent) => {
    setIsHovered(false);
    if (hasActive) press.onPointerGone(event);
  };
  const state: KitElementProps = isActive
    ? {
        href,
        onClick,
        onClickCapture,
        onFocus: join(onFocus, rest.onFocus),
        onBlur: join(onBlur, rest.onBlur),
        onKeyDown: join(activateByKeyboard, rest.onKeyDown),
        onPointerEnter: join(hasHover && startHover, rest.onPointerEnter),
        onPointerLeave: join(leave, rest.onPointerLeave),
        onPointerDown: join(hasActive && press.onPointerDown, rest.onPointerDown),
        onPointerCancel: join(hasActive && press.onPointerGone, rest.onPointerCancel),
        onPointerUp: join(hasActive && press.onPointerUp, rest.onPointerUp),
      }
    : {
        disabled: canBeDisabled(element) ? disabled : undefined,
        // A button that is loading may lose the focus it had.
        onBlur: join(isFocused && onBlur, rest.onBlur),
      };

  const drawn = KitElement({
    ...attributes,
    ...rest,
    ...state,
    Component: element,
    baseClassName: classNames(
      baseClassName,
      element === 'a' && 'kestoClickable__resetLinkStyle',
      element === 'button' && 'kestoClickable__resetButtonStyle',
      'kestoClickable__host',
      isActive && 'kestoClickable__realClickable',
      isActive && focusVisibleClasses(focusVisible, focusVisibleMode),
      stateClasses,
    ),
  });
  // The same elements in every state: one that was made anew would lose the focus.
  return (
    <StateLockContext.Provider value={isActive ? setLocked : enclosing}>{drawn}</StateLockContext.Provider>
  );
}

function chooseElement(
  given: ElementType | undefined,
  { disabled, href, isButton }: { disabled?: boolean; href?: string; isButton: boolean },
): { element: ElementType; attributes?: KitElementProps } {
  if (given) return { element: given };
  if (href) return { element: 'a', attributes: { 'aria-disabled': disabled } };
  if (!isButton) return { element: 'div' };
  return {
    element: 'div',
    attributes: { role: 'button', tabIndex: disabled ? undefined : 0, 'aria-disabled': disabled },
  };
}

const canBeDisabled = (element: ElementType) => typeof element !== 'string' || element === 'button';

function usePressedState(activeEffectDelay: number, timers: Timers) {
  const [isPressed, setIsPressed] = useState(false);
  const releasedPointers = useRef<Set<number>>(undefined);

  const change = (next: boolean, delayMs = 0) => {
    timers.stop('pressed');
    if (delayMs) timers.start('pressed', delayMs, () => setIsPressed(next));
    else setIsPressed(next);
  };
  const handlers = {
    onPointerDown: (event: PointerEvent) => {
      releasedPointers.current?.delete(event.pointerId);
      change(true, PRESS_DELAY_MS);
    },
    onPointerUp: (event: PointerEvent) => {
      releasedPointers.current ??= new Set();
      releasedPointers.current.add(event.pointerId);
      change(true);
      change(false, activeEffectDelay);
    },
    // A lifted finger leaves as well: that must not cut the look of its tap short.
    onPointerGone: (event: PointerEvent) => {
      if (!releasedPointers.current?.delete(event.pointerId)) change(false);
    },
  };
  return [isPressed, handlers] as const;
}

function useStateLock() {
  const enclosing = useContext(StateLockContext);
  const [isLocked, setIsLocked] = useState(false);
  const setLocked = useCallback<LockSetter>(
    (next) => {
      setIsLocked(next);
      enclosing?.(next);
    },
    [enclosing],
  );
  return { isLocked, setLocked, enclosing };
}

/** Locks while this control shows a state; one that is taken away in the middle of it releases the lock, too. */
function useEnclosingLock(enclosing: LockSetter | undefined, showsState: boolean) {
  useLayoutEffectWhenDom(() => {
    if (!enclosing || !showsState) return;
    enclosing(true);
    return () => enclosing(false);
  }, [enclosing, showsState]);
}
