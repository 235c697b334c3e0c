import type { KeyboardEvent } from 'react';
import { isHtmlElementNode } from '../platform/dom';
import { normalizedKeyOf } from './normalized-key';

const PRESSABLE_ROLES = ['button', 'switch', 'link', 'menuitem'];
const SPACE_ROLES = ['button', 'switch'];

/** Presses an element that only looks like a button or link; the native ones know their keys themselves. */
export function activateByKeyboard(event: KeyboardEvent): void {
  const { target } = event;
  // An inner control that took the key has already been pressed.
  if (event.defaultPrevented || !isHtmlElementNode(target)) return;
  if (target.isContentEditable || target.tagName === 'INPUT' || target.tagName === 'TEXTAREA') return;

  const role = target.getAttribute('role') ?? '';
  if (!PRESSABLE_ROLES.includes(role)) return;

  const key = normalizedKeyOf(event);
  const isNativeLink = target.tagName === 'A' && target.hasAttribute('href');
  if ((key === 'Space' && SPACE_ROLES.includes(role)) || (key === 'Enter' && !isNativeLink)) {
    event.preventDefault();
    target.click();
  }
}

/** @public */
export const useKeyboardActivation = () => ({ onKeyDown: activateByKeyboard });
