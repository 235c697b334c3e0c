import { toError } from '@/foundation/errors';
import { tryOr } from '@/foundation/functions';
import { getMember, isObject, isString } from '@/foundation/guards';
import { getPageGlobal, type VexorClient } from '@/foundation/page';
import { initTracerSdk, TRACER_META_PREFIX, type TracerConfig } from './init-tracer-sdk';
import { getTracerInstance } from './page-record';
import { TracerSDK } from './tracer-sdk';

/** The first of the members that has a value. */
function findMember(value: unknown, ...names: string[]): unknown {
  return names.map((name) => getMember(value, name)).find(Boolean);
}

/** What the native side has injected: features that describe the page, and who is signed in. */
function readInjected(): { features: Record<string, unknown>; email?: string } {
  const app = getPageGlobal('__INJECTED_APP_CONFIG__');
  const ostrel = findMember(app, 'ostrel');
  const remote =
    findMember(getPageGlobal('__INJECTED_OSTREL__'), 'config', 'Config') ??
    findMember(ostrel, 'config', 'Config') ??
    ostrel;
  const entries = isObject(remote) ? Object.entries(remote) : [];
  const email = findMember(findMember(app, 'config'), 'userEmail') ?? findMember(app, 'userEmail');
  return {
    features: Object.fromEntries(
      entries.filter(([name]) => name.startsWith(TRACER_META_PREFIX)).map(([name, data]) => [name, { data }]),
    ),
    email: isString(email) ? email : undefined,
  };
}

/** Starts the page's tracer. A failure is counted and leaves the page without reports, not without a calendar. */
export function initTracer(config: TracerConfig, vexor: Pick<VexorClient, 'send'> | null): void {
  try {
    const { features: injected, email } = tryOr(readInjected, { features: {}, email: undefined });
    const features = { ...config.features, list: { ...config.features?.list, ...injected } };
    initTracerSdk({ ...config, features, user: email || config.user }, { TracerSDK, vexor, features });
    Object.assign(globalThis, {
      __korvalo_core_parvo_get_tracer_modules__: () => getTracerInstance().modules,
    });
  } catch (error) {
    const { message, stack } = toError(error);
    vexor?.send('tracer-init', { rlog: 'pk-init-fail', rlog_message: { error: { message, stack } } });
  }
}
