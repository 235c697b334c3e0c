import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { initIntranetApi, initRegionApi } from '@/client/rest';
import { UserService } from '@/client/user';
import { fillSuperappConfigFromUrl } from '@/config';
import { IS_TOUCH, USE_2FA_CHECK } from '@/config/constants';
import { getSearchParams, normalizeStartLocation } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { addBeforeReadyTask, runBeforeReadyTasks, type StartupTask } from './before-ready-tasks';
import { checkTwoSteps } from './check-two-steps';
import { loadUser } from './load-user';

export interface StartResult {
  /** The page's one client of the calendar API. */
  client: GraphqlClient;
}

/** Starts the app, once for each page. */
export async function initApp(): Promise<StartResult> {
  AppLogger.get().info('[initApp] start app');
  if (IS_TOUCH) normalizeStartLocation();
  const params = getSearchParams();
  if (IS_TOUCH) fillSuperappConfigFromUrl(params);
  if (USE_2FA_CHECK) await checkTwoSteps();

  const client = await getApolloClient();
  const userService = new UserService(client);
  getVexor().send('ostrel-init-full');
  getVexor().setUserService(userService);
  getStartupTasks(userService, params).forEach(addBeforeReadyTask);
  await runBeforeReadyTasks();
  return { client };
}

/** In the order in which they begin. */
function getStartupTasks(userService: UserService, params: Record<string, string>): StartupTask[] {
  return [
    { name: 'daro-reza-bridge-init', fn: () => MailCoreBridge.get().initializeApp() },
    {
      name: 'rpc',
      fn: () => {
        initRegionApi();
        initIntranetApi();
      },
    },
    { name: 'user-load', fn: () => loadUser(userService, params) },
  ];
}
