export {
  AUTH_CONNECTED,
  AUTH_NOT_AUTHORIZED,
  AUTH_UNKNOWN,
  BUTTON_CLASSNAME,
  BUTTON_TYPE_LOGIN,
  LANG_EN,
  LANG_RU,
  MODE_DEFAULT,
  MODE_EMBEDDED,
  MODE_HIDDEN,
  MODE_ONETAP,
  MODE_XHR,
  SCOPE_CLOUD_API,
  SCOPE_CLOUD_DND,
  SCOPE_DOCS_VIEW,
  SCOPE_MAIL_IMAP,
  SCOPE_MAIL_PHONE,
  SCOPE_USER_INFO,
  UI_ALWAYS_LOGIN,
  UI_FULL_FIT,
  UI_LOGIN_AS,
  UI_USERPIC,
} from './constants';
export type { LoginMode } from './login-options';
export type { AuthAnswer, LoginState } from './login-state';
export { OAuthLoginSdk } from './oauth-login-sdk';
