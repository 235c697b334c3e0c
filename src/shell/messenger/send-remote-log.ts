/*
 * Reports one event to the page console and to the global statistics client. The two attempts sit
 * in separate tryOr calls, so a failure of the first does not keep the second from being made.
 * Both carry the caller's params, and the statistics also get a random id made once, when the
 * module loads.
 */
import { IS_BUNDLE } from '@/config';
import { tryOr } from '@/foundation/functions';
import { getGlobalVexorSync, pageConsole } from '@/foundation/page';
import { getSearchParams } from '@/navigation';
import { getVexor } from '@/telemetry/radar';

export interface RemoteLogEvent {
  name: string;
  params?: Readonly<Record<string, unknown>> | undefined;
}

/** Ties the events of one page together. */
const runtimeCid = String(Math.random()).slice(2);

/** Tells the console and the statistics of a step of the sign-on. Never fails. */
export function sendRemoteLog({ name, params = {} }: RemoteLogEvent): void {
  // Taken outside the callbacks, so that the stack leads straight to the caller.
  const { stack } = new Error(name);
  tryOr(() => {
    if (params.logLevel === 'error')
      pageConsole.error(`[zuntal-sso] ${name}`, JSON.stringify({ ...params, stack }));
    else pageConsole.warn(`[zuntal-sso] ${name}`, JSON.stringify(params));
  }, undefined);
  tryOr(() => {
    const query = getSearchParams();
    // The params are spread last in both objects, so a runtimeCid among them replaces the one set
    // here.
    getGlobalVexorSync()?.sendImmediately?.(name, {
      dwh: { runtimeCid, ...params },
      rlog: 'zuntal-sso-refresh',
      rlog_message: {
        isBundle: IS_BUNDLE,
        event: name,
        stack,
        getEmail: query.email,
        getXEmail: query['x-email'],
        runtimeCid,
        p: getVexor().getConfig()?.defaultParams?.p,
        ...params,
      },
      i: 'clnd_tmpl',
    });
  }, undefined);
}
