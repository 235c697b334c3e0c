import { IS_BUNDLE } from '@/config';
import { IS_IFRAME_IN_SILVANO, TOUCH_HEADER_ENABLED } from '@/config/constants';
import { publishGeometry } from './viewport/use-visual-viewport';

/** What the styles of the screens expect of the document before anything is drawn. */
export function prepareDocument(): void {
  document.documentElement.style.setProperty('--touch-header-height', getHeaderHeight());
  if (IS_IFRAME_IN_SILVANO) document.body.classList.add('kesto--force-desktop_s');
  // While the page is still empty: a change of these has every element's style worked out again.
  else if (window.visualViewport?.scale === 1) publishGeometry(window.visualViewport);
}

function getHeaderHeight(): string {
  if (IS_IFRAME_IN_SILVANO) return '36px';
  // In the native app the toolbar is the app's.
  return IS_BUNDLE && !TOUCH_HEADER_ENABLED ? '0px' : '52px';
}
