import { PORTAL_URL } from '@/config/constants';
import { createOpenPromise } from '@/foundation/async';
import type { RpcClient, RpcResponse } from '@/foundation/rpc';
import { createRestClient } from './create-rest-client';

const client = createOpenPromise<RpcClient>();

/** Calls made before start-up came here wait for it. */
export function initRegionApi(): void {
  client.resolve(createRestClient(PORTAL_URL));
}

/** Looks for regions by name, as in { q: "Мос" }. */
export async function fetchRegionSuggest(query?: Record<string, unknown>): Promise<RpcResponse> {
  return (await client.promise).get('RegionSuggest', query);
}

export async function fetchRegionLookup(ids: readonly (string | number)[]): Promise<RpcResponse> {
  return (await client.promise).get(`RegionLookup?ids=[${ids.join(',')}]`);
}
