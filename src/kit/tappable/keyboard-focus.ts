import { type FocusEvent, use, useState } from 'react';
import { KitAppRootContext } from '../app-root/app-root-context';
import { classNames } from '../element/class-names';
import './focus-visible.css';

export interface KeyboardFocusState {
  isFocused: boolean;
  focusVisible: boolean;
  onFocus: (event: FocusEvent) => void;
  onBlur: (event: FocusEvent) => void;
}

/** Focus worth showing: a ring under a fingertip only disturbs. */
export function useKeyboardFocusState(requiresKeyboard = true): KeyboardFocusState {
  const [isFocused, setIsFocused] = useState(false);
  return {
    isFocused,
    focusVisible: useIsFocusShown(isFocused, requiresKeyboard),
    // Stopped, so that an enclosing control does not show a ring of its own.
    onFocus: (event) => {
      event.stopPropagation();
      setIsFocused(true);
    },
    onBlur: (event) => {
      event.stopPropagation();
      setIsFocused(false);
    },
  };
}

/** Reads the context for the focused control alone: the others need not be drawn again at each change of device. */
export function useIsFocusShown(isFocused: boolean, requiresKeyboard = true): boolean {
  return isFocused && (!requiresKeyboard || use(KitAppRootContext).keyboardInput);
}

export function focusVisibleClasses(focusVisible = false, mode = 'inside'): string {
  const isKnownMode = mode === 'inside' || mode === 'outside';
  return classNames(
    'kesto-focus-visible',
    focusVisible && 'kesto-focus-visible--focused',
    focusVisible && (isKnownMode ? `kesto-focus-visible--mode-${mode}` : mode),
  );
}
