export { challenge429Storage } from './challenge-storage';
export { createChallenge429Fetch } from './fetch-challenge';
export { handleChallenge429 } from './handle-challenge';
export { installHttpClientChallenge429 } from './http-client-challenge';
export { createChallenge429XhrHook, type OpenedXhr } from './xhr-challenge';
