/* The page needs these before the flags are in: nothing here may import the flag constants. */
export { isZuntalSsoEnabled } from './is-zuntal-sso-enabled';
export { getUnauthRedirect } from './unauth-redirect';
