import { createUuid } from '@/foundation/ids';
import { parseQueryString } from '../request/query-string';
import type { RpcData, RpcRequest, RpcRequestInit } from './rpc-types';

export function createRequest(init: RpcRequestInit = {}): RpcRequest {
  return {
    id: createUuid(),
    url: '/',
    method: 'POST',
    headers: {},
    withCredentials: false,
    withoutRequestId: false,
    responseType: 'json',
    ...init,
    data: parseQueryString(init.data),
    startTime: Date.now(),
    duration: 0,
  };
}

/** Later parts win. */
export function mergeRequestHeaders(
  ...parts: (Record<string, string> | null | undefined)[]
): Record<string, string> {
  return Object.assign({}, ...parts);
}

/** Later parts win; texts are read as queries. */
export function mergeRequestData(...parts: (RpcData | undefined)[]): Record<string, unknown> {
  return Object.assign({}, ...parts.map(parseQueryString));
}
