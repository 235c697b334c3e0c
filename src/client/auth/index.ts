export type { BaseOAuthService, TokenState } from './base-oauth-service';
export { getOAuthApiService } from './get-oauth-api-service';
export { type OAuthRequest, OAuthTokenType } from './oauth-request';
export { type LoginSdk, type OutsideClients, setupOutsideClients } from './outside-clients';
export { FetchTokenError, InvalidTokenError } from './token-errors';
