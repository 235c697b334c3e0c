import { tryOr } from '@/foundation/functions';

export const POPUP_NAME = 'oauth2_korvalo_popup_login';
export const POPUP_WIDTH = 490;
export const POPUP_HEIGHT = 500;
const WATCH_INTERVAL_MS = 100;

/** Over the middle of the page, and a little higher. */
export function getPopupFeatures(): string {
  const left =
    ((window.innerWidth || screen.width) - POPUP_WIDTH) / 2 + tryOr(() => window.screenLeft || 0, 0);
  const top =
    ((window.innerHeight || screen.height) - POPUP_HEIGHT) / 2.3 + tryOr(() => window.screenTop || 0, 0);
  return `scrollbars=no,left=${left},top=${top},width=${POPUP_WIDTH},height=${POPUP_HEIGHT}`;
}

/** The window with the login page. It tells nobody when it is closed, so it is watched. */
export class LoginPopup {
  window: Window | null = null;
  private watch: ReturnType<typeof setInterval> | undefined;

  /** A window that the browser refuses counts as closed. */
  open(url: string, onClosed: () => void): void {
    const openAs = (name: string) => tryOr(() => window.open(url, name, getPopupFeatures()), null);
    this.window = openAs(POPUP_NAME) ?? openAs('_blank');
    this.watch = setInterval(() => {
      if (tryOr(() => this.window?.closed === false, false)) return;
      clearInterval(this.watch);
      onClosed();
    }, WATCH_INTERVAL_MS);
  }

  close(): void {
    clearInterval(this.watch);
    tryOr(() => this.window?.close(), undefined);
    this.window = null;
  }
}
