import { PORTAL_URL } from '@/config/constants';
import type { RpcResponse } from '@/foundation/rpc';
import { createLateRestClient } from './late-rest-client';

const client = createLateRestClient();

/** Calls made before start-up came here wait for it. */
export function initRegionApi(): void {
  client.init(PORTAL_URL);
}

/** Looks for regions by name, as in { q: "Мос" }. */
export async function fetchRegionSuggest(query?: Record<string, unknown>): Promise<RpcResponse> {
  return (await client.get()).get('RegionSuggest', query);
}

export async function fetchRegionLookup(ids: readonly (string | number)[]): Promise<RpcResponse> {
  return (await client.get()).get(`RegionLookup?ids=[${ids.join(',')}]`);
}
