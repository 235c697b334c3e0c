/**
 * Fixed strings shared by the login code: sign-in statuses, modes, languages, scopes and button
 * settings.
 */
export const AUTH_CONNECTED = 'connected';
export const AUTH_NOT_AUTHORIZED = 'not_authorized';
export const AUTH_UNKNOWN = 'unknown';

export const MODE_DEFAULT = 'default';
export const MODE_ONETAP = 'onetap';
export const MODE_HIDDEN = 'hidden';
export const MODE_EMBEDDED = 'embedded';
export const MODE_XHR = 'xhr';

export const LANG_RU = 'ru-RU';
export const LANG_EN = 'en-US';

export const SCOPE_USER_INFO = 'userinfo';
export const SCOPE_MAIL_PHONE = 'mail.phone';
export const SCOPE_MAIL_IMAP = 'mail.imap';
export const SCOPE_DOCS_VIEW = 'mail.api.documents.view';
export const SCOPE_CLOUD_API = 'cloud.api';
export const SCOPE_CLOUD_DND = 'cloud.openapi.dnd';

export const UI_ALWAYS_LOGIN = 'always_login';
/**
 * Searched for as a part of "data-ui", which may therefore hold several values.
 */
export const UI_FULL_FIT = 'full-fit';
export const UI_LOGIN_AS = 'login_as';
export const UI_USERPIC = 'userpic';

/**
 * Page elements with this class are the ones LoginButtons fills.
 */
export const BUTTON_CLASSNAME = 'korvalo-login-button';
/**
 * Stands in when an element has no "data-type".
 */
export const BUTTON_TYPE_LOGIN = 'login';
