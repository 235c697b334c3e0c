export { answerWorkerCanTalkCheck, createClientListener } from './client-listener';
export { createClientSender, type SendToClient } from './client-sender';
export { createWorkerSender } from './send-to-worker';
export { registerSwBox, swBoxClearCacheWhenActive } from './sw-box';
export { createSwBoxListener, createSwBoxSender, swBoxCacheUrls, swBoxTerminate } from './sw-box-messages';
export { createSwHealthChecker, getSwDebugInfo } from './sw-health-checker';
export { unregisterSwBox } from './unregister-sw-box';
export { type WithFallback, withSwHealthCheck } from './with-sw-health-check';
export { withUrlSearchParams } from './with-url-search-params';
export { SendToWorkerTimeoutError } from './worker-errors';
export { createWorkerHealthChecker } from './worker-health-checker';
export { createWorkerListener, type PageMessageHandler } from './worker-listener';
export {
  isWorkerMessage,
  makeErrorReply,
  type OutgoingMessage,
  SW_BOX_MESSAGES,
  type WorkerMessage,
} from './worker-message';
export { createWorkerPort } from './worker-port';
export { getWorkerPort, registerWorkerPort, rejectWorkerPort } from './worker-registry';
