import { pageConsole } from '@/foundation/page';
import { type DefaultRpcHookOptions, initDefaultRpcHooks } from './hooks/default-hooks';
import { applyProxyRules, type ProxyRule } from './proxy-rules';
import { createRequest, mergeRequestData, mergeRequestHeaders } from './rpc-request';
import { toRpcResponse } from './rpc-response';
import type {
  RpcAnswer,
  RpcBackend,
  RpcCall,
  RpcClient,
  RpcData,
  RpcHook,
  RpcPath,
  RpcRequest,
  RpcRequestInit,
  RpcResponse,
} from './rpc-types';
import { type RpcScopeLogger, rpcScopeLogger } from './scope-logger';

export interface RpcOptions extends DefaultRpcHookOptions {
  logger?: RpcScopeLogger;
  proxy?: readonly ProxyRule[];
  /** Goes with every request, below its own data. */
  extraData?: RpcData;
  extraHeaders?: Record<string, string>;
  /** Without them the default hooks are made, with the options that stand here under their ids. */
  hooks?: readonly RpcHook[];
}

interface CallPlan {
  method: string;
  path: RpcPath;
  data?: RpcData;
  extra?: RpcRequestInit;
}

/** Makes the client of one API: the backend sends and reads, the hooks change what passes. */
export function createRpc<Raw>(backend: RpcBackend<Raw>, options: RpcOptions = {}): RpcClient {
  const { proxy = [], extraData, extraHeaders } = options;
  const logger = (options.logger ?? rpcScopeLogger).scope('RPC');
  const hooks: RpcHook[] = [...(options.hooks ?? initDefaultRpcHooks(options))];
  if (hooks.length === 0) pageConsole.warn('RPC Hooks not configured, use initDefaultRpcHooks');

  function url(path?: RpcPath, data?: RpcData, method?: string, baseUrl?: string): string {
    const target = path && applyProxyRules(proxy, path, { method, data });
    return backend.url(target, data, baseUrl);
  }

  function buildRequest({ method, path, data, extra }: CallPlan): RpcRequest {
    return createRequest({
      ...extra,
      url: url(path, data, method, extra?.baseUrl),
      method,
      data: mergeRequestData(extraData, extra?.data, data),
      headers: mergeRequestHeaders(extraHeaders, extra?.headers),
    });
  }

  async function exchange(plan: CallPlan, log: RpcScopeLogger): Promise<RpcAnswer> {
    let request = buildRequest(plan);
    for (const hook of hooks) request = (await hook.pre?.(request, client)) ?? request;
    const prepared = backend.prepareRequest(request);
    log.add('send', prepared);
    const raw = await backend.request(prepared);
    prepared.duration = Date.now() - request.startTime;
    request.duration = prepared.duration;
    let answer = backend.parseResponse(raw, prepared);
    for (const hook of hooks) answer = (await hook.post?.(answer, prepared, client)) ?? answer;
    return answer;
  }

  async function run(plan: CallPlan): Promise<RpcResponse> {
    const log = logger.scope('call', { path: plan.path, data: plan.data, extra: plan.extra }).open();
    try {
      const response = toRpcResponse(await exchange(plan, log));
      log.add('response:', response);
      if (!response.isOK) throw response;
      return response;
    } finally {
      log.close();
    }
  }

  function createCall(method: string): RpcCall {
    return (path, data, extra) => run({ method: extra?.method ?? method, path, data, extra });
  }

  const client: RpcClient = {
    get: createCall('GET'),
    post: createCall('POST'),
    call: createCall('POST'),
    put: createCall('PUT'),
    delete: createCall('DELETE'),
    async retry(request) {
      return (await client.call(request.url, request.data, request)).raw;
    },
    url,
    addMock(path, mock) {
      if (!backend.addMock) throw new Error("[rpc] Backend 'addMock' not implemented");
      backend.addMock(path, mock);
    },
    clearMocks() {
      if (!backend.clearMocks) throw new Error("[rpc] Backend 'clearMocks' not implemented");
      backend.clearMocks();
    },
    addHook(hook) {
      hooks.push(hook);
    },
  };
  return client;
}
