/*
 * Builds a REST backend for one base URL, adds the shared interceptors to its HTTP client, and
 * lists processingHook before the caller's hooks.
 */
import { addRestInterceptors } from '@/client/http';
import { createRestBackend, createRpc, processingHook, type RpcClient, type RpcHook } from '@/foundation/rpc';

/** The client of one plain REST API. */
export function createRestClient(baseUrl: string, hooks: readonly RpcHook[] = []): RpcClient {
  const backend = createRestBackend({ timeout: 0 })({ baseUrl, verbose: true });
  addRestInterceptors(backend.httpClientInstance);
  return createRpc(backend, { hooks: [processingHook({ retryAfter: 2000 }), ...hooks] });
}
