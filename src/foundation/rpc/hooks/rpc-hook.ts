import type { RpcHook, RpcRequest } from '../rpc-types';
import { type RpcScopeLogger, rpcScopeLogger } from '../scope-logger';

/** Makes an instance for one client; written as text it is its id. */
export interface RpcHookConstructor<O extends object> {
  (options?: Partial<O>): RpcHook & { readonly options: O };
  readonly id: string;
}

export type RpcHookStages = Pick<RpcHook, 'pre' | 'post'>;

/** `factory` gets the defaults with the given options over them; the instance keeps that record. */
export function createRpcHook<O extends object>(
  id: string,
  defaults: O,
  factory: (options: O, log: RpcScopeLogger) => RpcHookStages,
): RpcHookConstructor<O> {
  function create(given?: Partial<O>): RpcHook & { readonly options: O } {
    const options: O = { ...defaults, ...given };
    const log = rpcScopeLogger.scope(id, { id, options });
    return { id, options, ...factory(options, log) };
  }
  return Object.assign(create, { id, toString: () => id });
}

/** Writes a value that the hook renewed over the one that the request came with. */
export function replaceRequestData(
  options: object,
  data: Record<string, unknown>,
  field: string,
  log: RpcScopeLogger,
): void {
  const value: unknown = Reflect.get(options, field);
  if (!value) return;
  const old = data[field];
  if (old && old !== value) log.add(`${WARNING_MARK}req.data.${field} replaced`);
  data[field] = value;
}

export const WARNING_MARK = '\u26a0\ufe0f  ';
export const INFO_MARK = '\u2139\ufe0f  ';

/** A server that refuses every renewed credential would otherwise be asked without end. */
const MAX_RENEWALS_PER_CALL = 5;

/** Counts on the request itself, which keeps its members when it is sent again; false when it is enough. */
export function countRenewal(request: RpcRequest): boolean {
  const count = typeof request.renewalCount === 'number' ? request.renewalCount : 0;
  request.renewalCount = count + 1;
  return count < MAX_RENEWALS_PER_CALL;
}
