/*
 * Builds the platform that ties the offline client to a real page: flags, network status, clock,
 * locks, worker calls, statistics and notices. The health check asks the same service that
 * database errors are reported to, so an error met by any user of this environment can change its
 * answer.
 */
import { reportQueriesUpdated } from '@/client/graphql';
import { networkStatus } from '@/client/network';
import { BUILD_VERSION, FOUNDATION_USE_BRIDGE_DB, OFFLINE_ATTACHES } from '@/config/constants';
import { listen } from '@/foundation/functions';
import { OfflineAttachesService } from '@/offline/attaches';
import { DatabaseHealthService, setHasRunningMutations, showSyncToast, unsentFlag } from '@/offline/status';
import { delegateToWorker, limitedSqlBridge } from '@/offline/workers';
import { sendBridgeLog } from '@/storage/bridge';
import { createLocalLocks, withWebLock } from '@/storage/db';
import { cleanLoggerBatch, TracerReporter } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { sleepOn, systemClock } from './clock';
import type { OfflinePlatform } from './offline-platform';
import { readOfflineSettings } from './offline-settings';

/** An app stops its web view before it closes it. Nothing runs there any more after that. */
const LONGEST_ENDING_MS = 500;

/**
 * Anything but hidden counts as visible. A page that is visible already resolves at once, without
 * waiting for an event.
 */
function whenVisible(): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (document.visibilityState === 'hidden') return;
      stopListening();
      resolve();
    };
    const stopListening = listen(document, 'visibilitychange', look);
    // Must follow the line before: look() uses stopListening, which is not initialised any
    // earlier.
    look();
  });
}

export function createPagePlatform(): OfflinePlatform {
  const health = DatabaseHealthService.get();
  return {
    settings: readOfflineSettings(),
    environment: {
      dbEngine: FOUNDATION_USE_BRIDGE_DB,
      sqlBridge: limitedSqlBridge,
      reportDatabaseError: (error) => health.handleDatabaseError(error),
      buildVersion: BUILD_VERSION,
      tracer: new TracerReporter(),
      sendMailBridgeLog: sendBridgeLog,
      loggerCleaner: cleanLoggerBatch,
    },
    networkStatus,
    clock: systemClock,
    // Without the platform's locks this page at least keeps order with itself.
    withLock: navigator.locks ? withWebLock : createLocalLocks(),
    unsentFlag,
    delegate: delegateToWorker,
    isDatabaseHealthy: () => health.isHealthy(),
    whenVisible,
    // A page that is stopped within these 500 ms never gets past the wait, so only one that stays
    // goes on.
    whenStaying: () => sleepOn(systemClock, LONGEST_ENDING_MS),
    sendStatistic: (name, params) => getVexor().send(name, params),
    showSyncNotice: showSyncToast,
    onQueriesUpdated: ({ reason }) => {
      // Other reasons, such as the offline-sync one for changes left in the queue, are not
      // reported.
      if (reason.type === 'online-resp') reportQueriesUpdated({ reason });
    },
    onRunningMutationsChange: setHasRunningMutations,
    scheduleSaveFromEvents: (events, reason) => {
      // Not awaited: keeping attachments does not hold up the sync that fetched the events.
      if (OFFLINE_ATTACHES) void OfflineAttachesService.get().scheduleSaveFromEvents(events, reason);
    },
  };
}
