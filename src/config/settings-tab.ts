import { IS_TOUCH, SETTINGS_DEFAULT_PAGE } from './constants';

/** The list of settings itself, from which the touch app starts. */
export const SETTINGS_TAB_OPEN = 'open';

export function getDefaultSettingsTab(): string {
  return IS_TOUCH ? SETTINGS_TAB_OPEN : SETTINGS_DEFAULT_PAGE;
}
