import { SECONDS_IN_DAY } from '@/foundation/dates';
import {
  LANG_RU,
  MODE_DEFAULT,
  type MODE_EMBEDDED,
  type MODE_HIDDEN,
  MODE_ONETAP,
  type MODE_XHR,
  SCOPE_USER_INFO,
} from './constants';
import type { LoginState } from './login-state';
import type { FramePosition } from './portals/embedded-frame';

export type LoginMode =
  typeof MODE_DEFAULT | typeof MODE_ONETAP | typeof MODE_HIDDEN | typeof MODE_EMBEDDED | typeof MODE_XHR;

/** For a page that decides by itself when, and whether, an embedded frame is seen. */
export interface FrameControls {
  show: (position?: FramePosition) => Promise<boolean>;
  close: () => Promise<boolean>;
}

export interface InitOptions {
  clientId: string;
  scopes?: readonly string[];
  lang?: string;
  mode?: LoginMode;
  /** E-mail of the user who is expected. */
  login?: string;
  /** Seconds for which a cancelled login keeps one-tap from starting by itself. */
  ttlCloseState?: number;
  /** Seconds for which it is remembered that a token came. */
  ttlLoginState?: number;
  skin?: string;
  txtExp?: string;
  onlogin?: (state: LoginState) => void;
  onlogout?: (state: LoginState) => void;
  onshow?: (event: { mode: LoginMode }) => void;
  onclose?: (event: { mode: LoginMode }) => void;
  onready?: (event: { mode: LoginMode; onetap?: { capture: () => FrameControls } }) => void;
  onunavailable?: (event: { mode: LoginMode }) => void;
}

export interface LoginOptions {
  mode?: LoginMode;
  /** False leaves the profile unread. */
  userinfo?: boolean;
  /** Suggested on the login page. */
  email?: string;
}

function detectLanguage(): string {
  const asked = /[?&]lang=([a-z_-]+)/i.exec(location.search)?.[1];
  return asked || navigator.language || navigator.languages?.[0] || LANG_RU;
}

export type FilledOptions = ReturnType<typeof fillOptions>;

export function fillOptions(given: InitOptions) {
  const mode = given.mode ?? MODE_DEFAULT;
  return {
    ...given,
    mode,
    lang: given.lang || detectLanguage(),
    scopes: given.scopes ?? [SCOPE_USER_INFO],
    ttlCloseState: given.ttlCloseState ?? 30 * SECONDS_IN_DAY,
    ttlLoginState: given.ttlLoginState ?? (mode === MODE_ONETAP ? 7 * SECONDS_IN_DAY : 0),
    skin: given.skin ?? 'default',
    txtExp: given.txtExp ?? 'default',
  };
}
