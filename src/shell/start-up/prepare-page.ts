/*
 * Sets up the log, the native bridge, the statistics, the links, the network status and the dates
 * in one synchronous run, so whatever starts afterwards finds them ready. The order carries
 * dependencies: the statistics send events through the bridge, and the address has to be read
 * while it is still the one the page was opened with. The data layer for inspection is a separate
 * matter, loaded once the page is idle.
 */
import { setupOutsideClients } from '@/client/auth';
import { followNetworkStatus, networkStatus } from '@/client/network';
import { consumeSharedStatusParam } from '@/client/page';
import { getCurrentUserEmail } from '@/client/user';
import { getAppSource } from '@/config';
import {
  HISTORY_PATCH_ENABLED,
  IS_TOUCH,
  RADAR_STAT_UPDATE_URL,
  TIMEZONES_SUPPORTED,
  USE_TESMAR_BRIDGE,
} from '@/config/constants';
import { setDateLibraryDefaults } from '@/config/date-texts';
import { registerDevtools } from '@/config/devtools';
import { runWhenIdle } from '@/foundation/async';
import { defineErrorJson } from '@/foundation/errors';
import { stayOnPage } from '@/foundation/links';
import { getGlobalVexorSync, pageConsole } from '@/foundation/page';
import { patchHistoryForHashRouting } from '@/navigation';
import { setupForcedOffline } from '@/offline';
import { MailCoreBridge, zuntalBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { setupVexorService } from '@/telemetry/radar';
import { openLink } from '@/ui/links';
import { connectMessenger } from '../messenger/connect-messenger';
import { enableVexorDebugLog } from './enable-vexor-debug-log';
import { createLazyLoginSdk } from './engagement/lazy-login-sdk';
import { protectStatistics } from './protect-statistics';
import { setUpAppLogger } from './set-up-app-logger';

/** Puts in place what the whole page relies on. Comes before the start, which logs, counts and reads the address. */
export function preparePage(): void {
  setUpAppLogger();
  // Has to exist before the statistics service below, which holds on to this bridge for its
  // analytic events.
  const bridge = MailCoreBridge.setUp({
    useTesmarBridge: USE_TESMAR_BRIDGE,
    isTouch: IS_TOUCH,
    appSource: getAppSource() ?? '',
    registerDevtools,
  });
  setupVexorService({
    getEmail: getCurrentUserEmail,
    // Wrapped in a function so that the method is called on the bridge and keeps its `this`.
    sendAnalyticEvent: (name, params) => bridge.sendAnalyticEvent(name, params),
    failureUrl: RADAR_STAT_UPDATE_URL,
  });
  // Looks for the statistics client on the page once and does not wait for it: if it is absent at
  // this moment, its requests stay as they are.
  protectStatistics();
  enableVexorDebugLog();
  defineErrorJson();
  connectMessenger();
  // The touch build has its tokens from the native app.
  if (!IS_TOUCH) setupOutsideClients({ loginSdk: createLazyLoginSdk() });
  // The second function hears of addresses that are refused, and they end up in the log as
  // warnings.
  stayOnPage(openLink, (address) => AppLogger.get().warn('[stayOnPage] another site refused', { address }));
  networkStatus.start({ messengerBridge: zuntalBridge, setupForcedOffline });
  followNetworkStatus();
  if (IS_TOUCH && HISTORY_PATCH_ENABLED) patchHistoryForHashRouting();
  setDateLibraryDefaults();
  // Read now: the router will change the address.
  consumeSharedStatusParam();
  // Counted only if the client is already on the page; otherwise this count is simply dropped.
  if (!TIMEZONES_SUPPORTED) getGlobalVexorSync()?.send('tz-not-sprtd');
}

/** For whoever inspects the page; the calendar does not depend on them. */
export function exposeInspectionTools(): void {
  // A chunk that does not load ends as a warning in the console rather than as an unhandled
  // rejection.
  runWhenIdle(async () => (await import('./inspection-tools')).exposeDataLayer()).catch((error: unknown) =>
    pageConsole.warn(error),
  );
}
