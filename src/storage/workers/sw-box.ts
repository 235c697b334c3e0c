/*
 * Brings a page's service worker into use: the configuration is stored before registration, sent
 * to a worker that already controls the page, and only then is the wrapper handed to those who
 * wait for it. A failure at an awaited step ends as one WorkerUnavailableError for the waiters,
 * onError and the caller.
 */
import { once } from 'es-toolkit';
import { getActiveWorker, rejectActiveWorker, resolveActiveWorker } from '@/config';
import { noop } from '@/foundation/functions';
import { SwBoxConfigStore, type SwGlobalConfig } from './sw-box-config-store';
import {
  answerGlobalConfigRequests,
  sendGlobalConfig,
  swBoxClearCache,
  swBoxTabCanTalk,
} from './sw-box-messages';
import { isControlled, SwWrapper } from './sw-wrapper';
import { WorkerUnavailableError } from './worker-errors';

export interface SwBoxOptions {
  config?: SwGlobalConfig;
  /** The place to listen for the worker's requests, so that none is missed. */
  beforeRegister?: (wrapper: SwWrapper) => unknown;
  beforeResolve?: (wrapper: SwWrapper) => unknown;
  onError?: (error: unknown) => void;
  immediate?: boolean;
  features?: { tabCanTalk?: boolean };
}

/** Registers the service worker, and lets everybody go on who waits for it. */
export async function registerSwBox(scriptUrl: string, options: SwBoxOptions = {}): Promise<SwWrapper> {
  const { config, beforeRegister, beforeResolve, onError = noop, immediate, features } = options;
  // An empty object counts as no configuration: it is neither stored nor sent.
  const hasConfig = config !== undefined && Object.keys(config).length > 0;
  try {
    const wrapper = new SwWrapper(scriptUrl, { updateViaCache: 'none' });
    await beforeRegister?.(wrapper);
    if (hasConfig) await SwBoxConfigStore.get().setGlobalConfig(config);
    // Not awaited: a failure to listen goes to onError and the registration carries on.
    answerGlobalConfigRequests(config, wrapper).catch(onError);
    await wrapper.register({ immediate });
    if (hasConfig && isControlled()) await sendGlobalConfig(config, wrapper);
    await beforeResolve?.(wrapper);
    resolveActiveWorker(wrapper);
    // Not awaited, because a page may stay uncontrolled for long and the caller should not wait
    // for that.
    if (features?.tabCanTalk) wrapper.controlling.then(() => swBoxTabCanTalk(wrapper)).catch(onError);
    return wrapper;
  } catch (cause) {
    const error = new WorkerUnavailableError(cause);
    rejectActiveWorker(error);
    onError(error);
    throw error;
  }
}

/** Once for each page; later calls get the first one's result. */
export const swBoxClearCacheWhenActive = once(async (cacheNames: readonly string[]) => {
  // Two waits: the inner one for a registered worker, the outer one for its activation.
  await (await getActiveWorker()).active;
  return swBoxClearCache(cacheNames);
});
