import { once } from 'es-toolkit';
import { type SetStateAction, useEffect } from 'react';
import {
  DATE_PICKER_IN_TOUCH_VIEWS_COLLAPS_BY_DEFAULT,
  DATE_PICKER_IN_TOUCH_VIEWS_HIDE_BY_DEFAULT,
} from '@/config/constants';
import { noop } from '@/foundation/functions';
import { getKeyValueStorage } from '@/storage/key-value';
import { createStateCell, useStateCell } from '@/ui/state';

const STORAGE_KEY = 'mini-calendar-state-key';

/** It outlives the strip: the next view has it as it was, without asking the storage again. */
const stripState = createStateCell({
  isHidden: DATE_PICKER_IN_TOUCH_VIEWS_HIDE_BY_DEFAULT,
  isCollapsed: DATE_PICKER_IN_TOUCH_VIEWS_COLLAPS_BY_DEFAULT,
  loading: true,
});

/** The storage logs its own failures; the strip goes on without it. */
function store(): void {
  const { isHidden, isCollapsed } = stripState.get();
  getKeyValueStorage()
    .then((storage) => storage.setItem(STORAGE_KEY, `${isHidden}_${isCollapsed}`))
    .catch(noop);
}

const restore = once(async () => {
  const storage = await getKeyValueStorage();
  const text = await storage.getItemOrThrow(STORAGE_KEY).catch(noop);
  const [hidden, collapsed] = text?.split('_') ?? [];
  const flags = text ? { isHidden: hidden === 'true', isCollapsed: collapsed === 'true' } : stripState.get();
  stripState({ ...flags, loading: false });
  // Not after a failed read: what is stored there is still the user's choice.
  if (text === null) store();
});

const createSetter = (flag: 'isHidden' | 'isCollapsed') => (action: SetStateAction<boolean>) => {
  const state = stripState.get();
  const value = typeof action === 'function' ? action(state[flag]) : action;
  if (value === state[flag]) return;
  stripState({ ...state, [flag]: value });
  if (!state.loading) store();
};
const setIsHidden = createSetter('isHidden');
const setIsCollapsed = createSetter('isCollapsed');

export function useMiniCalendarState() {
  useEffect(() => void restore(), []);
  return { ...useStateCell(stripState), setIsHidden, setIsCollapsed };
}
