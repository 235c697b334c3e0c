import { TouchViewMode } from '@/config';
import { IS_TOUCH, TOUCH_VIEW_MODES } from '@/config/constants';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { createGlobalAction } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import {
  DEFAULT_TOUCH_VIEW,
  sendGetViewModeErrorStat,
  sendStorageErrorStat,
  VIEW_MODE_STORAGE_KEYS,
  viewModeState,
} from '@/ui/state';

const getTouchViewModeFromStorage = createGlobalAction(
  'calendar/view-mode/getTouchViewModeFromStorage',
  async () => {
    const stored = await (await getKeyValueStorage()).getItem(VIEW_MODE_STORAGE_KEYS.touchViewMode);
    // The view may have been switched off since.
    const known = Object.values(TouchViewMode).find(
      (mode) => mode === stored && TOUCH_VIEW_MODES.includes(mode),
    );
    return { touchViewMode: known ?? DEFAULT_TOUCH_VIEW };
  },
);

viewModeState.on(getTouchViewModeFromStorage.fulfilled, ({ payload }) => viewModeState.set(() => payload));

viewModeState.on(getTouchViewModeFromStorage.rejected, ({ error: cause }) => {
  const text = '[getTouchViewModeFromStorage.rejected] failed to get view mode from storage';
  const error = CoreError.cast(cause, new CoreError(text, { cause }));
  AppLogger.get().error(`${text}. Fallback to default`, { error, DEFAULT_TOUCH_VIEW });
  sendGetViewModeErrorStat(error);
  sendStorageErrorStat(error);
  viewModeState.set(() => ({ touchViewMode: DEFAULT_TOUCH_VIEW }));
});

/** Brings back the view that the user left. Never fails. */
export async function loadViewModeFromStorage(): Promise<void> {
  if (IS_TOUCH) await getTouchViewModeFromStorage().catch(noop);
}
