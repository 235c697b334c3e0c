import type { ViewMessage } from '../../bridge/host-view';

/** What the server tells the native objects of a page. */
export interface MailViewSettings {
  isDark: boolean;
  areFormsAllowed: boolean;
  /** The AMP letter; empty when the viewer is to fail. */
  ampBody: string;
  isMapHeard: boolean;
}

declare global {
  interface Window {
    mailViewSettings: MailViewSettings;
    /** Everything that the page has told the native side, in order. */
    nativeCalls: ViewMessage[];
  }
}

/** A method of a native object: the call is noted, and handed to the phone when there is one. */
export function noted(name: string): (...args: unknown[]) => void {
  return (...args) => {
    const message: ViewMessage = { direction: 'out', path: 'legacy', name, args };
    window.nativeCalls.push(message);
    if (parent !== window) parent.postMessage({ mailViewCall: message }, location.origin);
  };
}
