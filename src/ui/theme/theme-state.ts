/*
 * Keeps the look of the calendar in one shared state, with selectors that cut out parts of it and
 * hooks that bring those parts to React components. A change of appearance goes through the
 * `setAppearance` action, whose handler below updates both the page's styles and the state.
 */
import { ThemeAppearance } from '@/config';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { applyAppearanceStyles } from './apply-appearance-styles';
import type { CalendarTheme } from './catalogue/calendar-theme';

export interface ThemeState {
  appearance: ThemeAppearance;
  isThemeApplied: boolean;
  /** The theme is a plain colour. */
  isColorizedTheme: boolean;
  isBackgroundImageTheme: boolean;
  /**
   * Null at the start, so readers must cope with having no theme.
   */
  currentTheme: CalendarTheme | null;
  colorizedThemes: readonly CalendarTheme[];
  mainThemes: readonly CalendarTheme[];
}

export const themeState = createGlobalState<ThemeState>('calendar/theme', {
  appearance: ThemeAppearance.light,
  isThemeApplied: false,
  isColorizedTheme: false,
  isBackgroundImageTheme: false,
  currentTheme: null,
  colorizedThemes: [],
  mainThemes: [],
});

/**
 * The value is wrapped in an object, which the handler takes apart from the payload.
 */
export const setAppearance = createGlobalAction(
  'calendar/theme/setAppearance',
  (appearance: ThemeAppearance) => ({ appearance }),
);

themeState.on(setAppearance.fulfilled, ({ payload: { appearance } }) => {
  // Styles go first, so that whoever reacts to the new state comes after the call that applies
  // them.
  applyAppearanceStyles(appearance);
  // Only the changed field is returned; the themes and flags stay as they are.
  themeState.set(() => ({ appearance }));
});

export const selectThemeLists = createGlobalStateSelector(
  themeState,
  ({ currentTheme, colorizedThemes, mainThemes }) => ({ currentTheme, colorizedThemes, mainThemes }),
);
export const selectThemeState = createGlobalStateSelector(
  themeState,
  ({ currentTheme, appearance, isThemeApplied, isBackgroundImageTheme, isColorizedTheme }) => ({
    currentTheme,
    appearance,
    isThemeApplied,
    isBackgroundImageTheme,
    isColorizedTheme,
  }),
);
/**
 * Gives an object, not a boolean. Callers of `useIsDarkTheme` must take `isDarkTheme` out of it,
 * for the object itself is truthy in the light appearance as well.
 */
export const selectIsDarkTheme = createGlobalStateSelector(themeState, ({ appearance }) => ({
  isDarkTheme: appearance === ThemeAppearance.dark,
}));
/**
 * Unlike the selectors above, this one gives the bare value.
 */
export const selectAppearance = createGlobalStateSelector(themeState, ({ appearance }) => appearance);

export const THEME_SELECTORS = { selectThemeLists, selectThemeState, selectIsDarkTheme, selectAppearance };

export const useThemeLists = () => useGlobalStateSelector(selectThemeLists);
export const useThemeState = () => useGlobalStateSelector(selectThemeState);
export const useIsDarkTheme = () => useGlobalStateSelector(selectIsDarkTheme);
export const useAppearance = () => useGlobalStateSelector(selectAppearance);
