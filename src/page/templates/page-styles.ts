import { element } from './html';
import coreStyles from './styles/core.css?inline';
import layoutStyles from './styles/layout.css?inline';
import portalHeaderStyles from './styles/portal-header.css?inline';
import webDesktopStyles from './styles/web-desktop.css?inline';

/** What gives the page its final frame before any stylesheet has arrived. */
export function renderInlineStyles(defaultCalendarColor: string): string {
  return [
    element('style', { id: '__inline-styles__' }, layoutStyles),
    element('style', { id: '__vars__' }, `:root{--color-default-calendar:${defaultCalendarColor}}`),
    // The offline bar writes its styles here.
    element('style', { id: '__offline-identifier-styles__' }),
  ].join('');
}

export function renderWebDesktopStyles(): string {
  return element('style', { id: '__web-desktop-styles__' }, webDesktopStyles);
}

/** Rules for the portal's header, which follow the logo's variables in one style element. */
export function getPortalHeaderStyles(): string {
  return portalHeaderStyles;
}

export function renderCoreStyles(backgroundColor: string): string {
  const background = `html,body{background-color:${backgroundColor}}`;
  return element('style', { id: '__core_styles__', type: 'text/css' }, background + coreStyles);
}
