/*
 * Holds the chosen views, one for the general layout and one for touch, in a single global state.
 * The touch view also has a stored choice, whose subscription copies its value into the state; a
 * change of the touch view therefore belongs in touchViewChoice, as a write to viewModeState alone
 * does not go back to it.
 */
import { TouchViewMode, type ViewName } from '@/config';
import {
  SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW,
  SUPERAPP_DEFAULT_VIEW_MODE,
  TOUCH_VIEW_MODES,
  VIEW_MODE_DEFAULT,
} from '@/config/constants';
import { createGlobalState } from '@/foundation/state';
import { createStoredChoice } from './stored-choice';

/**
 * A configured name that is no TouchViewMode gives undefined here, so the default below falls
 * through to AGENDA.
 */
const configuredView = Object.values(TouchViewMode).find((mode) => mode === SUPERAPP_DEFAULT_VIEW_MODE);

export const DEFAULT_TOUCH_VIEW: TouchViewMode =
  (SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW && configuredView) || TouchViewMode.AGENDA;

const VIEW_MODE_STORAGE_KEYS = {
  viewMode: 'viewMode',
  touchViewMode: SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW ? 'super-app-view' : 'viewModeTouch',
} as const;

export const viewModeState = createGlobalState<{ viewMode: ViewName; touchViewMode: TouchViewMode }>(
  'calendar/view-mode',
  { viewMode: VIEW_MODE_DEFAULT, touchViewMode: DEFAULT_TOUCH_VIEW },
);

export const touchViewChoice = createStoredChoice<TouchViewMode>(
  VIEW_MODE_STORAGE_KEYS.touchViewMode,
  // The view may have been switched off since.
  (text) => Object.values(TouchViewMode).find((mode) => mode === text && TOUCH_VIEW_MODES.includes(mode)),
  DEFAULT_TOUCH_VIEW,
);
// The patch names touchViewMode alone, since this choice has no say over viewMode.
touchViewChoice.state.subscribe(({ value }) => viewModeState.set(() => ({ touchViewMode: value })));
