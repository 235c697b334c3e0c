import { networkStatus } from '@/client/network';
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
import { getGlobalVexorSync } from '@/foundation/page';
import { exposeDataLayer } from '@/foundation/request';
import { patchHistoryForHashRouting } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { setupVexorService } from '@/telemetry/radar';
import { logStatistics } from './log-statistics';
import { protectStatistics } from './protect-statistics';
import { setUpAppLogger } from './set-up-app-logger';

/** Puts in place what the whole page relies on. Comes before the start, which logs, counts and reads the address. */
export function preparePage(): void {
  setUpAppLogger();
  const bridge = MailCoreBridge.setUp({
    useTesmarBridge: USE_TESMAR_BRIDGE,
    isTouch: IS_TOUCH,
    appSource: getAppSource() ?? '',
    registerDevtools,
  });
  setupVexorService({
    getEmail: getCurrentUserEmail,
    sendAnalyticEvent: (name, params) => bridge.sendAnalyticEvent(name, params),
    failureUrl: RADAR_STAT_UPDATE_URL,
  });
  protectStatistics();
  logStatistics();
  exposeDataLayer();
  networkStatus.start();
  if (IS_TOUCH && HISTORY_PATCH_ENABLED) patchHistoryForHashRouting();
  setDateLibraryDefaults();
  // Read now: the router will change the address.
  consumeSharedStatusParam();
  if (!TIMEZONES_SUPPORTED) getGlobalVexorSync()?.send('tz-not-sprtd');
}
