import { getOAuthApiService } from '@/client/auth';
import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { initTimezoneOnce } from '@/client/models';
import { plannerChoice, UserService } from '@/client/user';
import { fillSuperappConfigFromUrl, superappConfig } from '@/config';
import { EXTERNAL_AUTH, INIT_ZUNTAL_AFTER_AUTH, IS_TOUCH, USE_2FA_CHECK } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { getSearchParams, normalizeStartLocation } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { hiddenCalendarUids, publicCalendarsPromoClosed } from '@/ui/state';
import { initMessengerBridge } from '../messenger/init-messenger-bridge';
import { setupReleaseDetector } from '../release-detector/setup-release-detector';
import { preloadAddressedPage } from '../touch';
import { addBeforeReadyTask, runBeforeReadyTasks } from './before-ready-tasks';
import { fetchFirstEvents } from './fetch-first-events';
import { getStartupTasks } from './startup-tasks';
import { loadViewModeFromStorage } from './stored-state/view-mode';

export interface StartResult {
  /** The page's one client of the calendar API. */
  client: GraphqlClient;
}

/** The start-up tasks wait for these. The native store answers them together with the first question, or as much later. */
function readAheadOfTasks(): void {
  for (const choice of [publicCalendarsPromoClosed, hiddenCalendarUids, plannerChoice])
    choice.read().catch(noop);
}

/** Starts the app, once for each page. */
export async function initApp(): Promise<StartResult> {
  AppLogger.get().info('[initApp] start app');
  if (IS_TOUCH) normalizeStartLocation();
  if (!INIT_ZUNTAL_AFTER_AUTH) initMessengerBridge();
  const params = getSearchParams();
  if (IS_TOUCH) fillSuperappConfigFromUrl(params);
  preloadAddressedPage();
  // Asked for with the first request, the token would come only after the page has been drawn.
  if (EXTERNAL_AUTH && superappConfig.SUPERAPP_NETWORK_ENABLED) getOAuthApiService().fetchToken().catch(noop);
  if (USE_2FA_CHECK) await import('./check-two-steps').then((code) => code.checkTwoSteps(), noop);

  const viewMode = loadViewModeFromStorage();
  readAheadOfTasks();
  const [client] = await Promise.all([getApolloClient(), viewMode]);
  const firstEvents = fetchFirstEvents(client);
  const userService = new UserService(client, { initTimezoneOnce });
  setupReleaseDetector();
  getVexor().send('ostrel-init-full');
  getVexor().setUserService(userService);
  getStartupTasks({ client, userService, params, viewMode }).forEach(addBeforeReadyTask);
  await runBeforeReadyTasks();
  await firstEvents;
  return { client };
}
