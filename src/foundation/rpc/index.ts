export { HTTP_CODE_MAP, HTTP_STATUS_MAP } from '../request/http-codes';
export { parseQueryString, stringify } from '../request/query-string';
export { type BackendFactory, type BackendOptions, createBackend } from './backends/create-backend';
export { createLegacyRpc, type LegacyRpc } from './backends/legacy-rpc';
export { createMailapiBackend, mailapiBackend, serializeDataByField } from './backends/mailapi-backend';
export { isMailAPIResponse } from './backends/parse-answer';
export { createRestBackend, type RestBackend } from './backends/rest-backend';
export { createRpc, type RpcOptions } from './create-rpc';
export { type DefaultRpcHookOptions, initDefaultRpcHooks } from './hooks/default-hooks';
export { mailapiTokenHook } from './hooks/mailapi-token-hook';
export { noSDCHook } from './hooks/no-sdc-hook';
export { type OAuthProvider, type OAuthState, oauthTokenHook } from './hooks/oauth-token-hook';
export { processingHook } from './hooks/processing-hook';
export { createRpcHook, type RpcHookConstructor, replaceRequestData } from './hooks/rpc-hook';
export type { ProxyRule } from './proxy-rules';
export { createRequest, mergeRequestData, mergeRequestHeaders } from './rpc-request';
export { isRpcResponse } from './rpc-response';
export type {
  RpcAnswer,
  RpcBackend,
  RpcClient,
  RpcHook,
  RpcMock,
  RpcRequest,
  RpcRequestInit,
  RpcResponse,
} from './rpc-types';
export { createRpcScopeLogger, type RpcScopeLogger, rpcScopeLogger } from './scope-logger';
export { addOpenapiTyping, addTyping, createOpenapiTyping, createTyping } from './typing';
