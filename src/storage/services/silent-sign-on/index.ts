export { type AuthFailure, isSsoDisabledError } from './auth-failure';
export { fetchSilentToken } from './fetch-silent-token';
export { runGetAuthLoop } from './get-auth-loop';
export { redirectToSso, signOnInPlace } from './sso-redirect';
export { SsoRetryState } from './sso-retry-state';
