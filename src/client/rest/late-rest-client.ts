import { createOpenPromise } from '@/foundation/async';
import type { RpcClient, RpcHook } from '@/foundation/rpc';

interface LateRestClient {
  init: (baseUrl: string, hooks?: readonly RpcHook[]) => void;
  /** Calls made before start-up came to `init` wait for it. */
  get: () => Promise<RpcClient>;
}

/** A client whose code is loaded for its first call: the first screen makes none. */
export function createLateRestClient(): LateRestClient {
  const settings = createOpenPromise<Parameters<LateRestClient['init']>>();
  let client: RpcClient | undefined;
  return {
    init: (...given) => settings.resolve(given),
    async get() {
      const [{ createRestClient }, given] = await Promise.all([
        import('./create-rest-client'),
        settings.promise,
      ]);
      client ??= createRestClient(...given);
      return client;
    },
  };
}
