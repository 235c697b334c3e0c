export { isSending, type TokenState } from './base-oauth-service';
export { getOAuthApiService } from './get-oauth-api-service';
export type { OAuthRequest } from './oauth-request';
export { type LoginSdk, setupOutsideClients } from './outside-clients';
