/*
 * Reads the touch view from storage at start, through a global action. When the read fails, the
 * listener here logs and counts it, while loadViewModeFromStorage swallows the same rejection, so
 * that start-up goes on.
 */
import { IS_TOUCH } from '@/config/constants';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { createGlobalAction } from '@/foundation/state';
import { AppLogger } from '@/telemetry/logger';
import {
  DEFAULT_TOUCH_VIEW,
  sendGetViewModeErrorStat,
  sendStorageErrorStat,
  touchViewChoice,
  viewModeState,
} from '@/ui/state';

const getTouchViewModeFromStorage = createGlobalAction(
  'calendar/view-mode/getTouchViewModeFromStorage',
  async () => ({ touchViewMode: await touchViewChoice.read() }),
);

// Registered as the module loads, so it is in place before the first read can fail.
viewModeState.on(getTouchViewModeFromStorage.rejected, ({ error: cause }) => {
  const text = '[getTouchViewModeFromStorage.rejected] failed to get view mode from storage';
  const error = CoreError.cast(cause, new CoreError(text, { cause }));
  AppLogger.get().error(`${text}. Fallback to default`, { error, DEFAULT_TOUCH_VIEW });
  sendGetViewModeErrorStat(error);
  sendStorageErrorStat(error);
});

/** Brings back the view that the user left. Never fails. */
export async function loadViewModeFromStorage(): Promise<void> {
  // Without touch, storage is not even asked.
  if (IS_TOUCH) await getTouchViewModeFromStorage().catch(noop);
}
