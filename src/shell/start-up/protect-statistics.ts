/*
 * Hands the statistics client on the page two replacements for sending requests, one for XHR and
 * one for fetch. Both are built from the same options, so they cover the same domains and report
 * to the same handlers.
 */
import { onStalvoError, onStalvoSuccess } from '@/client/anti-bot';
import { IS_BUNDLE } from '@/config';
import { DOMAINS_WITH_STALVO, SKIP_HITS_PROTECTION } from '@/config/constants';
import { createChallenge429Fetch, createChallenge429XhrHook } from '@/foundation/challenge';
import { hasKey, isFunction } from '@/foundation/guards';
import { getGlobalVexorSync } from '@/foundation/page';

/** The radar client sends its statistics by itself: it too must be able to answer the servers' challenges. */
export function protectStatistics(): void {
  const vexor = getGlobalVexorSync();
  if (!IS_BUNDLE || SKIP_HITS_PROTECTION) return;
  // The client may be absent or have no such method. It then goes on sending in its own way.
  if (!hasKey(vexor, 'setQueueConfig') || !isFunction(vexor.setQueueConfig)) return;
  const options = {
    corsDomainsWithStalvo: DOMAINS_WITH_STALVO,
    onSuccess: onStalvoSuccess,
    onFail: onStalvoError,
  };
  vexor.setQueueConfig({
    stalvoXHRInterceptor: createChallenge429XhrHook(options),
    stalvoPatchedFetch: createChallenge429Fetch(options),
  });
}
