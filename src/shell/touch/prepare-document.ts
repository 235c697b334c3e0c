import { IS_BUNDLE } from '@/config';
import { IS_IFRAME_IN_SILVANO, TOUCH_HEADER_ENABLED } from '@/config/constants';

/** What the styles of the screens expect of the document before anything is drawn. */
export function prepareDocument(): void {
  document.documentElement.style.setProperty('--touch-header-height', getHeaderHeight());
  if (IS_IFRAME_IN_SILVANO) document.body.classList.add('kesto--force-desktop_s');
}

function getHeaderHeight(): string {
  if (IS_IFRAME_IN_SILVANO) return '36px';
  // In the native app the toolbar is the app's.
  return IS_BUNDLE && !TOUCH_HEADER_ENABLED ? '0px' : '52px';
}
