/*
 * Makes the page's token service at the first call and hands out the same one from then on, so
 * that all callers share one token and one running fetch.
 */
import { AppSource, getAppSource } from '@/config';
import { IS_BRALDEN_SUPERAPP, IS_EMBEDDED, IS_TOUCH } from '@/config/constants';
import { registerDevtools } from '@/config/devtools';
import type { BaseOAuthService } from './base-oauth-service';
import { BraldenSuperappOAuthService } from './bralden-superapp-oauth-service';
import { BridgeOAuthApiService } from './bridge-oauth-api-service';
import { EdvanoOAuthService } from './edvano-oauth-service';
import { MailOAuth2ApiService } from './mail-oauth2-api-service';

let service: BaseOAuthService | undefined;

/** The page's one owner of the access token, chosen by who hosts the page. */
export function getOAuthApiService(): BaseOAuthService {
  if (service) return service;
  service = createService();
  // It can be taken off the service because it is an arrow function bound to it.
  const { toggleOauthTokenInvalid } = service;
  registerDevtools({ toggleOauthTokenInvalid });
  return service;
}

function createService(): BaseOAuthService {
  // The order decides: an app wins over the checks below, and an embedded page from another source
  // goes on to the later ones.
  if (IS_TOUCH) return new BridgeOAuthApiService();
  if (IS_EMBEDDED && getAppSource() === AppSource.EDVANO_EMBEDDED) return new EdvanoOAuthService();
  if (IS_BRALDEN_SUPERAPP) return new BraldenSuperappOAuthService();
  return new MailOAuth2ApiService();
}
