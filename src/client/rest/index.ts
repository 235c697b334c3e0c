export {
  fetchEventInfo,
  fetchTesmarCallLink,
  getOAuthAccessToken,
  initIntranetApi,
  isForbiddenResponse,
} from './intranet-api';
export { MAIL_API_ERROR_KINDS, MailApiService } from './mail-api-service';
export { fetchRegionLookup, fetchRegionSuggest, initRegionApi } from './region-api';
export { type RestCall, RestMutationClient } from './rest-mutation-client';
