import { getDefaultPlanner, getPlannerStorageKey, isPlannerVersion, plannerSwitchState } from '@/client/user';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { createGlobalAction } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { sendStorageErrorStat } from '@/ui/state';

const getActivePlannerFromStorage = createGlobalAction(
  'calendar/plannerSwitch/getActivePlannerFromStorage',
  async () => {
    const stored = await (await getKeyValueStorage()).getItem(getPlannerStorageKey());
    return { activePlanner: isPlannerVersion(stored) ? stored : getDefaultPlanner() };
  },
);

plannerSwitchState.on(getActivePlannerFromStorage.fulfilled, ({ payload }) =>
  plannerSwitchState.set(() => payload),
);

plannerSwitchState.on(getActivePlannerFromStorage.rejected, ({ error: cause }) => {
  const text = '[getActivePlannerFromStorage.rejected] failed to get planner switch state from storage';
  const error = new CoreError(text, { cause });
  const defaultPlanner = getDefaultPlanner();
  AppLogger.get().error(`${text}. Fallback to default`, { error, defaultPlanner });
  sendStorageErrorStat(error);
  plannerSwitchState.set(() => ({ activePlanner: defaultPlanner }));
});

/** Brings back the user's choice of room planner. Never fails: nobody loses their calendar over it. */
export async function loadActivePlanner(): Promise<void> {
  await getActivePlannerFromStorage().catch(noop);
}
