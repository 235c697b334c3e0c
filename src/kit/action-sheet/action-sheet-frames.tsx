/*
 * Gives the content of an action sheet one of two frames: a menu positioned at a target element,
 * or a sheet at the bottom of a popout. Both put the content into a focus trap with the dialog
 * role and report every wish to close through requestClose. The animation handlers have to sit on
 * the element that carries the frame classes, because they ignore events that bubble up from
 * inside. That is the popper for the menu and the focus trap for the sheet.
 */
import { type CSSProperties, type RefObject, useEffect, useMemo, useRef } from 'react';
import { useAdaptivityValues } from '../adaptivity/adaptivity-context';
import { classNames } from '../element/class-names';
import { createOnceWarner } from '../element/create-once-warner';
import { defineStep } from '../floating/load-positioning';
import type { Placement } from '../floating/placement';
import { Popper } from '../floating/popper';
import { FocusTrapArea, type FocusTrapAreaProps } from '../layout/focus-trap-area';
import { PopoutWrapper } from '../layout/popout-wrapper';
import { containsNode, isElementReference, useKitDom } from '../platform/dom';
import { useKitPlatform } from '../platform/kit-config';
import { stopEventPropagation } from '../tappable/event-handlers';
import type { AnimationHandlers } from './use-enter-exit-animation';
import './action-sheet.css';

/**
 * What is not taken out by name goes on to the focus trap, including the children, the key
 * handlers and the ARIA names.
 */
export interface FrameProps extends Omit<FocusTrapAreaProps, 'onClose'> {
  closing: boolean;
  requestClose: () => void;
  animationHandlers: AnimationHandlers;
  frameClassName?: string;
  frameStyle?: CSSProperties;
}

export interface MenuFrameProps extends FrameProps {
  toggleRef?: HTMLElement | null | RefObject<HTMLElement | null>;
  popupOffsetDistance: number;
  placement?: Placement;
}

/**
 * Spread before the caller's props, so a role given from outside wins.
 */
const DIALOG = { role: 'dialog', 'aria-modal': true } as const;

/** A long menu scrolls inside itself: what hangs out of the screen could not be reached. */
const STAY_IN_VIEW = [
  /*#__PURE__*/ defineStep('size', ({ size }) =>
    size({
      padding: 8,
      // With 500 pixels free the limit is 500px; with 90 free it is still 160px, so that a few
      // items stay visible.
      apply: ({ availableHeight, elements }) => {
        elements.floating.style.maxHeight = `${Math.max(availableHeight, 160)}px`;
      },
    }),
  ),
];

const warn = /*#__PURE__*/ createOnceWarner('ActionSheet');

/** A menu next to the control that opened it. */
export function ActionSheetMenuFrame({
  closing,
  requestClose,
  animationHandlers,
  frameClassName,
  frameStyle,
  toggleRef,
  popupOffsetDistance,
  placement,
  ...rest
}: MenuFrameProps) {
  const menu = useRef<HTMLElement>(null);
  // An element is wrapped to look like a ref. Memoizing keeps the same object until toggleRef
  // changes.
  const target = useMemo(
    () => (isElementReference(toggleRef) ? toggleRef : { current: toggleRef ?? null }),
    [toggleRef],
  );
  if (import.meta.env.DEV && !toggleRef) warn('Свойство "toggleRef" не передано', 'error');
  useClickOutsideMenu(menu, requestClose);

  return (
    <Popper
      targetRef={target}
      offsetByMainAxis={popupOffsetDistance}
      placement={placement}
      customMiddlewares={STAY_IN_VIEW}
      arrow={false}
      usePortal={false}
      getRootRef={menu}
      className={classNames(useFrameClasses('menu', closing), frameClassName)}
      style={frameStyle}
      {...animationHandlers}
    >
      <FocusTrapArea {...DIALOG} {...rest} onClose={requestClose} onClick={stopEventPropagation} />
    </Popper>
  );
}

/** A sheet that rises from the bottom edge. */
export function ActionSheetSheetFrame({
  closing,
  requestClose,
  animationHandlers,
  frameClassName,
  frameStyle,
  ...rest
}: FrameProps) {
  // The wrapper closes on click, so the trap has to stop clicks from inside; otherwise choosing an
  // item would also count as a tap beside the sheet.
  return (
    <PopoutWrapper
      alignY="bottom"
      fixed
      closing={closing}
      className={frameClassName}
      style={frameStyle}
      onClick={requestClose}
    >
      <FocusTrapArea
        {...DIALOG}
        {...rest}
        {...animationHandlers}
        className={useFrameClasses('sheet', closing)}
        onClose={requestClose}
        onClick={stopEventPropagation}
      />
    </PopoutWrapper>
  );
}

/**
 * Calls hooks, so the frames must call it on every render, even though the calls stand inside
 * their JSX.
 */
function useFrameClasses(mode: 'menu' | 'sheet', closing: boolean): string {
  const { sizeY } = useAdaptivityValues();
  const platform = useKitPlatform();
  return classNames(
    'kestoActionSheet',
    platform === 'ios' && 'kestoActionSheet--ios',
    mode === 'menu' && 'kestoActionSheet--menu',
    closing ? 'kestoActionSheet--closing' : 'kestoActionSheet--opening',
    sizeY === 'compact' && 'kestoActionSheet--sizeY-compact',
  );
}

/**
 * Needs a stable requestClose: a new function on each render would take the listener off and put
 * it on again each time.
 */
function useClickOutsideMenu(menu: RefObject<HTMLElement | null>, requestClose: () => void): void {
  const { document } = useKitDom();
  useEffect(() => {
    if (!document) return;
    const onClick = (event: MouseEvent) => {
      // A target that is not a node counts as outside.
      const isInside = event.target instanceof Node && containsNode(menu.current, event.target);
      if (!isInside) requestClose();
    };
    // The click that opened the menu is still on its way up.
    const timer = window.setTimeout(() => document.body.addEventListener('click', onClick));
    // Both are undone, since the menu may go before the timer has fired or after it.
    return () => {
      window.clearTimeout(timer);
      document.body.removeEventListener('click', onClick);
    };
  }, [document, menu, requestClose]);
}
