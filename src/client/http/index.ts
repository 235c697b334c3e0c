export {
  API_ERROR_STATUS,
  getErrorStatus,
  getRefusalType,
  getResponseStatus,
  isClientErrorStatus,
  isRefusalStatus,
  isServerAway,
  isServerError,
  isServerErrorStatus,
  isTransportFailure,
} from './api-error-status';
export {
  API_PREFIXES,
  IS_OAUTH_REST_FLAG,
  IS_SERVER_FIRST_FLAG,
  REST_PROXY_PREFIXES,
} from './api-names';
export { addRestInterceptors, getHttpInstances } from './http-instances';
export {
  addChallengeInterceptors,
  addKeeperGraphqlInterceptors,
  addKeeperInterceptors,
  addLoggerInterceptors,
  addNetworkStatusInterceptor,
  addRequestRemovalInterceptor,
} from './interceptors';
export { isOfflineResponse, OFFLINE_REQUEST_ID_HEADER } from './offline-response';
export { getRestProxy, type RestProxyResult } from './rest-proxy';
export { isWrittenSince, noteServerTime } from './server-clock';
export { limitSideQuestions } from './side-questions';
export { addSilenceLimit, isSilence } from './silence-limit';
