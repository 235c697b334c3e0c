import { TouchViewMode, type ViewName } from '@/config';
import {
  SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW,
  SUPERAPP_DEFAULT_VIEW_MODE,
  VIEW_MODE_DEFAULT,
} from '@/config/constants';
import { createGlobalState } from '@/foundation/state';

const configuredView = Object.values(TouchViewMode).find((mode) => mode === SUPERAPP_DEFAULT_VIEW_MODE);

export const DEFAULT_TOUCH_VIEW: TouchViewMode =
  (SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW && configuredView) || TouchViewMode.AGENDA;

export const VIEW_MODE_STORAGE_KEYS = {
  viewMode: 'viewMode',
  touchViewMode: SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW ? 'super-app-view' : 'viewModeTouch',
} as const;

export const viewModeState = createGlobalState<{ viewMode: ViewName; touchViewMode: TouchViewMode }>(
  'calendar/view-mode',
  { viewMode: VIEW_MODE_DEFAULT, touchViewMode: DEFAULT_TOUCH_VIEW },
);
