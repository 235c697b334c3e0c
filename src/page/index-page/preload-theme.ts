import { getOutsourcedThemesBaseUrl, setTrailingSlash, type ThemeInfo } from '@/config';
import { isDocumentContext } from '@/foundation/page';

let isAsked = false;

/** Asks for the style sheet of the user's theme long before the calendar would. */
export function preloadTheme({ themeId, THEMES_ENABLED, isThemeInWhitelist }: ThemeInfo = {}): void {
  if (isAsked || !isDocumentContext()) return;
  isAsked = true;
  if (!THEMES_ENABLED || !isThemeInWhitelist) return;
  try {
    const link = document.createElement('link');
    link.id = '__theme-preload__';
    link.rel = 'stylesheet';
    link.type = 'text/css';
    link.href = [setTrailingSlash(getOutsourcedThemesBaseUrl(), false), themeId, 'calendar', 'all.css'].join(
      '/',
    );
    link.onload = () => document.body.classList.add(`theme-${themeId}`);
    document.getElementById('css-bundle-theme')?.append(link);
  } catch {
    // The calendar loads the theme itself a moment later.
  }
}
