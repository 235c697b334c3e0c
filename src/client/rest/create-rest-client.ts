import {
  addChallengeInterceptors,
  addKeeperInterceptors,
  addLoggerInterceptors,
  addNetworkStatusInterceptor,
  addRequestRemovalInterceptor,
} from '@/client/http';
import { createRestBackend, createRpc, processingHook, type RpcClient, type RpcHook } from '@/foundation/rpc';

/** The client of one plain REST API. */
export function createRestClient(baseUrl: string, hooks: readonly RpcHook[] = []): RpcClient {
  const backend = createRestBackend({ timeout: 0 })({ baseUrl, verbose: true });
  const { httpClientInstance } = backend;
  addLoggerInterceptors(httpClientInstance);
  // Before the challenge, which sends the request again: that one is timed on its own, and must not count twice.
  addKeeperInterceptors(httpClientInstance);
  addChallengeInterceptors(httpClientInstance);
  addNetworkStatusInterceptor(httpClientInstance);
  addRequestRemovalInterceptor(httpClientInstance);
  return createRpc(backend, { hooks: [processingHook({ retryAfter: 2000 }), ...hooks] });
}
