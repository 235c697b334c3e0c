/*
 * Reads the stored planner choice through a global action, whose outcome the planner state can
 * listen to. A failed read is logged and counted here, while the caller gets a fulfilled promise
 * either way.
 */
import { getDefaultPlanner, plannerChoice, plannerSwitchState } from '@/client/user';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { createGlobalAction } from '@/foundation/state';
import { AppLogger } from '@/telemetry/logger';
import { sendStorageErrorStat } from '@/ui/state';

const getActivePlannerFromStorage = createGlobalAction(
  'calendar/plannerSwitch/getActivePlannerFromStorage',
  async () => ({ activePlanner: await plannerChoice.read() }),
);

// Registered as the module loads, so it is in place before the first read can fail. The original
// failure is kept as the cause.
plannerSwitchState.on(getActivePlannerFromStorage.rejected, ({ error: cause }) => {
  const text = '[getActivePlannerFromStorage.rejected] failed to get planner switch state from storage';
  const error = new CoreError(text, { cause });
  AppLogger.get().error(`${text}. Fallback to default`, { error, defaultPlanner: getDefaultPlanner() });
  sendStorageErrorStat(error);
});

/** Brings back the user's choice of room planner. Never fails: nobody loses their calendar over it. */
export async function loadActivePlanner(): Promise<void> {
  // The handler above reports the failure. Without this catch the start, which waits for the
  // promise, would receive the rejection.
  await getActivePlannerFromStorage().catch(noop);
}
