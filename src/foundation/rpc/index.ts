export { mailapiBackend } from './backends/mailapi-backend';
export { createRestBackend } from './backends/rest-backend';
export { createRpc } from './create-rpc';
export { type OAuthState, oauthTokenHook } from './hooks/oauth-token-hook';
export { processingHook } from './hooks/processing-hook';
export { createRpcHook } from './hooks/rpc-hook';
export { isRpcResponse } from './rpc-response';
export type {
  RpcClient,
  RpcHook,
  RpcResponse,
} from './rpc-types';
/** @public */
export { addOpenapiTyping, addTyping, createOpenapiTyping, createTyping } from './typing';
