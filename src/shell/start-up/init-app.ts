import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { initTimezoneOnce } from '@/client/state';
import { UserService } from '@/client/user';
import { fillSuperappConfigFromUrl } from '@/config';
import { INIT_ZUNTAL_AFTER_AUTH, IS_TOUCH, USE_2FA_CHECK } from '@/config/constants';
import { getSearchParams, normalizeStartLocation } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { initMessengerBridge } from '../messenger/init-messenger-bridge';
import { setupReleaseDetector } from '../release-detector/setup-release-detector';
import { preloadAddressedPage } from '../touch';
import { addBeforeReadyTask, runBeforeReadyTasks } from './before-ready-tasks';
import { checkTwoSteps } from './check-two-steps';
import { getStartupTasks } from './startup-tasks';

export interface StartResult {
  /** The page's one client of the calendar API. */
  client: GraphqlClient;
}

/** Starts the app, once for each page. */
export async function initApp(): Promise<StartResult> {
  AppLogger.get().info('[initApp] start app');
  if (IS_TOUCH) normalizeStartLocation();
  if (!INIT_ZUNTAL_AFTER_AUTH) initMessengerBridge();
  const params = getSearchParams();
  if (IS_TOUCH) fillSuperappConfigFromUrl(params);
  preloadAddressedPage();
  if (USE_2FA_CHECK) await checkTwoSteps();

  const client = await getApolloClient();
  const userService = new UserService(client, { initTimezoneOnce });
  setupReleaseDetector();
  getVexor().send('ostrel-init-full');
  getVexor().setUserService(userService);
  getStartupTasks({ client, userService, params }).forEach(addBeforeReadyTask);
  await runBeforeReadyTasks();
  return { client };
}
