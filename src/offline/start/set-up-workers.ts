/*
 * Brings up the page's two workers as the flags allow: the service worker is registered, or
 * unregistered where offline mode is off, and the offline worker is started beside it. Whatever
 * talks to a worker is imported on demand, also for the devtools and the log cleaner. Failures of
 * the start end in the logger.
 */
import { getAppSource, isServiceWorkerSupported } from '@/config';
import {
  FOUNDATION_EXEC,
  FOUNDATION_USE_BRIDGE_DB,
  SW_FORCE_RESET_CACHE_ON_ACTIVATE,
  SW_LOGS,
  SW_OFFLINE_MODE_ENABLED,
  SW_VERSION,
  WW_ENABLED,
} from '@/config/constants';
import { registerDevtools } from '@/config/devtools';
import { compactParams } from '@/foundation/links';
import { coreLoggerDispatchKnownError, coreLoggerDispatchSelfError } from '@/foundation/page';
import { unregisterSwBox } from '@/storage/workers';
import type { BatchCleaner } from '@/telemetry/logger';

/** Only a page that has a worker loads what talks to it. */
function loadWorkers() {
  return import('@/offline/workers');
}

/**
 * The flags travel in the query, so a changed flag or version gives another script URL.
 * Registering and unregistering both take the URL from here.
 */
function getServiceWorkerUrl(): string {
  const params = compactParams({
    'db-engine': FOUNDATION_USE_BRIDGE_DB,
    source: getAppSource(),
    'sw-logs': SW_LOGS ? '1' : undefined,
    v: SW_VERSION || undefined,
    force: SW_FORCE_RESET_CACHE_ON_ACTIVATE ? '1' : undefined,
  });
  return `/offline-sw.js?${new URLSearchParams(params)}`;
}

async function unregisterOfflineServiceWorker(): Promise<void> {
  try {
    await unregisterSwBox(getServiceWorkerUrl());
  } catch (error) {
    // Caught here, so the caller's own catch reports only the stage 'register'.
    coreLoggerDispatchKnownError('osw', error, { stage: 'unregister' });
  }
}

async function setupServiceWorker(): Promise<void> {
  if (!isServiceWorkerSupported()) return;
  // A worker outlives the page that registered it, so switching the mode off has to remove it.
  if (!SW_OFFLINE_MODE_ENABLED) return unregisterOfflineServiceWorker();
  await (await loadWorkers()).registerOfflineServiceWorker(getServiceWorkerUrl());
}

async function setupOfflineWorker(): Promise<void> {
  if (WW_ENABLED) await (await loadWorkers()).startOfflineWorker();
}

/** Once for each page. Nothing waits for it. */
export function setUpWorkers(): void {
  registerDevtools({
    terminateSw: async () => (await loadWorkers()).swBoxTerminate(),
    unregisterSw: unregisterOfflineServiceWorker,
  });
  // Two separate chains: when one worker fails, the other still starts.
  setupServiceWorker().catch((error: unknown) =>
    coreLoggerDispatchKnownError('osw', error, { stage: 'register' }),
  );
  setupOfflineWorker().catch((error: unknown) => coreLoggerDispatchSelfError('ww', error));
}

/** Nothing where the page has no worker to clean its log. */
export function getWorkerLogCleaner(): BatchCleaner | undefined {
  if (FOUNDATION_EXEC === 'main') return undefined;
  return async (entries) => (await loadWorkers()).cleanLogsInWorker(entries);
}
