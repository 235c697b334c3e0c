import { type KeyboardEvent, useRef } from 'react';
import { isHtmlElementNode } from '../platform/dom';
import { normalizedKeyOf } from '../tappable/normalized-key';

/**
 * The arrows lead from choice to choice, and the page makes a click of each step: that one must not close the sheet
 * yet, or nobody could get past the next choice. Enter or Space takes the one that was reached.
 */
export function useChoiceKeys() {
  const isStepping = useRef<boolean>(undefined);
  return {
    isStepping,
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
      const { target } = event;
      const key = normalizedKeyOf(event);
      isStepping.current = key?.startsWith('Arrow');
      const isTaking = key === 'Enter' || key === 'Space';
      if (isTaking && isHtmlElementNode(target) && target.matches('[type="radio"]')) {
        event.preventDefault();
        target.click();
      }
    },
    onKeyUp: () => {
      isStepping.current = false;
    },
  };
}
