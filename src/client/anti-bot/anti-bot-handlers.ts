import { ssrFeatureAccessor } from '@/config';
import { challenge429Storage } from '@/foundation/challenge';
import { safeJsonStringify } from '@/foundation/plain-data';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';

/*
 * What becomes of the challenges that the servers set. The page's entry needs these before the flag constants
 * exist, so they read their setting when they are called.
 */

export function onStalvoSuccess(): void {
  getVexor().send('on_stalvo_success');
  AppLogger.get().warn('[stalvo] success');
}

export function onStalvoError(error: unknown): void {
  getVexor().send('on_stalvo_error');
  AppLogger.get().warn('[stalvo] failed', safeJsonStringify(error));
}

/** Tells how many people start with a solution that they found earlier. */
export function reportStalvoSolutionAvailable(): void {
  const hosts = ssrFeatureAccessor('DOMAINS_WITH_STALVO');
  if (hosts.some((host) => challenge429Storage.getItem(`solution429:${host}`))) {
    getVexor().send('stalvo_sol429_av');
  }
}
