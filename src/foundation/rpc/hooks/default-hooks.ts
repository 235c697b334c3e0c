import type { RpcHook } from '../rpc-types';
import { type MailapiTokenHookOptions, mailapiTokenHook } from './mailapi-token-hook';
import { type NoSDCHookOptions, noSDCHook } from './no-sdc-hook';
import { type ProcessingHookOptions, processingHook } from './processing-hook';

/** Options of the default hooks, each under the hook's id. */
export interface DefaultRpcHookOptions {
  'universal/processing'?: Partial<ProcessingHookOptions>;
  'universal/nosdc'?: Partial<NoSDCHookOptions>;
  'mailapi/token'?: Partial<MailapiTokenHookOptions>;
}

export function initDefaultRpcHooks(options: DefaultRpcHookOptions = {}): RpcHook[] {
  return [
    processingHook(options['universal/processing']),
    noSDCHook(options['universal/nosdc']),
    mailapiTokenHook(options['mailapi/token']),
  ];
}
