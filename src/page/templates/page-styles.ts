import layout from './styles/layout.css?inline';
import portalHeader from './styles/portal-header.css?inline';
import webDesktop from './styles/web-desktop.css?inline';

/** What gives the page its final frame before any stylesheet has arrived. */
export const pageStyles = { layout, webDesktop, portalHeader };
