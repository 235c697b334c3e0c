/*
 * Keeps whether the strip is hidden and whether it is collapsed to a week as one stored choice,
 * shared by whoever uses the hook. Both flags travel in one text, and each setter changes its own
 * flag.
 */
import type { SetStateAction } from 'react';
import {
  DATE_PICKER_IN_TOUCH_VIEWS_COLLAPS_BY_DEFAULT,
  DATE_PICKER_IN_TOUCH_VIEWS_HIDE_BY_DEFAULT,
} from '@/config/constants';
import { noop } from '@/foundation/functions';
import { createStoredChoice, useStoredChoice } from '@/ui/state';

/** It outlives the strip: the next view has it as it was, without asking the storage again. */
const stripChoice = createStoredChoice(
  'mini-calendar-state-key',
  (text) => {
    // `true_false` reads as hidden and not collapsed; the order must match `format` below.
    const [hidden, collapsed] = text.split('_');
    // An empty text counts as no choice rather than as two false flags.
    return text ? { isHidden: hidden === 'true', isCollapsed: collapsed === 'true' } : undefined;
  },
  {
    isHidden: DATE_PICKER_IN_TOUCH_VIEWS_HIDE_BY_DEFAULT,
    isCollapsed: DATE_PICKER_IN_TOUCH_VIEWS_COLLAPS_BY_DEFAULT,
  },
  { format: ({ isHidden, isCollapsed }) => `${isHidden}_${isCollapsed}`, storesFallback: true },
);

const createSetter = (flag: 'isHidden' | 'isCollapsed') => (action: SetStateAction<boolean>) => {
  const flags = stripChoice.state.get().value;
  const value = typeof action === 'function' ? action(flags[flag]) : action;
  // An unchanged value is not written. The spread keeps the other flag, and a failed write is
  // ignored.
  if (value !== flags[flag]) stripChoice.change((state) => ({ ...state, [flag]: value })).catch(noop);
};
const setIsHidden = createSetter('isHidden');
const setIsCollapsed = createSetter('isCollapsed');

export function useMiniCalendarState() {
  const { value, loading } = useStoredChoice(stripChoice);
  return { ...value, loading, setIsHidden, setIsCollapsed };
}
