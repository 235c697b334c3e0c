import { hasKey, isNumber } from '@/foundation/guards';
import { HTTP_CODE_MAP } from '../request/http-codes';
import type { RpcAnswer, RpcResponse } from './rpc-types';

export function toRpcResponse(answer: RpcAnswer): RpcResponse {
  const { status } = answer;
  return {
    ...answer,
    raw: answer,
    isOK: status >= 200 && status < 300,
    is: (name) => HTTP_CODE_MAP[status] === name,
  };
}

/** Tells the server's refusal, which a failed call gives as its reason, from a transport error. */
export function isRpcResponse(value: unknown, status?: number): value is RpcResponse {
  if (!hasKey(value, 'raw') || !hasKey(value, 'status') || !isNumber(value.status)) return false;
  return status === undefined || value.status === status;
}
