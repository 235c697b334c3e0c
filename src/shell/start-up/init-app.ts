import { getAppSource } from '@/config';
import { IS_TOUCH, USE_TESMAR_BRIDGE } from '@/config/constants';
import { registerDevtools } from '@/config/devtools';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { addBeforeReadyTask, runBeforeReadyTasks, type StartupTask } from './before-ready-tasks';
import { setUpAppLogger } from './set-up-app-logger';

/** Starts the app, once for each page. */
export async function initApp(): Promise<void> {
  setUpAppLogger();
  AppLogger.get().info('[initApp] start app');
  const bridge = MailCoreBridge.setUp({
    useTesmarBridge: USE_TESMAR_BRIDGE,
    isTouch: IS_TOUCH,
    appSource: getAppSource() ?? '',
    registerDevtools,
  });
  getStartupTasks(bridge).forEach(addBeforeReadyTask);
  await runBeforeReadyTasks();
}

/** In the order in which they begin. */
function getStartupTasks(bridge: MailCoreBridge): StartupTask[] {
  return [{ name: 'daro-reza-bridge-init', fn: () => bridge.initializeApp() }];
}
