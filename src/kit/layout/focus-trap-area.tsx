import { createElement, type ElementType, type RefObject, useEffect, useRef, useState } from 'react';
import type { KitElementProps } from '../element/kit-element';
import { useCombinedRef } from '../element/use-combined-ref';
import {
  activeElementOf,
  containsNode,
  isHtmlElementNode,
  listen,
  useLayoutEffectWhenDom,
} from '../platform/dom';
import { normalizedKeyOf } from '../tappable/normalized-key';
import { useLatestCallback } from '../tappable/use-latest-callback';
import { findFocusableElements } from './focusable-elements';

export interface FocusTrapAreaProps extends Omit<KitElementProps, 'baseClassName' | 'autoFocus'> {
  Component?: ElementType;
  autoFocus?: boolean;
  /** A function is asked at the moment of closing and must stay the same. */
  restoreFocus?: boolean | (() => boolean);
  disabled?: boolean;
  /** False: the popup is closing. */
  mount?: boolean;
  timeout?: number;
  onClose?: () => void;
}

/** Keeps the keyboard inside a popup while it is open. */
export function FocusTrapArea({
  Component = 'div',
  autoFocus = true,
  restoreFocus = true,
  disabled = false,
  mount = true,
  timeout = 0,
  onClose,
  getRootRef,
  ...rest
}: FocusTrapAreaProps) {
  const root = useRef<HTMLElement>(null);
  useFocusReturn(root, mount, restoreFocus, timeout);
  useFocusAfterChanges(root, mount);
  useAutoFocus(root, autoFocus && !disabled, timeout);
  useTrapKeys(root, disabled, onClose);
  useSilentPage(root, Boolean(rest['aria-modal']) && mount && !disabled);
  return createElement(Component, { tabIndex: -1, ...rest, ref: useCombinedRef(root, getRootRef) });
}

type Root = RefObject<HTMLElement | null>;

function focus(element: HTMLElement | undefined): void {
  if (element && activeElementOf(element) !== element) element.focus({ preventScroll: true });
}

/** The page itself holds the focus that nothing else has. */
const isNobody = (element: Element | null) => element === element?.ownerDocument.body;

/** Where a popup that has closed sends the focus; one that opens at that moment takes this over from it. */
let focusOnItsWayBack: HTMLElement | undefined;
/** While it fades out, the button that was pressed in it still has the focus. */
let closingPopup: HTMLElement | null = null;

function useFocusReturn(
  root: Root,
  mount: boolean,
  restoreFocus: boolean | (() => boolean),
  timeout: number,
): void {
  // A field inside that asks for the focus has it before any effect runs.
  const [focusedBefore] = useState(() => (typeof document === 'undefined' ? null : document.activeElement));
  const latestTimeout = useRef(timeout);
  latestTimeout.current = timeout;

  useLayoutEffectWhenDom(() => {
    if (!restoreFocus || !mount) return;
    const element = root.current;
    const focused = activeElementOf(element);
    let remembered = containsNode(element, focused) ? focusedBefore : focused;
    if (isNobody(focused) || (focusOnItsWayBack && containsNode(closingPopup, focused))) {
      remembered = focusOnItsWayBack ?? remembered;
      focusOnItsWayBack = undefined;
    }
    return () => {
      if (!isHtmlElementNode(remembered) || isNobody(remembered)) return;
      if (typeof restoreFocus === 'function' && !restoreFocus()) return;
      // Of popups that close together the outer one knows a place that is still there.
      if (!focusOnItsWayBack?.isConnected) focusOnItsWayBack = remembered;
      closingPopup = element;
      window.setTimeout(() => {
        const target = focusOnItsWayBack;
        focusOnItsWayBack = undefined;
        closingPopup = null;
        // A tap into another field has closed the popup: the focus is where it should be.
        const holder = activeElementOf(target);
        if (isNobody(holder) || containsNode(element, holder)) focus(target);
      }, latestTimeout.current);
    };
  }, [root, mount, restoreFocus, focusedBefore]);
}

/** What held the focus may have gone with the change. A popup that fades out would take the focus with it. */
function useFocusAfterChanges(root: Root, isOpen: boolean): void {
  useEffect(() => {
    const element = root.current;
    if (!element || !isOpen) return;
    let timer: number | undefined;
    const callFocusBack = () => {
      const newest = openAreas[openAreas.length - 1];
      if (newest && newest !== root) return;
      const focusable = findFocusableElements(element);
      const focused = activeElementOf(element);
      if (!focusable.some((one) => one === focused)) focus(focusable[0]);
    };
    const observer = new MutationObserver(() => {
      window.clearTimeout(timer);
      // A field may change as the focus leaves it: for a moment nobody has it, though the next field is about to.
      if (isNobody(activeElementOf(element))) timer = window.setTimeout(callFocusBack);
      else callFocusBack();
    });
    observer.observe(element, { childList: true, subtree: true });
    return () => {
      window.clearTimeout(timer);
      observer.disconnect();
    };
  }, [root, isOpen]);
}

function useAutoFocus(root: Root, isWanted: boolean, timeout: number): void {
  useEffect(() => {
    if (!isWanted) return;
    const timer = window.setTimeout(() => {
      const element = root.current;
      if (element && !element.contains(activeElementOf(element))) focus(findFocusableElements(element)[0]);
    }, timeout);
    return () => window.clearTimeout(timer);
  }, [root, isWanted, timeout]);
}

/** The popups that want keys, the newest last: only that one gets them, or Escape would close a whole pile. */
const openAreas: Root[] = [];

function useTrapKeys(root: Root, disabled: boolean, onClose?: () => void): void {
  const onKeyDown = useLatestCallback((event: KeyboardEvent) => {
    const element = root.current;
    if (!element || openAreas[openAreas.length - 1] !== root) return;
    const key = normalizedKeyOf(event);
    // The first press closes the list of a field inside.
    const hasOpenList = activeElementOf(element)?.matches('[role="combobox"][aria-expanded="true"]');
    if (key === 'Escape' && onClose && !hasOpenList) {
      event.preventDefault();
      onClose();
    }
    if (key === 'Tab') keepInside(event, findFocusableElements(element));
  });

  useEffect(() => {
    const page = root.current?.ownerDocument;
    if (disabled || !page) return;
    openAreas.push(root);
    const stopListening = listen(page, 'keydown', onKeyDown, { capture: true });
    return () => {
      stopListening();
      openAreas.splice(openAreas.indexOf(root), 1);
    };
  }, [root, disabled, onKeyDown]);
}

const openDialogs: HTMLElement[] = [];

/** Not every phone's screen reader heeds `aria-modal`: from the last button it would read on in the page beneath. */
function useSilentPage(root: Root, isModal: boolean): void {
  useLayoutEffectWhenDom(() => {
    const element = root.current;
    if (!element || !isModal) return;
    const silence = () => silenceAllBeneath(element.ownerDocument);
    openDialogs.push(element);
    silence();
    const stopListening = listen(element, 'focusin', silence);
    return () => {
      stopListening();
      openDialogs.splice(openDialogs.indexOf(element), 1);
      silence();
    };
  }, [root, isModal]);
}

function silenceAllBeneath(page: Document): void {
  const newest = openDialogs[openDialogs.length - 1];
  for (const part of page.querySelectorAll('main, [aria-modal]')) {
    // What has the focus cannot be hidden: its turn comes as the focus goes into the dialog.
    const isBeneath = newest && !part.contains(newest) && !part.contains(page.activeElement);
    if (isBeneath) part.setAttribute('aria-hidden', 'true');
    else part.removeAttribute('aria-hidden');
  }
}

function keepInside(event: KeyboardEvent, focusable: HTMLElement[]): void {
  const index = isHtmlElementNode(event.target) ? focusable.indexOf(event.target) : -1;
  const isLast = index === focusable.length - 1;
  if (index === -1 || (isLast && !event.shiftKey)) {
    event.preventDefault();
    focus(focusable[0]);
  } else if (index === 0 && event.shiftKey) {
    event.preventDefault();
    focus(focusable[focusable.length - 1]);
  }
}
