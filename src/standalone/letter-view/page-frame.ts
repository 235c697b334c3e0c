import { find, findAll, getStyle, getStyleSheets } from './letter-page';

const FRAME = {
  display: 'block',
  position: 'static',
  float: 'none',
  zoom: '1',
  width: 'auto',
  'min-width': '0',
  'max-width': 'none',
  height: 'auto',
  'min-height': '0',
  'max-height': 'none',
  margin: '0',
  visibility: 'visible',
  'writing-mode': 'horizontal-tb',
};

/** Newsletters have styles for the whole page, but here that belongs to the app, which pads it as it needs. */
export function keepPageFrame(): void {
  const body = getStyle(find('body'));
  for (const name of [...body]) {
    const value = body.getPropertyValue(name);
    if (value) body.setProperty(name, value, 'important');
  }
  for (const style of [getStyle(find('html')), body]) {
    for (const [name, value] of Object.entries(FRAME)) style.setProperty(name, value, 'important');
  }
}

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
