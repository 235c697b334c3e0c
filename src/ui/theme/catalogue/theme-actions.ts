/*
 * Writes the offered themes and the current one into themeState. setThemes merely splits the
 * themes into two lists. setCurrentTheme has effects beyond the store: its listener marks the
 * body, passes on the appearance and, if so configured, tells the messenger before it updates the
 * state. A null theme skips these effects and resets the flags.
 */
import { ThemeAppearance } from '@/config';
import {
  CROSSNAV_ENABLED,
  CUSTOM_APP_MAIL_THEME,
  DEFAULT_DARK_THEME,
  DEFAULT_WHITE_THEME,
  THEMES_WITH_SHADOW,
} from '@/config/constants';
import { isString } from '@/foundation/guards';
import { createGlobalAction, defineActionsOf } from '@/foundation/state';
import { ZuntalBridgeAction, ZuntalBridgeService } from '@/storage/bridge';
import { logFailure } from '@/telemetry/logger';
import { setAppearance, themeState } from '../theme-state';
import type { CalendarTheme } from './calendar-theme';

export const setThemes = defineActionsOf(themeState)(
  'setThemes',
  (_state, themes: readonly CalendarTheme[]) => ({
    colorizedThemes: themes.filter(({ colorized }) => colorized),
    mainThemes: themes.filter(({ colorized }) => !colorized),
  }),
);

export const setCurrentTheme = createGlobalAction(
  'calendar/theme/setCurrentTheme',
  (theme: CalendarTheme | null) => ({ theme }),
);

themeState.on(setCurrentTheme.fulfilled, ({ payload: { theme } }) => {
  if (theme) {
    // This must come before setAppearance: it strips every class that starts with "theme-", which
    // would include a theme-dark or theme-light just set.
    markBody(theme);
    void setAppearance(theme.isDarkMode() ? ThemeAppearance.dark : ThemeAppearance.light);
    if (CUSTOM_APP_MAIL_THEME) tellMessenger(theme.id);
  }
  themeState.set(() => ({
    currentTheme: theme,
    isThemeApplied: theme !== null,
    isBackgroundImageTheme:
      theme !== null && theme.id !== DEFAULT_WHITE_THEME && theme.id !== DEFAULT_DARK_THEME,
    isColorizedTheme: Boolean(theme?.colorized),
  }));
});

function markBody({ id, colorized }: CalendarTheme): void {
  const { classList, style } = document.body;
  // colorized may be a plain flag; only a string is a colour, and otherwise the background falls
  // back to the token.
  const color = isString(colorized) && colorized;
  style.setProperty('--theme-background-color', color || 'var(--kesto--calendar_color_background)');
  // The prefix also catches theme-applied and the shadow class, so both are decided anew for each
  // theme.
  classList.remove(...Array.from(classList).filter((name) => name.startsWith('theme-')));
  classList.add(`theme-${id}`, 'theme-applied');
  if (!CROSSNAV_ENABLED && THEMES_WITH_SHADOW.includes(id)) classList.add('theme-with-shadow-header');
}

function tellMessenger(themeId: string): void {
  // A failed message is logged and does not hold up the change of theme.
  ZuntalBridgeService.get()
    .send({ action: ZuntalBridgeAction.SetTheme, payload: { themeId, miniApp: 'calendar' } })
    .catch(logFailure('[setCurrentTheme] messenger not told'));
}
