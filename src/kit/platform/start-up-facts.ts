/*
 * Answers what input the device has and which system it runs, and remembers the answers at module
 * level. The iOS facts are the base of both, and callers share the remembered objects, so they
 * must not change them.
 */
import { type IosInfo, readIosInfo } from './ios-info';

export interface InputCapabilities {
  hasMouse: boolean;
  hasTouchEvents: boolean;
  hasHover: boolean;
  hasTouch: boolean;
}

export interface PlatformInfo {
  userAgent: string;
  system: 'ios' | '';
  systemVersion: { major: number; minor: number | undefined } | null;
}

let iosInfo: IosInfo | undefined;
let inputCapabilities: InputCapabilities | undefined;
const platformInfoByAgent = new Map<string, PlatformInfo>();

/** The device does not change under a running page, so its facts are read once. */
function getIosInfo(): IosInfo {
  iosInfo ??= readIosInfo();
  return iosInfo;
}

export function getInputCapabilities(): InputCapabilities {
  inputCapabilities ??= readInputCapabilities();
  return inputCapabilities;
}

function readInputCapabilities(): InputCapabilities {
  if (typeof document === 'undefined') {
    return { hasMouse: false, hasTouchEvents: false, hasHover: false, hasTouch: false };
  }
  const { isIOS, isIPadOS } = getIosInfo();
  // iPhones, and iPads that name themselves, are settled here. An iPad posing as a Mac goes on to
  // the queries below.
  if (isIOS && !isIPadOS) return { hasMouse: false, hasTouchEvents: true, hasHover: false, hasTouch: true };

  const hasTouchEvents = 'ontouchstart' in document;
  const hasTouch = hasTouchEvents || navigator.maxTouchPoints > 0;
  if (!hasTouch) return { hasMouse: true, hasTouchEvents, hasHover: true, hasTouch };

  const isDesktopAgent = !/android|mobile|tablet/i.test(navigator.userAgent);
  // The bare query tells whether the browser reports a pointer at all; only then is its precision
  // asked, otherwise the agent decides.
  const hasMouse = matches('(pointer)') ? matches('(pointer: fine)') : isDesktopAgent;
  // Hover needs a mouse: a phone with a coarse pointer gets false for both.
  const hasHover = hasMouse && (matches('(hover)') ? matches('(hover: hover)') : isDesktopAgent);
  return { hasMouse, hasTouchEvents, hasHover, hasTouch };
}

export function readPlatformInfo(userAgent = ''): PlatformInfo {
  const known = platformInfoByAgent.get(userAgent);
  if (known) return known;

  // Without an agent the shared facts of the running device serve; a given one is parsed and kept
  // under its own key.
  const { isIOS, iosMajor, iosMinor } = userAgent ? readIosInfo(userAgent) : getIosInfo();
  const info: PlatformInfo = {
    userAgent,
    system: isIOS ? 'ios' : '',
    systemVersion: isIOS ? { major: iosMajor, minor: iosMinor } : null,
  };
  platformInfoByAgent.set(userAgent, info);
  return info;
}

const matches = (query: string) => typeof matchMedia === 'function' && matchMedia(query).matches;
