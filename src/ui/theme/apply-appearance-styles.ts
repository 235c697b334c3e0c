/*
 * Brings the page in line with a light or dark appearance: the body's class, the portal header,
 * the design tokens and the browser's theme colour. The tokens are composed afresh at each call
 * and replace the whole text of one style element, so nothing of the former appearance remains in
 * it.
 */
import {
  getAppSource,
  IS_ZUNTAL_DESKTOP_BUNDLE,
  isBundleOrSuperapp,
  isEdvanoEmbedded,
  isIOS,
  ThemeAppearance,
} from '@/config';
import { createStyleElement } from '@/foundation/page';
import { getAppearanceStyle, PAGE_BACKGROUNDS } from '@/kit';
import commonTokens from './common-tokens.css?inline';
import edvanoTokens from './edvano-tokens.css?inline';
import { androidFontTokens, iosFontTokens } from './font-tokens';
import { PortalHeaderService } from './portal-header-service';

const styleId = '__tokens-style__';

/** Puts the document into the appearance: everything that is not drawn by React. */
export function applyAppearanceStyles(appearance: ThemeAppearance): void {
  const isDark = appearance === ThemeAppearance.dark;
  // Both classes go first, so that a switch never leaves the two side by side.
  document.body.classList.remove('theme-dark', 'theme-light');
  document.body.classList.add(isDark ? 'theme-dark' : 'theme-light');
  PortalHeaderService.get().setColorTheme(isDark ? 'dark' : 'default');
  getStyleElement().textContent = composeTokens(appearance);
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', PAGE_BACKGROUNDS[appearance]);
}

function composeTokens(appearance: ThemeAppearance): string {
  const source = getAppSource();
  // Order counts: of equally specific rules the later one wins, so fonts and the Edvano tokens can
  // override the common ones.
  const sheets = [getAppearanceStyle(appearance), commonTokens];
  if (isBundleOrSuperapp(source) && !IS_ZUNTAL_DESKTOP_BUNDLE)
    sheets.push(isIOS() ? iosFontTokens : androidFontTokens);
  if (isEdvanoEmbedded(source)) sheets.push(edvanoTokens);
  return sheets.join('\n');
}

/** It stands before the sheets of a theme, which override it. */
function getStyleElement(): HTMLElement {
  const known = document.getElementById(styleId);
  if (known) return known;
  const style = createStyleElement();
  style.id = styleId;
  // If the theme element is absent, the reference is null and insertBefore appends the style at
  // the end of the body.
  document.body.insertBefore(style, document.getElementById('css-bundle-theme'));
  return style;
}
