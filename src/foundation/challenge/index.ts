export { type ChallengeAnswer, type HttpClientAnswer, isChallenge429Response } from './challenge-answer';
export type { Challenge429Options, HostList } from './challenge-hosts';
export { challenge429Storage } from './challenge-storage';
export { createChallenge429Fetch } from './fetch-challenge';
export { type Challenge429Handlers, handleChallenge429 } from './handle-challenge';
export { type HttpClientChallenge429Options, installHttpClientChallenge429 } from './http-client-challenge';
export { getRequestHost, getUrlHost } from './request-host';
export { createChallenge429XhrHook, type OpenedXhr } from './xhr-challenge';
