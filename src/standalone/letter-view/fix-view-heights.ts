import { findAll, getStyle, getStyleSheets } from './letter-page';

const SHARE_OF_VIEW = /([\d.]+)(?:[sld]?vh|vmax)\b/gi;

/** The app makes the view as high as the letter: one that asks for the height of the view would grow for ever. */
export function fixViewHeights(): void {
  const inline = findAll('[style*="vh" i], [style*="vmax" i]').map(getStyle);
  for (const style of [...inline, ...getStyleSheets().flatMap(readSheet)]) {
    const { cssText } = style;
    const fixed = cssText.replace(SHARE_OF_VIEW, (_, share) => `${(share * screen.height) / 100}px`);
    if (fixed !== cssText) style.cssText = fixed;
  }
}

function readSheet(sheet: CSSStyleSheet): CSSStyleDeclaration[] {
  try {
    return getStyles(sheet);
  } catch {
    // One of another origin, as for fonts.
    return [];
  }
}

function getStyles(rule: CSSStyleSheet | CSSRule): CSSStyleDeclaration[] {
  if (rule instanceof CSSStyleRule) return [rule.style];
  const hasRules = rule instanceof CSSStyleSheet || rule instanceof CSSGroupingRule;
  return hasRules ? [...rule.cssRules].flatMap(getStyles) : [];
}
