/*
 * Opens a link by clicking a temporary anchor, by asking the host app, or by `window.open` with or
 * without a feature list. An opener keeps only its options; for each link it applies the
 * formatter, makes the address absolute and settles the strategy anew, from explicit settings or
 * from feature flags. A link for this very page may then change the location instead, and
 * otherwise the strategy picks the means.
 */
import { resolveValue, type ValueOrGetter } from '@/foundation/functions';
import { pageConsole } from '@/foundation/page';

export const LinkTarget = { blank: '_blank', self: '_self', parent: '_parent', top: '_top' } as const;
/** One of the four names, or the name of a window. */
export type LinkTarget = (typeof LinkTarget)[keyof typeof LinkTarget] | (string & {});

type WindowOpenStrategy = 'element-click' | 'zuntal-bridge' | 'window' | 'window-focus';

interface WindowOpenSettings {
  /** Any other text opens nothing. */
  strategy: WindowOpenStrategy | (string & {});
  /** Links for this very page change its location, whatever the strategy. */
  targetSelfAsLocationReassign?: boolean;
}

export interface WindowOpenFeatures {
  IS_IOS: boolean;
  IS_TESMAR_MINI_APP: boolean;
  IS_WEBVIEW: boolean;
  IS_CHROME: boolean;
}

interface LinkToOpen {
  url: string;
  target: LinkTarget;
}

/** Asks the host app to open the link. */
type WebviewBridge =
  | ((url: string, target: LinkTarget) => unknown)
  | { send: (name: 'OpenLink', payload: LinkToOpen) => unknown };

interface CommonOptions {
  webviewBridge?: WebviewBridge;
  format?: ((url: string, target: LinkTarget) => LinkToOpen) | null;
}

/**
 * The `undefined` members make the two forms exclusive, so a truth test of `features` tells the
 * compiler that `settings` is there otherwise.
 */
export type WindowOpenerOptions = CommonOptions &
  (
    | { settings: ValueOrGetter<WindowOpenSettings>; features?: undefined }
    | { features: ValueOrGetter<WindowOpenFeatures>; settings?: undefined }
  );

export interface WindowOpener {
  windowOpen: (url: string, target?: LinkTarget) => void;
}

const WINDOW_FEATURES = 'toolbar=yes, location=yes, status=yes, menubar=yes, scrollbars=yes, noopener=true';

function clickLink({ url, target }: LinkToOpen): void {
  const link = document.createElement('a');
  link.href = url;
  link.target = target;
  link.rel = 'noopener noreferrer';
  link.click();
}

async function sendToBridge({ url, target }: LinkToOpen, bridge: WebviewBridge | undefined): Promise<void> {
  try {
    if (!bridge) throw new Error('There is no bridge');
    // The `await` must stay inside the `try`: without it a rejected answer would slip past the
    // `catch` and go unhandled.
    await (typeof bridge === 'function' ? bridge(url, target) : bridge.send('OpenLink', { url, target }));
  } catch (error) {
    pageConsole.error('ZuntalBridge windowOpen error:', error);
  }
}

function openAndFocus({ url, target }: LinkToOpen): void {
  const opened = window.open(url, target);
  // The browser gives null when it has blocked the window.
  if (!opened) return;
  opened.focus();
  opened.opener = null;
}

/**
 * Order matters: on iOS the mini app flag wins over the web view flag when both are set.
 */
function chooseByFeatures(features: WindowOpenFeatures, target: LinkTarget): WindowOpenSettings {
  if (features.IS_IOS && features.IS_TESMAR_MINI_APP) return { strategy: 'element-click' };
  if (features.IS_IOS && features.IS_WEBVIEW) {
    return { strategy: 'zuntal-bridge', targetSelfAsLocationReassign: target === LinkTarget.self };
  }
  return { strategy: features.IS_CHROME ? 'window' : 'window-focus' };
}

/** Gives the one operation that opens links, whatever the page runs in: a browser, a web view, the messenger. */
export function createWindowOpener(options: WindowOpenerOptions): WindowOpener {
  function windowOpen(url: string, target: LinkTarget = LinkTarget.blank): void {
    const formatted = options.format?.(url, target) ?? { url, target };
    // Relative addresses start at the origin, not at the current path: "a" on `/x/y` becomes `/a`.
    // An address that cannot be parsed throws to the caller.
    const link: LinkToOpen = {
      url: new URL(formatted.url, window.location.origin).href,
      target: formatted.target,
    };
    // The flags are judged with the target the formatter gave, which may differ from the one
    // requested.
    const { strategy, targetSelfAsLocationReassign } = options.features
      ? chooseByFeatures(resolveValue(options.features), link.target)
      : resolveValue(options.settings);

    if (targetSelfAsLocationReassign && link.target === LinkTarget.self) {
      window.location.assign(link.url);
      return;
    }
    switch (strategy) {
      case 'element-click':
        clickLink(link);
        break;
      case 'zuntal-bridge':
        void sendToBridge(link, options.webviewBridge);
        break;
      case 'window':
        // With `noopener` the browser returns no window, so nothing can be focused here.
        window.open(link.url, link.target, WINDOW_FEATURES);
        break;
      case 'window-focus':
        openAndFocus(link);
        break;
    }
  }

  return { windowOpen };
}
