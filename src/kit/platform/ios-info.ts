/**
 * Works out from the user agent and the running page which Apple handheld this is, its system
 * version and whether it is an embedded web view. The agent is lowercased once and the kind of
 * device settled first, since the version and the web view check depend on it. Without a document,
 * only what the agent string says is used.
 */
export interface IosInfo {
  isIPad: boolean;
  isIPhone: boolean;
  isIOS: boolean;
  isIPadOS: boolean;
  iosMajor: number;
  iosMinor: number | undefined;
  isWKWebView: boolean;
  isScrollBasedViewport: boolean;
  isIPhoneX: boolean;
  isIOSChrome: boolean;
}

/** What Safari and its web views add to the page and the type definitions lack. */
interface WebKitWindow {
  webkit?: { messageHandlers?: unknown };
  statusbar?: { visible?: boolean };
}

const IOS_VERSION = /os ([\d_]+) like mac os x/i;

const hasDocument = () => typeof document !== 'undefined';

export function readIosInfo(userAgent?: string): IosInfo {
  // A given agent replaces only the string; touch, screen size and web view marks still come from
  // the running page.
  const agent = (userAgent || (hasDocument() ? navigator.userAgent : '')).toLowerCase();
  const namesHandheld = /ipad|iphone|ipod/.test(agent);
  // Since version 13 an iPad presents itself as a Mac; only touch tells them apart.
  const isIPadOS = hasDocument() && !namesHandheld && agent.includes('mac os') && 'ontouchend' in document;
  const isIPad = isIPadOS || agent.includes('ipad');
  const isIPhone = !isIPad && /iphone|ipod/.test(agent);
  const isIOS = isIPad || isIPhone;
  // An iPad posing as a Mac names no iOS version, so 13.0 stands for it whatever its real one.
  const [iosMajor, iosMinor] = isIPadOS ? [13, 0] : isIOS ? readVersion(agent) : [0, 0];

  // Other systems have major version 0 and so count as scroll-based. Below 13 only 11.0 to 11.2 do
  // not; a bare 11 does.
  return {
    isIPad,
    isIPhone,
    isIOS,
    isIPadOS,
    iosMajor,
    iosMinor,
    isWKWebView: isIOS && hasDocument() && isEmbeddedWebView(agent),
    isScrollBasedViewport: iosMajor < 13 && !(iosMajor === 11 && iosMinor !== undefined && iosMinor < 3),
    isIPhoneX:
      isIOS &&
      hasDocument() &&
      window.screen.width === 375 &&
      window.screen.height === 812 &&
      window.devicePixelRatio === 3,
    isIOSChrome: agent.includes('crios'),
  };
}

function readVersion(agent: string): [number, number | undefined] {
  const digits = IOS_VERSION.exec(agent)?.[1];
  if (!digits) return [0, 0];
  // `11_2` gives 11 and 2, `12_4_1` drops the last part, and `11` leaves the minor undefined.
  const [major = 0, minor] = digits.split('_').map(Number);
  return [major, minor];
}

function isEmbeddedWebView(agent: string): boolean {
  const view: WebKitWindow & Window = window;
  if (view.webkit?.messageHandlers) return true;

  const isHomeScreenApp = 'standalone' in navigator && navigator.standalone === true;
  const lacksSafariMarks = !agent.includes('safari') || !agent.includes('version') || isHomeScreenApp;
  const isModernEngine = Boolean(window.indexedDB) || !String(window.HTMLElement).includes('constructor');
  return lacksSafariMarks && isModernEngine && view.statusbar?.visible === true;
}
